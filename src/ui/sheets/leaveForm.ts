import { useCallback, useLayoutEffect, useRef } from 'react';

import { overlay } from '@/platform/screen/overlay';

import { openConfirm } from './requests';
import { useScreenFocus } from '../motion/screenFocus';

/**
 * The way out of a form: at once while nothing in it was changed, else after a question. The phone's back button asks
 * as well. Give the result to the header's button, or to a sheet as its `onClose`.
 */
export function useLeaveForm(
  changed: boolean,
  leave: () => void,
  warning = 'Изменения не будут сохранены.',
): () => Promise<void> {
  const ask = async () => {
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
  };
  const newest = useRef(ask);
  useLayoutEffect(() => {
    newest.current = ask;
  });
  useScreenFocus(
    useCallback(() => {
      if (changed) return overlay.onBackButton(() => void newest.current());
    }, [changed]),
  );
  return ask;
}
