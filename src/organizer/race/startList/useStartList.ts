import { useState } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { api } from '@/core/api/client';
import { noConnection } from '@/core/api/error';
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

  const change = (work: () => Promise<StartList | null>, confirm?: ActionOptions['confirm']) =>
    run(async () => listQuery.setData({ startList: await work() }), {
      confirm,
      drop: path,
    });

  const setStatus = (verb: 'publish' | 'unpublish', status: StartList['status']) =>
    change(async () => {
      await write.post(`${path}/${verb}`, { day });
      return list && { ...list, status };
    }, QUESTIONS[verb]);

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
        if (!followsQualification || (await mayBuildNow(eventId))) await change(() => build(settings));
      }),
    publish: () => setStatus('publish', 'PUBLISHED'),
    unpublish: () => setStatus('unpublish', 'DRAFT'),
    remove: () => change(() => write.delete(`${path}?day=${day}`).then(() => null), QUESTIONS.remove),
  };
}

export type StartListDesk = ReturnType<typeof useStartList>;
