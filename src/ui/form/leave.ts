import { useCallback, useEffect } from 'react';

import { useScreenFocus } from '@/core/load/screenFocus';
import { holdUnsaved } from '@/core/state/unsaved';
import { useLatest } from '@/core/state/useLatest';
import { overlay } from '@/platform/screen/overlay';
import { openConfirm } from '@/ui/sheets';

import { endTyping } from './newLine';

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
  const newest = useLatest(async () => {
    endTyping();
    if (await mayLeave(changed, warning)) leave();
  });
  return useCallback(() => void newest.current(), [newest]);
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
  const mayAsk = changed || asks;
  useScreenFocus(useCallback(() => (mayAsk ? overlay.onBackButton(ask) : undefined), [mayAsk, ask]));
  return ask;
}
