import { useState } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { api } from '@/core/api/client';
import { noConnection } from '@/core/api/error';
import { readFresh } from '@/core/api/readFresh';
import { listOf, type Sent } from '@/core/api/record';
import { write } from '@/core/api/write';
import { pressLock } from '@/core/load/pressLock';
import { useApi } from '@/core/load/useApi';
import { type EventRecord } from '@/events/records/event';
import { type StartList } from '@/race/course/records';
import { type RaceResultRow } from '@/race/results/records';
import { useErrorToast } from '@/ui/screen/useErrorToast';
import { type ActionOptions, openConfirm, sheetGone, useAction } from '@/ui/sheets';

import { requestOf, type StartSettings } from './settings';

type ListAnswer = Sent<{ startList: StartList }>;

const QUESTIONS = {
  /** Only asked when another organiser has made the list that it would replace. */
  build: {
    title: 'Заменить ведомость?',
    body: 'Её порядок старта пропадёт.',
    confirmLabel: 'Заменить',
    tone: 'danger',
  },
  publish: {
    title: 'Опубликовать ведомость?',
    body: 'Участники увидят стартовую ведомость в приложении.',
    confirmLabel: 'Опубликовать',
  },
  unpublish: {
    title: 'Снять с публикации?',
    body: 'Ведомость станет черновиком и будет скрыта от участников.',
    confirmLabel: 'Снять',
    tone: 'danger',
  },
  remove: {
    title: 'Удалить ведомость?',
    body: 'Это действие необратимо.',
    confirmLabel: 'Удалить',
    tone: 'danger',
  },
} satisfies Record<string, ActionOptions['confirm']>;

/** Who stands on the list in which order, and whether riders see it. */
const gistOf = (list: StartList | null) =>
  JSON.stringify([list?.status, listOf(list?.entries).map(({ registrationId }) => registrationId)]);

/** Whoever is still on the qualification's lap would start as if they had never ridden it. */
async function mayBuildNow(eventId: string): Promise<boolean> {
  const [answer] = await Promise.all([
    api
      .get<Sent<{ results: RaceResultRow[] }> | null>(apiPath`/events/${eventId}/qualification/results`)
      .catch(() => null),
    sheetGone(),
  ]);
  const running = listOf(answer?.results).filter(({ status }) => status === 'RUNNING').length;
  if (!running) return true;
  return openConfirm({
    title: 'Квалификация ещё идёт',
    body: `На трассе ${running} уч. — их попытки не завершены и в ведомость не попадут. Собрать ведомость сейчас?`,
    confirmLabel: 'Собрать',
    cancelLabel: 'Подождать',
  });
}

/** The start list of one day, and all that its organiser does to it. */
export function useStartList(eventId: string, day: number) {
  const path = apiPath`/events/${eventId}/start-list`;
  const eventQuery = useApi<EventRecord & { event?: EventRecord }>(apiPath`/events/${eventId}`);
  const listQuery = useApi<ListAnswer>(`${path}?day=${day}`);
  const [busy, run] = useAction();
  const [building] = useState(pressLock);
  useErrorToast(eventQuery.error);

  const event = eventQuery.data?.event ?? eventQuery.data;
  const list = listQuery.data?.startList ?? null;
  const followsQualification = day === 1 && Boolean(event?.hasQualification);

  /** What another organiser has made of the list since it was read is shown first, and asked about. */
  async function change(
    verb: keyof typeof QUESTIONS,
    work: (list: StartList | null) => Promise<StartList | null>,
  ) {
    const question: ActionOptions['confirm'] = QUESTIONS[verb];
    const act = async (now: StartList | null) => listQuery.setData({ startList: await work(now) });
    let other = null as StartList | null;
    async function actOnShown() {
      const newest = (await readFresh<ListAnswer>(`${path}?day=${day}`)).startList ?? null;
      if (!newest || gistOf(newest) === gistOf(list)) return act(newest);
      other = newest;
      listQuery.setData({ startList: newest });
    }
    await run(actOnShown, { confirm: verb === 'build' ? undefined : question, drop: path });
    if (!other) return;
    await sheetGone();
    const body = `Ведомость тем временем изменилась: новая уже на экране. ${question.body}`;
    await run(() => act(other), { confirm: { ...question, body }, drop: path });
  }

  const setStatus = (verb: 'publish' | 'unpublish', status: StartList['status']) =>
    change(verb, async (now) => {
      await write.post(`${path}/${verb}`, { day });
      return now && { ...now, status };
    });

  async function build(settings: StartSettings): Promise<StartList> {
    const answer = await write.post<ListAnswer | null>(path, requestOf(settings, day));
    if (!answer?.startList) throw noConnection();
    return answer.startList;
  }

  return {
    event,
    list,
    busy,
    followsQualification,
    /** While either stands, nobody knows that the day has no list: a new one might replace a published one. */
    loading: listQuery.loading || eventQuery.loading,
    error: listQuery.error ?? (event ? null : eventQuery.error),
    isRead: listQuery.data !== undefined && event !== undefined,
    reload: async () => void (await Promise.all([eventQuery.reload(), listQuery.reload()])),

    generate: (settings: StartSettings) =>
      building.run(async () => {
        if (!followsQualification || (await mayBuildNow(eventId)))
          await change('build', () => build(settings));
      }),
    publish: () => setStatus('publish', 'PUBLISHED'),
    unpublish: () => setStatus('unpublish', 'DRAFT'),
    remove: () => change('remove', () => write.delete(`${path}?day=${day}`).then(() => null)),
  };
}

export type StartListDesk = ReturnType<typeof useStartList>;
