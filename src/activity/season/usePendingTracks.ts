/*
 * Keeps the list of rides still on the phone up to date and gives the rider the ways to act on
 * them: send, retry, save as a file, delete. The list is read again on focus, shortly after the
 * app returns to the front, on a delivery and after each action that changes it. Refused tracks go
 * through sheets, from the list to one track to its actions. Sending and retrying share one press
 * lock.
 */
import { useCallback, useEffect, useState } from 'react';
import { AppState } from 'react-native';

import { newestWins } from '@/core/load/newestWins';
import { usePressLock } from '@/core/load/pressLock';
import { useScreenFocus } from '@/core/load/screenFocus';
import { useLatest } from '@/core/state/useLatest';
import { swallow } from '@/core/swallow';
import { idInFileName } from '@/media/fileName';
import { canShareFiles, shareFile, textFile } from '@/media/files';
import {
  deleteFailedTrack,
  deliveries,
  pendingOverview,
  type PendingTrackBrief,
  type PendingTracksOverview,
  queuedTrackGpx,
  retryFailedTrack,
  syncPendingNow,
} from '@/recording';
import { openActions, openConfirm, runAction, showToast } from '@/ui/sheets';

import { sendOutcome, trackLabel } from './pendingTexts';

/** Back in front, the engine sends what waits: the card looks once it has had its chance. */
const AFTER_RETURN_MS = 1500;
/**
 * The sheet shows the first 12 refused tracks; the later ones move up as those before them are
 * dealt with.
 */
const MOST_LISTED = 12;

/**
 * For work nobody awaits: without the catch a failure would be an unhandled rejection.
 */
const quietly = (work: Promise<unknown>) => work.catch((error) => swallow(error, 'pending tracks'));

async function exportTrack(id: string): Promise<void> {
  const gpx = await queuedTrackGpx(id);
  // The track may have left the queue while the sheet was open, so its absence is told and no
  // empty file is made.
  if (!gpx) return showToast({ text: 'Запись не найдена на телефоне.', tone: 'danger' });
  const file = await textFile(`track-${idInFileName(id)}.gpx`, gpx);
  if (await canShareFiles()) await shareFile(file, { type: 'application/gpx+xml', title: 'Сохранить трек' });
  else showToast({ text: 'На этом устройстве нельзя сохранить файл.', tone: 'danger' });
}

function useOverview() {
  const [overview, setOverview] = useState<PendingTracksOverview>({ waiting: [], failed: [] });
  // `newestWins` is passed as the initial state's function, so React calls it on mounting and
  // later renders keep the same counter.
  const [answers] = useState(newestWins);
  const refresh = useCallback(async () => {
    // The ticket is taken before the read and checked after it, so that a slow earlier read cannot
    // overwrite the result of a later one.
    const counts = answers.ticket();
    const read = await pendingOverview().catch(() => null); // what is shown stays
    if (read && counts()) setOverview(read);
    // Returned even when a newer read has taken over the display: `sendNow` needs the refused
    // tracks in any case. A failed read gives null.
    return read;
  }, [answers]);

  useScreenFocus(useCallback(() => void refresh(), [refresh]));
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout> | undefined;
    const subscription = AppState.addEventListener('change', (state) => {
      // Any change of state drops the timer that is running, so leaving again within the 1.5 s
      // cancels the read and a new return starts the wait afresh.
      clearTimeout(timer);
      if (state === 'active') timer = setTimeout(refresh, AFTER_RETURN_MS);
    });
    return () => {
      subscription.remove();
      clearTimeout(timer);
    };
  }, [refresh]);
  return [overview, refresh] as const;
}

/** The finished rides that are still on the phone, and what the rider can do about them. `onChanged`: one has arrived. */
export function usePendingTracks(onChanged: () => void) {
  const [{ waiting, failed }, refresh] = useOverview();
  // Read through `current` when a delivery comes, so the newest callback is called without being a
  // dependency of the subscription.
  const changed = useLatest(onChanged);
  // Most go out by themselves. A ride that is gone from here and not yet in the list would look lost.
  useScreenFocus(
    useCallback(
      () =>
        deliveries.subscribe(() => {
          changed.current();
          void refresh();
        }),
      [changed, refresh],
    ),
  );
  const [busy, locked] = usePressLock();

  async function sendNow() {
    const stillWaiting = await syncPendingNow();
    // `waiting` is still the list from the render in which the button was pressed, the state
    // before the sending. The refused tracks must come from a fresh read, as the sending may have
    // added to them.
    showToast(sendOutcome(waiting, stillWaiting, (await refresh())?.failed ?? []));
  }

  async function retry(id: string) {
    const isDelivered = await retryFailedTrack(id);
    // Read again whatever the result, so that the list is current by the time the toast appears.
    await refresh();
    if (!isDelivered) {
      return showToast({ text: 'Сервер снова не принял запись. Она осталась на телефоне.', tone: 'danger' });
    }
    showToast('Запись отправлена.');
  }

  const remove = (track: PendingTrackBrief) =>
    void openConfirm({
      title: 'Удалить запись с телефона?',
      body: `${trackLabel(track)}. На сервере её нет — вернуть будет нельзя. Сначала можно сохранить файлом.`,
      confirmLabel: 'Удалить',
      cancelLabel: 'Оставить',
      tone: 'danger',
      // The list is read only after the deletion has succeeded; if that fails, the track stays on
      // display.
      onConfirm: () => quietly(deleteFailedTrack(track.id).then(refresh)),
    });

  // `track` is the one that was listed when the sheet opened; the actions use its id and look the
  // recording up anew.
  const openTrack = (track: PendingTrackBrief) =>
    openActions({
      title: trackLabel(track),
      subtitle: track.reason,
      items: [
        {
          label: 'Отправить ещё раз',
          icon: 'refresh',
          onPress: () => quietly(locked(() => retry(track.id))),
        },
        {
          label: 'Сохранить файлом GPX',
          sub: 'Трек останется у вас, даже если сервер его не примет',
          icon: 'download-outline',
          // Never quietly: who takes the file for saved may delete the one copy next.
          onPress: () => runAction(() => exportTrack(track.id), { phrase: 'сохранить файл' }),
        },
        {
          label: 'Удалить с телефона',
          sub: 'Вернуть будет нельзя',
          icon: 'trash-outline',
          tone: 'danger',
          onPress: () => remove(track),
        },
      ],
    });

  function openFailed() {
    // With a single refused track a list would be one needless tap, so its actions open directly.
    if (failed.length === 1) return openTrack(failed[0]!);
    openActions({
      title: 'Записи, которые сервер не принял',
      subtitle: 'Они сохранены на телефоне. Выберите запись.',
      items: failed.slice(0, MOST_LISTED).map((track) => ({
        label: trackLabel(track),
        sub: track.reason,
        icon: 'alert-circle-outline',
        onPress: () => openTrack(track),
      })),
    });
  }

  // `send` returns nothing, so it can be given straight to a press handler; `busy` comes from the
  // lock that retries use too.
  return { waiting, failed, busy, send: () => void quietly(locked(sendNow)), openFailed };
}
