import { memo, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { type TextInputProps } from 'react-native';

import { AppTextInput } from '@/ui/AppTextInput';
import { C } from '@/ui/theme';

import { holdText } from './editing';

type CommitInputProps = TextInputProps & {
  value?: string;
  /** Once, when the editing ends. */
  onCommit: (text: string) => void;
  /** Puts the text in order at that moment: `clean={digitsOnly}`. */
  clean?: (text: string) => string;
};

/** An input that keeps what is typed to itself, so that a list of them is not drawn again at every letter. */
export const CommitInput = memo(function CommitInput(props: CommitInputProps) {
  const { value = '', onCommit, clean, onChangeText, onBlur, ...input } = props;
  const [kept, setKept] = useState({ value, text: value });
  if (kept.value !== value) setKept({ value, text: value });

  const typed = useRef<{ text: string; forget: () => void } | null>(null);
  const commit = useRef(() => {});
  useLayoutEffect(() => {
    commit.current = () => {
      if (!typed.current) return;
      const text = clean ? clean(typed.current.text) : typed.current.text;
      typed.current.forget();
      typed.current = null;
      setKept((now) => ({ ...now, text }));
      onCommit(text);
    };
  });
  useEffect(
    () => () => {
      typed.current?.forget(); // a new value from outside, or the row is gone
      typed.current = null;
    },
    [value],
  );

  return (
    <AppTextInput
      placeholderTextColor={C.mu2}
      {...input}
      value={kept.text}
      onChangeText={(text) => {
        typed.current ??= { text, forget: holdText(() => commit.current()) };
        typed.current.text = text;
        setKept((now) => ({ ...now, text }));
        onChangeText?.(text);
      }}
      onBlur={(event) => {
        commit.current();
        onBlur?.(event);
      }}
    />
  );
});
