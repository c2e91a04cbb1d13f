import { type ReactNode, useEffect, useRef, useState } from 'react';

import { Icon } from '@/ui/Icon';
import { showError } from '@/ui/sheets';
import { Spinner } from '@/ui/Spinner';
import { C } from '@/ui/theme';

type State = 'idle' | 'saving' | 'saved';

const SAVED_MS = 1600;

/** Follows saves and tells their failures. A save that answers false has saved nothing, and earns no tick. */
export function useSaveState() {
  const [state, setState] = useState<State>('idle');
  const running = useRef(0);

  useEffect(() => {
    if (state !== 'saved') return;
    const timer = setTimeout(() => setState('idle'), SAVED_MS);
    return () => clearTimeout(timer);
  }, [state]);

  async function follow(save: Promise<boolean | void>) {
    running.current++;
    setState('saving');
    const saved = await save.catch((error: unknown) => {
      showError(error, 'сохранить');
      return false;
    });
    if (--running.current === 0) setState(saved === false ? 'idle' : 'saved');
  }
  return [state, follow] as const;
}

/** The mark beside what is edited in place. The children stand there while nothing is being saved. */
export function SaveState({ state, children }: { state: State; children?: ReactNode }) {
  if (state === 'saving') return <Spinner aria-label="Сохраняем…" />;
  if (state === 'saved') return <Icon name="checkmark-circle" color={C.grn} label="Сохранено" />;
  return children;
}
