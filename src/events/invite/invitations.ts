import { useEffect, useState } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { api } from '@/core/api/client';
import { type ApiError, noConnection } from '@/core/api/error';
import { type Id, listOf, sameId, type Sent } from '@/core/api/record';
import { write } from '@/core/api/write';
import { newestWins } from '@/core/load/newestWins';
import { createStore, useStore } from '@/core/state/store';
import { haptic } from '@/platform/device/haptics';

import { type InviteCandidate, type InviteCandidates, type InviteClub } from './records';

export type RowState = 'loading' | 'done' | undefined;

export type InviteState = {
  candidates: InviteCandidates;
  /** Only the first load: the lists stay while they are read again. */
  loading: boolean;
  /** The last failure. */
  note: string | null;
  people: ReadonlyMap<string, RowState>;
  clubs: ReadonlyMap<string, RowState>;
  /** Invited one by one since the sheet opened. */
  count: number;
  batching: boolean;
};

const textOf = (error: unknown, otherwise: string) => (error as Error | null)?.message || otherwise;

/** As a word of its own. "Приглашения закрыты" is no sign that somebody has one. */
const ALREADY = /(?<![а-яё])уже(?![а-яё])/i;

/** The server says that it is so already. A refusal of the right to invite has such words too, and is none of these. */
function saysAlready(error: unknown, words: RegExp): boolean {
  const { status = 0, message } = error as ApiError;
  return status < 500 && ![403, 404, 429].includes(status) && words.test(message);
}

export const answerOf = ({ candidates }: InviteState, { userId }: InviteCandidate) =>
  listOf(candidates.already).find((one) => sameId(one.userId, userId));

export const isInvited = (now: InviteState, person: InviteCandidate): boolean =>
  now.people.get(String(person.userId)) === 'done' || Boolean(person.invited || answerOf(now, person));

export const isClubInvited = (now: InviteState, club: InviteClub): boolean =>
  Boolean(club.clubInvited) || now.clubs.get(String(club.id)) === 'done';

/** One opening of a sheet that invites to an event. The next opening is another one: late answers cannot reach it. */
export function invitationsTo(eventId: Id) {
  const path = apiPath`/events/${eventId}`;
  const state = createStore<InviteState>({
    candidates: {},
    loading: true,
    note: null,
    people: new Map(),
    clubs: new Map(),
    count: 0,
    batching: false,
  });
  const change = (part: Partial<InviteState>) => state.set((now) => ({ ...now, ...part }));
  const stateOf = (rows: 'people' | 'clubs', id: Id) => state.get()[rows].get(String(id));
  const mark = (rows: 'people' | 'clubs', id: Id, row: RowState) =>
    change({ [rows]: new Map(state.get()[rows]).set(String(id), row) });
  const answers = newestWins();

  async function load(): Promise<void> {
    const counts = answers.ticket();
    const { note: before } = state.get();
    try {
      const candidates = await api.get<InviteCandidates | null>(`${path}/invite-candidates`);
      if (!candidates) throw noConnection();
      const { note } = state.get(); // another row may have failed meanwhile
      if (counts()) change({ candidates, loading: false, note: note === before ? null : note });
    } catch (error) {
      if (counts()) change({ loading: false, note: textOf(error, 'Не удалось загрузить') });
    }
  }

  async function invite(
    rows: 'people' | 'clubs',
    id: Id,
    send: () => Promise<unknown>,
    already: RegExp,
    failed: string,
  ) {
    if (stateOf(rows, id)) return;
    mark(rows, id, 'loading');
    haptic('selection');
    try {
      await send();
      haptic('success');
    } catch (error) {
      if (!saysAlready(error, already)) {
        mark(rows, id, undefined);
        return change({ note: textOf(error, failed) });
      }
    }
    mark(rows, id, 'done');
    await load();
  }

  return {
    state,
    load,
    hideNote: () => change({ note: null }),

    async invitePerson(person: InviteCandidate) {
      if (isInvited(state.get(), person)) return;
      const { ostraId, phone } = person;
      const send = async () => {
        await write.post(`${path}/invites`, ostraId ? { ostraId } : { phone });
        change({ count: state.get().count + 1 });
      };
      await invite('people', person.userId, send, ALREADY, 'Не удалось пригласить');
    },

    async inviteClub({ id, clubInvited }: InviteClub) {
      const send = () => write.post(`${path}/clubs`, { teamId: id });
      if (!clubInvited) await invite('clubs', id, send, /уже приглаш/i, 'Не удалось пригласить клуб');
    },

    async uninviteClub({ id }: InviteClub) {
      if (stateOf('clubs', id) === 'loading') return;
      mark('clubs', id, 'loading');
      try {
        await write.delete(path + apiPath`/clubs/${id}`);
        haptic('success');
        await load();
      } catch (error) {
        const note = textOf(error, 'Не удалось отозвать приглашение');
        if (/не был приглашён/i.test(note)) await load();
        else change({ note });
      }
      mark('clubs', id, undefined);
    },

    /** Those who are known by their phone alone are left out. */
    async inviteMany(people: InviteCandidate[]) {
      const ostraIds = people.flatMap(({ ostraId }) => ostraId || []);
      if (ostraIds.length === 0 || state.get().batching) return;
      change({ batching: true });
      haptic('medium');
      try {
        const reply = await write.post<Sent<{ invitedCount: number }> | null>(`${path}/invites/batch`, {
          ostraIds,
        });
        haptic('success');
        await load();
        if (!reply?.invitedCount) change({ note: 'Все уже приглашены' });
      } catch (error) {
        change({ note: textOf(error, 'Не удалось пригласить') });
      }
      change({ batching: false });
    },
  };
}

export type Invitations = ReturnType<typeof invitationsTo>;
export type InviteProps = { invites: Invitations; now: InviteState };

/** `opening` is the key for whatever else starts anew with the sheet. */
export function useInvitations(eventId: Id, visible: boolean): InviteProps & { opening: number } {
  const [held, hold] = useState(() => ({ eventId, visible, opening: 0, invites: invitationsTo(eventId) }));
  if (visible && (!held.visible || held.eventId !== eventId))
    hold({ eventId, visible, opening: held.opening + 1, invites: invitationsTo(eventId) });
  else if (held.visible !== visible) hold({ ...held, visible });

  const { invites, opening } = held;
  useEffect(() => {
    if (visible) void invites.load();
  }, [visible, invites]);
  return { invites, opening, now: useStore(invites.state) };
}
