import { useCallback } from 'react';

import { useScreenFocus } from '@/core/load/screenFocus';
import { useStore } from '@/core/state/store';
import { overlay } from '@/platform/screen/overlay';
import { openConfirm } from '@/ui/sheets';

import { holdsText, useAfterEditing } from './editing';

/**
 * The way out of a form: at once while nothing in it was changed, else after a question. The phone's back button asks
 * as well. Give the result to the header's button, or to a sheet as its `onClose`.
 */
export function useLeaveForm(
  changed: boolean,
  leave: () => void,
  warning = 'Изменения не будут сохранены.',
): () => void {
  // "Nothing has changed" must not be said of a name that was just typed.
  const ask = useAfterEditing(async () => {
    const agreed =
      !changed ||
      (await openConfirm({
        title: 'Выйти без сохранения?',
        body: warning,
        confirmLabel: 'Выйти',
        cancelLabel: 'Остаться',
        tone: 'danger',
      }));
    if (agreed) leave();
  });
  const mayHaveChanged = useStore(holdsText) || changed;
  useScreenFocus(
    useCallback(() => (mayHaveChanged ? overlay.onBackButton(ask) : undefined), [mayHaveChanged, ask]),
  );
  return ask;
}
