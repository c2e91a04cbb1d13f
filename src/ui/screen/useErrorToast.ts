import { useEffect } from 'react';

import { showError } from '../sheets';

/** For a screen that tells of every load that has failed, not only of a pull: `useErrorToast(query.error)`. */
export function useErrorToast(error: unknown, phrase?: string): void {
  useEffect(() => {
    if (error) showError(error, phrase);
  }, [error, phrase]);
}
