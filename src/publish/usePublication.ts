import { useState } from 'react';

import { useGoBack } from '@/core/links/goBack';
import { useStore } from '@/core/state/store';
import { showToast } from '@/ui/sheets';

import { type Attempt, newPublication, NOT_PUBLISHED } from './publication';
import { useWhileShown } from './useWhileShown';

/** A composer's publication. It goes on when the composer is left; its end then closes nothing. */
export function usePublication(tag: string, onDone?: () => void) {
  const [publication] = useState(() => newPublication(tag));
  const goBack = useGoBack();
  const isShown = useWhileShown();

  async function start(fileCount: number, steps: (attempt: Attempt) => Promise<unknown>) {
    const end = await publication.run(fileCount, steps);
    // Without the composer there is nothing else to tell how it went.
    if (end === 'published') {
      // The server had it all when the press came.
      if (publication.state.get().cancelling) showToast('Отменить не успели: уже опубликовано');
      else if (!isShown()) showToast('Опубликовано');
      if (isShown()) (onDone ?? goBack)();
    } else if (end === 'failed' && !isShown()) {
      showToast({ text: NOT_PUBLISHED, tone: 'danger' });
    }
  }

  return { ...useStore(publication.state), start, cancelUpload: publication.cancel };
}
