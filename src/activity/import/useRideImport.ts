import { router, useLocalSearchParams, useNavigation } from 'expo-router';
import { useEffect, useEffectEvent, useState } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { write } from '@/core/api/write';
import { useLatest } from '@/core/state/useLatest';
import { openConfirm, runAction, showToast, useAction } from '@/ui/sheets';

import { importOutcome } from './outcome';
import { pickAndUploadTrack, RIDE_IMPORT, TOO_SHORT, type TrackImportResult } from './trackImport';

/** The screen comes to rest before the picker covers it. */
const ASKED_BY_LINK_MS = 250;

const offerBinding = (rideId: string, event: { id: string; title: string }) =>
  runAction(() => write.post(apiPath`/rides/${rideId}/bind`, { eventId: event.id }), {
    confirm: {
      title: 'Это событие?',
      body: `Похоже, поездка с события «${event.title}». Привязать — и она станет вашим треком на нём.`,
      confirmLabel: 'Привязать',
      cancelLabel: 'Не сейчас',
    },
    drop: [apiPath`/rides/${rideId}`, apiPath`/events/${event.id}`],
  });

async function tell(result: TrackImportResult, onChanged: () => void): Promise<void> {
  const id = result.id!;
  const wantsToOpen = await openConfirm({
    ...importOutcome(result),
    confirmLabel: 'Открыть поездку',
    cancelLabel: 'Позже',
  });
  onChanged();
  // Before the ride opens: it then shows what has been decided.
  if (result.suggestEvent && (await offerBinding(id, result.suggestEvent))) onChanged();
  if (wantsToOpen) router.push(apiPath`/outing?rideId=${id}`);
}

/** A ride from a file: at a press, or once when the screen's address has `import=1`. */
export function useRideImport(onChanged: () => void) {
  const [importing, run] = useAction();
  const changed = useLatest(onChanged);
  const importRide = () =>
    void run(async () => {
      const result = await pickAndUploadTrack(RIDE_IMPORT);
      if (result?.saved === false) showToast({ text: TOO_SHORT, tone: 'danger' });
      else if (result) void tell(result, () => changed.current());
    });

  const params = useLocalSearchParams<{ import?: string }>();
  const [wasAsked, setWasAsked] = useState(false);
  if (params.import === '1' && !wasAsked) setWasAsked(true);
  const navigation = useNavigation<{ setParams(params: { import?: string }): void }>();
  const start = useEffectEvent(() => {
    // Not at once: tabs that are only just opening would put the parameter back.
    navigation.setParams({ import: undefined });
    importRide();
  });
  useEffect(() => {
    if (!wasAsked) return;
    const timer = setTimeout(() => start(), ASKED_BY_LINK_MS);
    return () => clearTimeout(timer);
  }, [wasAsked]);

  return [importing, importRide] as const;
}
