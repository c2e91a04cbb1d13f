import { useCallback, useEffect } from 'react';

import { useScreenFocus } from '@/core/load/screenFocus';
import { useStore } from '@/core/state/store';
import { holdUnsaved } from '@/core/state/unsaved';
import { overlay } from '@/platform/screen/overlay';
import { openConfirm } from '@/ui/sheets';

import { holdsText, useAfterEditing } from './editing';

/** Asks before what was changed is lost. */
export const mayLeave = async (
  changed: boolean,
  warning = 'Изменения не будут сохранены.',
): Promise<boolean> =>
  !changed ||
  openConfirm({
    title: 'Выйти без сохранения?',
    body: warning,
    confirmLabel: 'Выйти',
    cancelLabel: 'Остаться',
    tone: 'danger',
  });

/**
 * The way out of a form in a sheet, to be its `onClose`: at once while nothing in it was changed, else after a question.
 * The sheet hears the back button by itself, and only while it is open.
 */
export function useLeaveSheet(changed: boolean, leave: () => void, warning?: string): () => void {
  useEffect(() => (changed ? holdUnsaved() : undefined), [changed]);
  // "Nothing has changed" must not be said of a name that was just typed.
  return useAfterEditing(async () => {
    if (await mayLeave(changed, warning)) leave();
  });
}

/**
 * The same for a screen, for its header's button. The phone's back button asks as well: also where `leave` has a
 * question of its own, when `asks` tells of it.
 */
export function useLeaveForm(
  changed: boolean,
  leave: () => void,
  warning?: string,
  asks = false,
): () => void {
  const ask = useLeaveSheet(changed, leave, warning);
  const mayHaveChanged = useStore(holdsText) || changed || asks;
  useScreenFocus(
    useCallback(() => (mayHaveChanged ? overlay.onBackButton(ask) : undefined), [mayHaveChanged, ask]),
  );
  return ask;
}
