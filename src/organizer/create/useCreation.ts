import { type Href, router } from 'expo-router';
import { useEffect, useRef, useState } from 'react';

import { goToTab } from '@/core/links/goBack';
import { usePressLock } from '@/core/load/pressLock';
import { partialMessage } from '@/events/createOnce';
import { showError } from '@/ui/sheets';

import { DRAFT_SAVED, newCreation } from './creation';

/** A save outlives a form that was left in the middle of it, and must not take away the screen that is open then. */
function useWhileOpen() {
  const isOpen = useRef(true);
  useEffect(() => {
    isOpen.current = true;
    return () => void (isOpen.current = false);
  }, []);
  return (leave: () => void): void => void (isOpen.current && leave());
}

/** What every form of a new event needs around its own steps. */
export function useCreation() {
  const [creation] = useState(newCreation);
  const [saving, locked] = usePressLock();
  const whileOpen = useWhileOpen();
  const replace = (href: string) => whileOpen(() => router.replace(href as Href));
  const toTab = (href: Href = '/') => whileOpen(() => goToTab(href));

  return {
    creation,
    saving,
    locked,
    replace,
    toTab,
    async draftSaved() {
      await creation.close(DRAFT_SAVED);
      toTab('/calendar');
    },
    async failed(error: unknown) {
      const text = partialMessage(creation.state);
      if (text) await creation.close({ text, tone: 'danger' });
      else showError(error, 'сохранить');
    },
  };
}
