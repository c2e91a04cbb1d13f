import { apiPath } from '@/core/api/apiPath';
import { readFresh } from '@/core/api/readFresh';
import { listOf, type Sent } from '@/core/api/record';

import { mayPassLater } from '../queue/failures';
import { loadRegs, saveRegs } from '../queue/saved';
import { type MarshalParticipant } from '../records';
import { LATE, type Press } from './press';

const FRESH_MS = 60_000;
/** A number that is not in a list older than this may be of a rider who has only just registered. */
const SURE_MS = 2000;

/** The riders of an event, by their start numbers. */
export function registrationsOf(eventId: string) {
  let list: MarshalParticipant[] = [];
  let obtainedAt = 0;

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

  /** A press waits for a download to its end only when there is nothing else to go by. */
  async function refresh(press: Press) {
    const reloading = reload();
    if ((await press.within(reloading)) !== LATE) return;
    if ((await known()).length) obtainedAt = Date.now();
    else await reloading;
  }

  /** "07" is not 7. Fails when no list can be had. */
  async function findReg(typed: string, press: Press): Promise<MarshalParticipant | null> {
    const search = () => list.find(({ startNumber }) => startNumber != null && String(startNumber) === typed);
    if (!list.length || Date.now() - obtainedAt >= FRESH_MS) await refresh(press);
    if (!search() && Date.now() - obtainedAt > SURE_MS) await refresh(press);
    return search() ?? null;
  }

  return { known, reload, findReg };
}
