import { useState } from 'react';

import { type Id, sameId } from '@/core/api/record';

import { isOwnEntry } from '../journal/record';
import { type ServiceRecord } from '../records';
import { type Vehicle } from './useVehicle';

export type Sheet =
  | { name: 'journal'; prefill?: { works: Id[] }; editRecord?: ServiceRecord }
  | { name: 'request' | 'manage' | 'transfer' | 'hours' | 'plan' | 'ownWork' | 'edit' };

/** `opening` counts the openings: each one mounts its sheet anew, with fresh values. A closed sheet stays to slide out. */
type Shown = { sheet: Sheet | null; visible: boolean; opening: number };

/** What a link asks the screen to open. */
type Asked = { request?: string; edit?: string };

/** The one sheet that the vehicle's screen shows at a time. */
export function useSheets({ moto, records }: Vehicle, { request, edit }: Asked) {
  const [shown, setShown] = useState<Shown>({ sheet: null, visible: false, opening: 0 });
  const open = (sheet: Sheet) => setShown(({ opening }) => ({ sheet, visible: true, opening: opening + 1 }));
  // A slow save ends only the opening that it began in.
  const close = () => setShown((now) => (now.opening === shown.opening ? { ...now, visible: false } : now));

  // A link is followed once, when what it needs has loaded, and never over a sheet that is being filled in.
  const [followed, setFollowed] = useState<Asked>({});
  if (!shown.visible) {
    const editRecord = edit !== followed.edit && records.find(({ id }) => sameId(id, edit));
    if (editRecord) {
      setFollowed({ ...followed, edit });
      if (isOwnEntry(editRecord)) open({ name: 'journal', editRecord });
    } else if (request === '1' && !followed.request && moto) {
      setFollowed({ ...followed, request });
      open({ name: 'request' });
    }
  }

  return { ...shown, open, close };
}

export type Sheets = ReturnType<typeof useSheets>;
