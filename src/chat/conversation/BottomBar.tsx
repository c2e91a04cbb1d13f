/*
 * Chooses what stands at the bottom of a chat: the selection's actions, a request to fill in a
 * name, a notice that writing is closed, or the composer. Each choice comes from a narrow piece of
 * the chat's state.
 */
import { router } from 'expo-router';
import { StyleSheet } from 'react-native';

import { Button } from '@/ui/controls/Button';
import { Icon } from '@/ui/Icon';
import { KeyboardSafeBar } from '@/ui/keyboard';
import { Row } from '@/ui/layout';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { SelectionBar } from '../actions/SelectionBars';
import { Composer } from '../composer/Composer';
import { type Recording } from '../composer/record/recording';
import { type Chat, usePiece } from './chat';
import { closedText } from './meta';

const NameBar = () => (
  <Row gap={12} style={styles.line}>
    <Txt kind="bodySm" color={C.mu} grow>
      Чтобы писать в чатах, укажите имя в профиле
    </Txt>
    <Button
      label="Указать имя"
      spoken="Указать имя в профиле"
      onPress={() => router.navigate('/profile?focus=name')}
    />
  </Row>
);

const ClosedBar = ({ text }: { text: string }) => (
  <Row style={styles.line}>
    <Icon name="lock-closed" size={15} color={C.mu2} />
    <Txt kind="bodySm" color={C.mu} center>
      {text}
    </Txt>
  </Row>
);

/** The composer, or what stands in its place. */
export function BottomBar({ chat, recording }: { chat: Chat; recording: Recording }) {
  // Reduced to a boolean, so the bar's choice depends on whether something is selected, not on
  // what.
  const isSelecting = usePiece(chat.selection, Boolean);
  const needsName = usePiece(chat.thread, ({ meta }) => meta?.canWrite && meta.needName);
  // Without `meta` this and `needsName` are both falsy, so a chat that has none yet gets the
  // composer.
  const closed = usePiece(chat.thread, ({ meta }) => meta && !meta.canWrite && closedText(meta));

  function bar() {
    // Selecting comes first, whatever the chat allows. The two checks below can't both hold, as
    // one needs `canWrite` and the other its absence. The recording outlives a change of bar
    // because it is passed in from above.
    if (isSelecting) return <SelectionBar chat={chat} />;
    if (needsName) return <NameBar />;
    return closed ? <ClosedBar text={closed} /> : <Composer chat={chat} recording={recording} />;
  }
  return (
    <KeyboardSafeBar minPad={10} style={styles.bar}>
      {bar()}
    </KeyboardSafeBar>
  );
}

const styles = StyleSheet.create({
  bar: { paddingTop: 8, borderTopWidth: 1, borderTopColor: C.brd, backgroundColor: C.bg2 },
  line: { minHeight: 44, justifyContent: 'center', paddingHorizontal: 16 },
});
