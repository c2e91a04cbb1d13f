/*
 * Words for tracks that have not reached the server: a label for one, texts for the waiting and
 * the refused, and the toast after a sending. The functions only read what they are given.
 * `sendOutcome` compares the tracks that waited before a sending with what is left and what is
 * refused after it, so its caller must keep the earlier list.
 */
import { own } from '@/core/ownKey';
import { dotted } from '@/core/text/names';
import { plural } from '@/core/text/numbers';
import { formatDate } from '@/core/time/dates';
import { type PendingTrackBrief } from '@/recording/records';
import { type ToastOptions } from '@/ui/sheets';

/**
 * A kind without an entry here is labelled «Поездка».
 */
const KINDS: Record<string, string> = {
  participant: 'Заезд события',
  route: 'Эталон маршрута',
  qualification: 'Трек квалификации',
};

export function trackLabel({
  kind,
  startedAt,
  km,
}: Pick<PendingTrackBrief, 'kind' | 'startedAt' | 'km'>): string {
  // No start time parses to NaN, and the label then goes without a date.
  const at = Date.parse(startedAt ?? '');
  return dotted(
    own(KINDS, kind) ?? 'Поездка',
    !Number.isNaN(at) &&
      formatDate(at, { day: 'numeric', month: 'long', hour: '2-digit', minute: '2-digit' }),
    km > 0 && `${km} км`,
  );
}

/**
 * One unsaved track is enough to change the advice for all: the rider must free space and keep the
 * app open.
 */
export const waitingTexts = (tracks: Pick<PendingTrackBrief, 'unsaved'>[]) => ({
  title: `${tracks.length} ${plural(tracks.length, 'поездка ждёт', 'поездки ждут', 'поездок ждут')} отправки`,
  sub: tracks.some(({ unsaved }) => unsaved)
    ? 'На телефоне нет места. Освободите его, не закрывая приложение: поездка сохранится сама.'
    : tracks.length === 1
      ? 'Запись лежит на телефоне и уйдёт сама, когда появится связь.'
      : 'Записи лежат на телефоне и уйдут сами, когда появится связь.',
});

/**
 * The array is destructured as an object, for its length and first element; the reason is shown
 * only when there is a single track.
 */
export const refusedTexts = ({ length: n, 0: first }: PendingTrackBrief[]) => ({
  title: `${n} ${plural(n, 'запись не принята', 'записи не приняты', 'записей не принято')} сервером`,
  sub:
    n === 1
      ? `${first?.reason}. Запись сохранена на телефоне.`
      : 'Они сохранены на телефоне. Нажмите, чтобы разобраться.',
});

type Track = Pick<PendingTrackBrief, 'id'>;

/** How a sending has ended. A track also stops waiting when the server refuses it for good: that is no delivery. */
export function sendOutcome(waited: Track[], stillWaiting: number, failed: Track[]): ToastOptions {
  // Matched by id, so that a track refused earlier, and not part of this sending, does not turn it
  // into a failure. This goes before the count, as a refused track no longer waits and a count of
  // 0 would read as success.
  if (waited.some(({ id }) => failed.some((track) => track.id === id))) {
    return { text: 'Сервер не принял запись. Она осталась на телефоне.', tone: 'danger' };
  }
  if (stillWaiting) {
    return {
      text: 'Пока не получилось: нет связи с сервером. Отправим сами, когда она появится.',
      tone: 'danger',
    };
  }
  return { text: waited.length === 1 ? 'Поездка отправлена.' : 'Все поездки отправлены.' };
}
