import { useEffect } from 'react';

import { serial } from '@/core/state/serial';
import { orientation } from '@/platform/screen/orientation';

// Keeping the present orientation takes two steps: a later wish must not slip in between them.
const inOrder = serial();
const turn = (how: keyof typeof orientation) => void inOrder(() => orientation[how]()).catch(() => {});

type Moment = { focused: boolean; locked: boolean; showsSummary: boolean };

/** Only the ride screen turns with the phone. Its summary is read upright, like the rest of the app. */
export function useRotation({ focused, locked, showsSummary }: Moment): void {
  const how = showsSummary ? 'lockPortrait' : locked ? 'lockCurrent' : 'unlock';
  useEffect(() => {
    if (focused) turn(how);
  }, [focused, how]);
  useEffect(() => (focused ? () => turn('lockPortrait') : undefined), [focused]);
}
