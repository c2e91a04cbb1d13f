/*
 * Draws the field where a comment or an answer is typed, with its send button and, while someone
 * is being answered, a line that names them and can cancel it. The text, the reply target and the
 * sending itself belong to the thread state passed in, so this component keeps no state of its
 * own. Its owner learns of a sent comment through onSent.
 */
import { StyleSheet, Text } from 'react-native';

import { IconButton } from '@/ui/controls/IconButton';
import { GrowInput } from '@/ui/form/GrowInput';
import { Row } from '@/ui/layout';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type CommentThreadState } from './useCommentThread';

/**
 * The field enforces this only for typing. Code that sets the text itself has to check the length
 * first.
 */
export const MAX_COMMENT = 1000;

export const SendButton = ({
  ready,
  busy,
  onPress,
}: {
  /**
   * Without it the button is both greyed and disabled. The field passes false for text made only
   * of spaces.
   */
  ready: boolean;
  busy: boolean;
  onPress: () => void;
}) => (
  <IconButton
    bare
    icon="arrow-up"
    label="Отправить комментарий"
    size={42}
    color={ready ? C.onAcc : C.mu}
    busy={busy}
    disabled={!ready}
    onPress={onPress}
    style={{ borderRadius: 21, backgroundColor: ready ? C.acc : C.bg4 }}
  />
);

export const fieldLook = {
  flex: 1,
  minWidth: 0,
  paddingHorizontal: 14,
  paddingVertical: 10,
  borderRadius: 21,
  borderWidth: 1,
  borderColor: C.brd,
  backgroundColor: C.bg3,
  color: C.text,
  fontSize: 15,
} as const;

type CommentFieldProps = {
  thread: CommentThreadState;
  /** While nobody is being answered. */
  placeholder: string;
  /**
   * Called only after a successful send: true for a new root comment, false for an answer.
   */
  onSent: (isRoot: boolean) => void;
};

/** Where a comment or an answer is written. */
export function CommentField({ thread, placeholder, onSent }: CommentFieldProps) {
  const { inputRef, replyTo, text, setText, sending, send, cancelReply } = thread;
  const hint = replyTo ? 'Ваш ответ…' : placeholder;
  // The reply target is the one from the render in which sending began, so onSent gets the right
  // kind even if the thread clears it meanwhile.
  const submit = async () => {
    if (await send()) onSent(!replyTo);
  };
  return (
    <>
      {replyTo ? (
        <Row style={styles.replying}>
          <Txt kind="bodySm" color={C.mu} lines={1} grow>
            Ответ для <Text style={styles.name}>{replyTo.userName}</Text>
          </Txt>
          <IconButton bare icon="close" size={34} color={C.mu} label="Отменить ответ" onPress={cancelReply} />
        </Row>
      ) : null}
      <Row style={styles.bar}>
        <GrowInput
          ref={inputRef}
          aria-label={hint}
          placeholder={hint}
          value={text}
          onChangeText={setText}
          maxLength={MAX_COMMENT}
          autoCapitalize="sentences"
          autoCorrect
          spellCheck
          minHeight={40}
          maxHeight={110}
          style={fieldLook}
        />
        <SendButton ready={text.trim() !== ''} busy={sending} onPress={() => void submit()} />
      </Row>
    </>
  );
}

const styles = StyleSheet.create({
  replying: { paddingHorizontal: 16 },
  name: { fontWeight: '800', color: C.text },
  bar: { alignItems: 'flex-end', paddingHorizontal: 12 },
});
