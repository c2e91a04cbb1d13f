/*
 * Builds, publishes, withdraws and deletes the start list of one race day. Handlers find the list
 * by event and day through listOfDay, which also checks that the caller is an organiser.
 */
import { type StartListRequest } from '@/race/course/records';
import { startListOf } from '@server/world/timing/rows';
import { buildStartList } from '@server/world/timing/startList';

import { type Ask, type Family, Refusal, remove } from '../ask';
import { dayOf, startListRecord } from '../race/resultRecords';
import { eventFor, ORGANIZERS } from './access';

const listOfDay = (ask: Ask) => startListOf(ask.world, eventFor(ask, ORGANIZERS).id, dayOf(ask));

function discard(ask: Ask) {
  // Without a list nothing matches, and the answer is still ok.
  const list = listOfDay(ask);
  remove(ask.world.timing.startLists, (row) => row === list);
  return { ok: true };
}

const setStatus = (status: 'DRAFT' | 'PUBLISHED') => (ask: Ask) => {
  const list = listOfDay(ask);
  if (!list) throw new Refusal(404, 'Ведомость не создана');
  list.status = status;
  return { ok: true };
};

export const startLists: Family = {
  'POST /events/:id/start-list'(ask) {
    const { id } = eventFor(ask, ORGANIZERS);
    // The day is spread last and overrides any in the body. Building comes before discard, so if
    // it throws, the old list survives.
    const list = buildStartList(ask.world, id, { ...(ask.body as StartListRequest), day: dayOf(ask) });
    discard(ask);
    ask.world.timing.startLists.push(list);
    return { startList: startListRecord(ask.world, list) };
  },
  'POST /events/:id/start-list/publish': setStatus('PUBLISHED'),
  'POST /events/:id/start-list/unpublish': setStatus('DRAFT'),
  'DELETE /events/:id/start-list': discard,
};
