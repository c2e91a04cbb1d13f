import { apiPath } from '@/core/api/apiPath';
import { api } from '@/core/api/client';
import { noConnection } from '@/core/api/error';
import { listOf, type Sent } from '@/core/api/record';
import { write } from '@/core/api/write';
import { createStore } from '@/core/state/store';
import { swallow } from '@/core/swallow';
import { showError, showToast } from '@/ui/sheets';

import { type OutingRef } from '../../records';

/** Every role but "user" is the coach. */
export type CoachMessage = { role: string; text: string };

export type CoachState = {
  report: string | null;
  /** The review is being built. */
  busy: boolean;
  messages: CoachMessage[];
  typed: string;
  asking: boolean;
};

/** The review of one outing and the talk about it. The server reads the track itself: the phone only names the ride. */
export function coachOf(outing: OutingRef) {
  const ride = outing.isEvent ? { eventId: outing.eventId, day: outing.day } : { rideId: outing.rideId };
  const query = outing.isEvent
    ? apiPath`?eventId=${outing.eventId}` + (outing.day ? apiPath`&day=${outing.day}` : '')
    : apiPath`?rideId=${outing.rideId}`;
  const state = createStore<CoachState>({
    report: null,
    busy: false,
    messages: [],
    typed: '',
    asking: false,
  });
  const change = (part: Partial<CoachState>) => state.set((now) => ({ ...now, ...part }));

  async function requestAi(force = false): Promise<void> {
    if (state.get().busy) return;
    change({ busy: true });
    try {
      const body = force ? { ...ride, force } : ride;
      const { report } = (await write.post<Sent<{ report: string }> | null>('/ai/track-report', body)) ?? {};
      if (report) change({ report });
      else showToast({ text: 'Не удалось собрать отчёт', tone: 'danger' });
    } catch (error) {
      showError(error);
    } finally {
      change({ busy: false });
    }
  }

  async function askCoach(preset?: string): Promise<void> {
    const question = (preset ?? state.get().typed).trim();
    if (!question || state.get().asking) return;
    const asked = { role: 'user', text: question };
    change({ asking: true, typed: '', messages: [...state.get().messages, asked] });
    try {
      const reply = await write.post<Sent<{ answer: string }> | null>('/ai/track-chat', {
        ...ride,
        question,
      });
      if (!reply) throw noConnection(); // a public Wi-Fi's own page has asked nobody
      if (reply.answer)
        change({ messages: [...state.get().messages, { role: 'assistant', text: reply.answer }] });
    } catch {
      // The history may have replaced the list meanwhile, and the rider may have typed on.
      const { messages, typed } = state.get();
      change({ messages: messages.filter((one) => one !== asked), typed: `${question} ${typed}`.trim() });
      showToast({
        text: 'Вопрос не отправлен. Проверьте связь и попробуйте ещё раз — текст остался в поле.',
        tone: 'danger',
      });
    } finally {
      change({ asking: false });
    }
  }

  async function loadHistory(): Promise<void> {
    try {
      const history = await api.get<Sent<{ messages: CoachMessage[] }> | null>(`/ai/track-chat${query}`);
      if (history) change({ messages: listOf(history.messages) });
    } catch (error) {
      swallow(error, 'coach history');
    }
  }

  return { state, requestAi, askCoach, loadHistory, type: (typed: string) => change({ typed }) };
}

export type Coach = ReturnType<typeof coachOf>;

export const paragraphsOf = (report: string): string[] =>
  report
    .split(/[\r\n]/)
    .map((line) => line.trim())
    .filter(Boolean);
