/*
 * Puts a chat's screen together: the header, the pinned bar, the messages with the composer, and
 * the overlays above them. The route's id picks the chat object, which is handed down to every
 * part, and each part subscribes to the piece it needs. The body shows one of four stages, and the
 * recording lives only within the last, beside the list and the bottom bar that share it.
 */
import { useLocalSearchParams } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useGoBack } from '@/core/links/goBack';
import { useStore } from '@/core/state/store';
import { Coverable } from '@/ui/Cover';
import { useLeaveForm } from '@/ui/form/leave';
import { LoadFailed } from '@/ui/LoadFailed';
import { LuxEmpty } from '@/ui/lux';
import { Screen } from '@/ui/screen';
import { Spinner } from '@/ui/Spinner';
import { C } from '@/ui/theme';

import { SelectionHeader } from '../actions/SelectionBars';
import { Recorder, useRecording } from '../composer/record/Recorder';
import { MessageList } from '../messages/MessageList';
import { chatRecording } from '../round/chatRecording';
import { BottomBar } from './BottomBar';
import { type Chat, usePiece } from './chat';
import { ChatHeader } from './ChatHeader';
import { Overlays } from './Overlays';
import { PinnedBar } from './PinnedBar';
import { RequestBox } from './RequestBox';
import { sendRecording } from './sending';
import { loadFirstPage } from './sync';
import { type Thread } from './thread';
import { useChat } from './useChat';

export function ChatScreen() {
  const { id } = useLocalSearchParams<{ id: string }>();
  // The key builds everything anew for another id. State that is set up once, such as the
  // recording with its callback, therefore can't stay bound to the chat before.
  return <Conversation key={id} id={id} />;
}

function Conversation({ id }: { id: string }) {
  const chat = useChat(id);
  const goBack = useGoBack('/chats');
  const isRecording = useStore(chatRecording);
  // The header's back goes through this form with the warning that an unsent recording will be
  // lost. `Body` gets the plain `goBack`, so leaving after a block doesn't pass through the form.
  const leave = useLeaveForm(isRecording, goBack, 'Запись не отправлена и пропадёт.');
  const { top, left, right } = useSafeAreaInsets();
  const isSelecting = usePiece(chat.selection, Boolean);
  return (
    <Screen bare>
      <View style={[styles.fill, { paddingTop: top, paddingLeft: left, paddingRight: right }]}>
        <View style={styles.head}>
          {isSelecting ? <SelectionHeader chat={chat} /> : <ChatHeader chat={chat} onBack={leave} />}
        </View>
        <PinnedBar chat={chat} />
        <Body chat={chat} onLeave={goBack} />
      </View>
      <Overlays chat={chat} />
    </Screen>
  );
}

/**
 * The order matters: loading hides all else, and a chat that is gone isn't offered a retry. A
 * failed load takes the screen only if there is nothing to show; with one pending message the
 * stage is still "shown".
 */
function stageOf({ loading, gone, loadFailed, messages, pending }: Thread) {
  if (loading) return 'loading';
  if (gone) return 'gone';
  return loadFailed && !messages.length && !pending.length ? 'failed' : 'shown';
}

function Body({ chat, onLeave }: { chat: Chat; onLeave: () => void }) {
  const stage = usePiece(chat.thread, stageOf);
  // The loading state is told before the request, so the spinner replaces the failure at once.
  const tryAgain = () => {
    chat.tell({ type: 'loading' });
    void loadFirstPage(chat);
  };
  if (stage === 'shown') return <Talk chat={chat} onLeave={onLeave} />;
  return (
    <View style={styles.middle}>
      {stage === 'loading' ? <Spinner size="large" /> : null}
      {stage === 'gone' ? <LuxEmpty icon="lock-closed-outline" title="Этот чат недоступен" /> : null}
      {stage === 'failed' ? <LoadFailed title="Не удалось загрузить переписку" onRetry={tryAgain} /> : null}
    </View>
  );
}

/**
 * Mounted only in the "shown" stage, so leaving that stage ends the recording too. The recorder
 * lies over the list and outside the bottom bar: when selecting messages swaps the composer away,
 * a locked recording goes on.
 */
function Talk({ chat, onLeave }: { chat: Chat; onLeave: () => void }) {
  // Only the first callback is kept, which is enough because `chat` stays the same for as long as
  // this is mounted.
  const recording = useRecording((mode, recorded) => void sendRecording(chat, mode, recorded));
  return (
    <>
      <Coverable over={<Recorder recording={recording} />} style={styles.fill}>
        <MessageList chat={chat} />
        <RequestBox chat={chat} onBlocked={onLeave} />
      </Coverable>
      <BottomBar chat={chat} recording={recording} />
    </>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  head: { borderBottomWidth: 1, borderBottomColor: C.brd },
  middle: { flex: 1, justifyContent: 'center', paddingBottom: 120 },
});
