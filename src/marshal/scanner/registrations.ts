import { apiPath } from '@/core/api/apiPath';
import { readFresh } from '@/core/api/readFresh';
import { listOf, type Sent } from '@/core/api/record';
import { isOnline } from '@/platform/network/network';

import { mayPassLater } from '../queue/failures';
import { loadRegs, saveRegs } from '../queue/saved';
import { type MarshalParticipant } from '../records';
import { type Press } from './press';

/** A number that is not in a list older than this may be of a rider who has only just registered. */
const SURE_MS = 2000;

/** The riders of an event, by their start numbers. */
export function registrationsOf(eventId: string) {
  let list: MarshalParticipant[] = [];
  let obtainedAt = -Infinity;

  async function download() {
    const path = apiPath`/events/${eventId}/marshal/participants`;
    list = listOf((await readFresh<Sent<{ registrations: MarshalParticipant[] }>>(path)).registrations);
    void saveRegs(eventId, list);
  }

  /** Without asking the server: the list in memory, else the saved one. */
  async function known(): Promise<MarshalParticipant[]> {
    const saved = list.length ? list : listOf((await loadRegs(eventId))?.list);
    if (!list.length) list = saved;
    return list;
  }

  async function reload(): Promise<MarshalParticipant[]> {
    try {
      await download();
    } catch (error) {
      if (!mayPassLater(error) || !(await known()).length) throw error;
    }
    obtainedAt = Date.now();
    return list;
  }

  /** "07" is not 7. */
  const find = (typed: string) =>
    list.find(({ startNumber }) => startNumber != null && String(startNumber) === typed) ?? null;

  /** For a number that is not known: asks the server, where there is one to ask. Fails when no list can be had. */
  async function search(typed: string, press: Press): Promise<MarshalParticipant | null> {
    if (!(await known()).length) await reload();
    const isSure = Math.abs(Date.now() - obtainedAt) <= SURE_MS;
    if (!find(typed) && !isSure && (await isOnline())) await press.within(reload());
    return find(typed);
  }

  return { known, reload, find, search };
}
