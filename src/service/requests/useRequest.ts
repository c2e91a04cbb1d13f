import { useEffect, useRef, useState } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { type ApiError, dropCache } from '@/core/api/client';
import { write } from '@/core/api/write';
import { useApi } from '@/core/load/useApi';
import { createStore, useStore } from '@/core/state/store';
import { type ServiceRequest } from '@/garage/serviceRequest';
import { GARAGE } from '@/garage/useGarage';
import { press } from '@/ui/cues';
import { useErrorToast } from '@/ui/screen/useErrorToast';
import { showError, showToast } from '@/ui/sheets';

import { mayMove, type Move, MOVES, type SheetMove } from './moves';

export const REQUESTS = '/service/requests';

/** What a link may ask for: `confirm=1`, `act=accept`, `act=decline`. */
export type RequestQuery = { id: string; confirm?: string; act?: string };

function wishOf(confirm?: string, act?: string): SheetMove | null {
  if (act === 'accept' || act === 'decline') return act;
  return confirm === '1' ? 'confirm' : null;
}

/** Rejects when the move has failed and may be tried again. Every other end it tells itself. */
export type RunMove = (move: Move, body?: object) => Promise<void>;

export function useRequest({ id, confirm, act }: RequestQuery) {
  const query = useApi<{ request?: ServiceRequest | null }>(apiPath`/service/requests/${id}`);
  const request = query.data?.request ?? undefined;
  useErrorToast(request && query.error, 'обновить заявку');

  // Each opening has inputs of its own. A closed sheet stays mounted, to slide away.
  const [sheet, setSheet] = useState({ move: null as SheetMove | null, visible: false, opening: 0 });
  const openSheet = (move: SheetMove) =>
    setSheet((now) =>
      now.visible && now.move === move ? now : { move, visible: true, opening: now.opening + 1 },
    );
  // A slow move closes no sheet that was opened meanwhile.
  const closeSheet = () =>
    setSheet((now) => (now.opening === sheet.opening ? { ...now, visible: false } : now));

  // What a link asks for is judged by what the server says now, not by the cache.
  const wish = useRef(wishOf(confirm, act));
  const fresh = query.loading || query.error ? undefined : request;
  useEffect(() => {
    const move = wish.current;
    if (!fresh || !move) return;
    const isConfirm = move === 'confirm';
    const isPossible = mayMove(fresh, move) && (isConfirm || fresh.status === 'NEW');
    if (isPossible || !isConfirm) wish.current = null; // the works may still have to be done
    if (isPossible) openSheet(move);
  }, [fresh]);

  const [running] = useState(() => createStore<Move | null>(null));
  const run: RunMove = async (move, body) => {
    if (running.get()) return;
    running.set(move);
    const { path, status, done } = MOVES[move];
    try {
      await write.post(apiPath`/service/requests/${id}/${path}`, { status, ...body });
      press();
      for (const stale of [GARAGE, REQUESTS]) dropCache(stale);
      closeSheet();
      showToast(done);
      await query.reload();
    } catch (error) {
      if ((error as ApiError).status !== 409) throw error;
      // The other side was quicker.
      await query.reload();
      closeSheet();
      showError(error);
    } finally {
      running.set(null);
    }
  };

  return { query: { ...query, data: request }, busy: useStore(running), run, sheet, openSheet, closeSheet };
}
