import { useCallback, useLayoutEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { onSignInLost } from '@/core/api/token';
import { onNewTry } from '@/core/load/pressLock';
import { createStore, useStore } from '@/core/state/store';

import { ActionsSheet } from './ActionsSheet';
import { SheetFrame } from './AppSheetFrame';
import { ConfirmSheet, type DialogProps } from './ConfirmSheet';
import { dialogSlot } from './dialog';
import { PromptSheet } from './PromptSheet';
import { deliverRequest, setSheetListener, type SheetRequest } from './requests';
import { TapShield } from './TapShield';
import { Toast } from './Toast';
import { deliverToast, setToastListener, type ToastMessage } from './toasts';

/** Nobody reads a question and answers it sooner. */
const SAME_MOMENT_MS = 150;

type HostProps = {
  /** For a host inside a modal window, as its last view: sheets are then drawn over the window's content. */
  inline?: boolean;
};

/** Shows the dialogs and toasts that screens ask for while it is the newest host. */
export function ActionSheetHost({ inline = false }: HostProps) {
  const [dialog] = useState(dialogSlot);
  const [toasts] = useState(() => createStore<ToastMessage | null>(null));
  const request = useStore(dialog.shown);
  const busy = useStore(dialog.busy);
  const toast = useStore(toasts);
  const clearToast = useCallback(() => toasts.set(null), [toasts]);

  useLayoutEffect(() => {
    const endToasts = setToastListener((next) => toasts.set(next));
    // «Нет связи» must not stand over what has been saved since. A toast that offers something stays.
    const endTries = onNewTry(() =>
      toasts.set((now) => (now?.tone === 'danger' && !now.action ? null : now)),
    );
    const endSheets = setSheetListener(dialog.show);
    // The question was for whoever was signed in.
    const endWatch = onSignInLost(() => dialog.show(null));
    return () => {
      endWatch();
      endSheets();
      endTries();
      endToasts();
      // What is asked in the moment in which the sheet closes is asked in the window below.
      const unseen = dialog.shown.get();
      if (unseen && Date.now() - unseen.at < SAME_MOMENT_MS && dialog.busy.get() !== unseen.id) {
        dialog.shown.set(null);
        deliverRequest(unseen);
      } else dialog.show(null);
      // «Сохранено» is said in the moment in which the sheet closes: it goes on in the window below.
      const unread = toasts.get();
      toasts.set(null);
      if (unread) deliverToast(unread);
    };
  }, [dialog, toasts]);

  const dismiss = () => {
    if (request) dialog.dismiss(request);
  };
  // A dialog in a window of its own covers this one: the toast goes along with it.
  const above = (
    <>
      {toast ? <Toast toast={toast} onDone={clearToast} /> : null}
      {request?.kind === 'confirm' && request.unasked ? <TapShield key={request.id} /> : null}
    </>
  );
  return (
    <>
      <SheetFrame visible={request !== null} onClose={dismiss} inline={inline} host={above} scroll>
        {request ? (
          <View key={request.id} style={styles.content}>
            <Dialog
              request={request}
              busy={busy === request.id}
              run={(action) => void dialog.run(request, action)}
              dismiss={dismiss}
            />
          </View>
        ) : null}
      </SheetFrame>
      {request && !inline ? null : above}
    </>
  );
}

function Dialog({ request, ...dialog }: DialogProps<SheetRequest>) {
  switch (request.kind) {
    case 'actions':
      return <ActionsSheet request={request} {...dialog} />;
    case 'prompt':
      return <PromptSheet request={request} {...dialog} />;
    case 'confirm':
      return <ConfirmSheet request={request} {...dialog} />;
  }
}

const styles = StyleSheet.create({ content: { paddingHorizontal: 16, paddingTop: 4 } });
