import { type Href, router } from 'expo-router';
import { useCallback, useEffect, useRef } from 'react';

import { mayHaveArrived } from '@/core/api/error';
import { goToTab } from '@/core/links/goBack';
import { usePressLock } from '@/core/load/pressLock';
import { useScreenFocus } from '@/core/load/screenFocus';
import { partialMessage } from '@/events/createOnce';
import { showError } from '@/ui/sheets';

import { type Creation, DRAFT_SAVED } from './creation';

/**
 * A save outlives a form that was left or covered in the middle of it, and must not take away the screen that is open
 * then. A covered form leaves when it is seen again.
 */
function useLeaving() {
  const form = useRef({ isOpen: true, isSeen: false, leave: null as (() => void) | null });
  useEffect(() => {
    const now = form.current;
    now.isOpen = true;
    return () => void (now.isOpen = false);
  }, []);
  useScreenFocus(
    useCallback(() => {
      const now = form.current;
      now.isSeen = true;
      now.leave?.();
      now.leave = null;
      return () => void (now.isSeen = false);
    }, []),
  );
  return {
    isOpen: () => form.current.isOpen,
    whenSeen(leave: () => void) {
      if (form.current.isSeen) leave();
      else form.current.leave = leave;
    },
  };
}

/** What every form of a new event needs around its own steps. */
export function useCreation(creation: Creation) {
  const [saving, locked] = usePressLock();
  const { isOpen, whenSeen } = useLeaving();
  const replace = (href: string) => whenSeen(() => router.replace(href as Href));
  const toTab = (href: Href = '/') => whenSeen(() => goToTab(href));

  return {
    creation,
    saving,
    locked,
    isOpen,
    replace,
    toTab,
    async draftSaved() {
      await creation.close(DRAFT_SAVED);
      toTab('/calendar');
    },
    async failed(error: unknown) {
      const text = mayHaveArrived(error) && partialMessage(creation.progress.state);
      if (text) await creation.close({ text, tone: 'danger' });
      else showError(error, 'сохранить');
    },
  };
}
