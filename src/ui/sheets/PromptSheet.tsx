/*
 * Asks for typed text in a dialog. The text lives in local state, and each change is also passed
 * to the request's `onType`. The main button hands the trimmed answer to `run`, which closes the
 * dialog afterwards; the way out calls `dismiss` and passes no answer on.
 */
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, type TextInput } from 'react-native';

import { AppTextInput } from '../AppTextInput';
import { C, T } from '../theme';
import { type DialogProps } from './ConfirmSheet';
import { CancelButton, MainButton, Question } from './parts';
import { type PromptRequest } from './requests';

/** A window that has just opened does not have the keyboard's ear yet: asked at once, the keyboard stays down. */
const WINDOW_READY_MS = 120;

export function PromptSheet({ request, busy, run, dismiss }: DialogProps<PromptRequest>) {
  const { title, body, placeholder, multiline, tone, confirmLabel, cancelLabel, onConfirm } = request;
  // Read at the first render alone: a later request starts with its own text only in a new mount.
  const [text, setText] = useState(request.initial);
  const field = useRef<TextInput>(null);
  // The field and `onType` keep the spaces as typed. Three spaces make an empty answer: the button
  // stays disabled or, for an optional request, `onConfirm` gets null.
  const answer = text.trim();

  useEffect(() => {
    const timer = setTimeout(() => field.current?.focus(), WINDOW_READY_MS);
    // A dialog closed within the 120 ms must not ask for focus any more.
    return () => clearTimeout(timer);
  }, []);

  return (
    <>
      <Question title={title} body={body} />
      <AppTextInput
        ref={field}
        value={text}
        onChangeText={(typed) => {
          setText(typed);
          request.onType?.(typed);
        }}
        editable={!busy}
        multiline={multiline}
        maxLength={request.maxLength}
        keyboardType={request.keyboardType}
        placeholder={placeholder}
        placeholderTextColor={C.mu2}
        aria-label={placeholder || title}
        style={[styles.field, multiline && styles.tall]}
      />
      <MainButton
        label={confirmLabel}
        tone={tone}
        busy={busy}
        disabled={!request.optional && !answer}
        onPress={() => run(onConfirm && (() => onConfirm(answer || null)))}
      />
      <CancelButton label={cancelLabel} busy={busy} onPress={dismiss} />
    </>
  );
}

const styles = StyleSheet.create({
  field: {
    minHeight: 48,
    marginTop: 12,
    paddingHorizontal: 12,
    paddingVertical: 8,
    borderRadius: T.radius.lg,
    backgroundColor: C.bg3,
    color: C.text,
    fontSize: 14,
    lineHeight: 19,
  },
  tall: { minHeight: 84, textAlignVertical: 'top' },
});
