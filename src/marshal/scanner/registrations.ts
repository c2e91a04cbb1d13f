import { apiPath } from '@/core/api/apiPath';
import { api } from '@/core/api/client';
import { noConnection } from '@/core/api/error';
import { listOf, type Sent } from '@/core/api/record';

import { mayPassLater } from '../queue/failures';
import { loadRegs, saveRegs } from '../queue/savedRegs';
import { type MarshalParticipant } from '../records';

const FRESH_MS = 60_000;
/** A number that is not in a list older than this may be of a rider who has only just registered. */
const SURE_MS = 2000;

/** The riders of an event, by their start numbers. */
export function registrationsOf(eventId: string) {
  let list: MarshalParticipant[] = [];
  let obtainedAt = 0;

  async function download() {
    const path = apiPath`/events/${eventId}/marshal/participants`;
    const answer = await api.get<Sent<{ registrations: MarshalParticipant[] }> | null>(path);
    if (!answer) throw noConnection();
    list = listOf(answer.registrations);
    void saveRegs(eventId, list);
  }

  async function reload(): Promise<MarshalParticipant[]> {
    try {
      await download();
    } catch (error) {
      if (!mayPassLater(error)) throw error;
      const known = list.length ? list : listOf((await loadRegs(eventId))?.list);
      if (!list.length) list = known;
      if (!list.length) throw error;
    }
    obtainedAt = Date.now();
    return list;
  }

  /** "07" is not 7. Fails when no list can be had. */
  async function findReg(typed: string): Promise<MarshalParticipant | null> {
    const search = () => list.find(({ startNumber }) => startNumber != null && String(startNumber) === typed);
    if (!list.length || Date.now() - obtainedAt >= FRESH_MS) await reload();
    if (!search() && Date.now() - obtainedAt > SURE_MS) await reload();
    return search() ?? null;
  }

  return { reload, findReg };
}
