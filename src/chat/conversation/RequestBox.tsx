/*
 * Handles a message request between two riders, driven by `meta.request`. The sender sees a note
 * that the answer is awaited; the receiver gets a panel to accept the request or to block the
 * peer. Accepting changes the thread before the server answers and is undone on failure, while
 * blocking asks first and reports to the parent through `onBlocked`.
 */
import { StyleSheet } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { write } from '@/core/api/write';
import { blockRider } from '@/people/blocking';
import { Button } from '@/ui/controls/Button';
import { Panel, Row } from '@/ui/layout';
import { showError, useAction } from '@/ui/sheets';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type ChatPeer } from '../records';
import { type Chat, usePiece } from './chat';

/**
 * Removes the request locally first, so the panel disappears at once, and only then tells the
 * server.
 */
async function accept(chat: Chat): Promise<void> {
  // `tell` changes the thread synchronously, so a second quick press finds the request already
  // null and posts nothing.
  if (chat.thread.get().meta?.request !== 'incoming') return;
  chat.tell({ type: 'meta', change: () => ({ request: null }) });
  try {
    await write.post(apiPath`/chats/${chat.id}/accept`);
  } catch (error) {
    showError(error, 'принять запрос');
    // Brings the panel back, so that the rider can press the button again.
    chat.tell({ type: 'meta', change: () => ({ request: 'incoming' }) });
  }
}

/** A chat between two who are no friends: the one who was written to decides, the other one waits. */
export function RequestBox({ chat, onBlocked }: { chat: Chat; onBlocked: () => void }) {
  const request = usePiece(chat.thread, ({ meta }) => meta?.request);
  const peer = usePiece(chat.thread, ({ meta }) => meta?.peer);
  const hasMessages = usePiece(chat.thread, ({ messages }) => messages.length > 0);
  const [, run] = useAction();

  async function blockPeer({ id, name }: ChatPeer) {
    const isBlocked = await run(() => blockRider(id), {
      confirm: {
        title: `Заблокировать ${name || 'райдера'}?`,
        body: 'Вы перестанете получать от него сообщения, а его посты и комментарии — видеть. Разблокировать можно в разделе «Друзья».',
        confirmLabel: 'Заблокировать',
        cancelLabel: 'Отмена',
        tone: 'danger',
      },
      phrase: 'заблокировать',
      done: 'Райдер заблокирован',
    });
    // Without a truthy result from `run` the parent hears nothing, and the chat stays as it is.
    if (isBlocked) onBlocked();
  }

  // While the thread is empty nothing has been sent yet, so this note would be untrue; `emptyText`
  // explains the rules of a request at that point.
  if (request === 'outgoing' && hasMessages) {
    return (
      <Txt kind="caption" color={C.mu2} center style={styles.note}>
        Запрос отправлен. Переписка откроется, когда вам ответят.
      </Txt>
    );
  }
  // Covers a chat without a request, a `meta` that has not arrived, and an outgoing request before
  // its first message.
  if (request !== 'incoming') return null;
  return (
    <Panel style={styles.box}>
      <Txt kind="bodySm" color={C.mu} center>
        {`${peer?.name || 'Райдер'} не у вас в друзьях. Ответьте или примите запрос, чтобы переписываться.`}
      </Txt>
      <Row>
        <Button grow label="Принять" onPress={() => void accept(chat)} />
        <Button
          grow
          look="tinted"
          color={C.red}
          label="Заблокировать"
          onPress={() => peer && blockPeer(peer)}
        />
      </Row>
    </Panel>
  );
}

const styles = StyleSheet.create({
  box: { marginHorizontal: 12, marginBottom: 8 },
  note: { flexShrink: 0, paddingHorizontal: 16, paddingBottom: 8 },
});
