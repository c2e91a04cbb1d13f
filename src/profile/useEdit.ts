import { useCallback, useRef, useState } from 'react';
import { type TextInputProps } from 'react-native';

import { useScreenFocus } from '@/core/load/screenFocus';
import { useLatest } from '@/core/state/useLatest';

type EditOptions = {
  value: string;
  /** False refuses the text: the editing goes on. */
  onCommit: (text: string) => boolean | void;
  startsOpen?: boolean;
};

/** A text that is edited where it stands. One edit commits once, whichever ends it first. */
export function useEdit({ value, onCommit, startsOpen }: EditOptions) {
  const [text, setText] = useState(startsOpen ? value : null);
  const typed = useRef(text);

  function type(next: string | null) {
    typed.current = next;
    setText(next);
  }
  function commit(chosen?: string) {
    if (typed.current !== null && onCommit(chosen ?? typed.current) !== false) type(null);
  }

  // A phone's input tells of no blur when it is taken away, or when its screen is left.
  const latestCommit = useLatest(commit);
  useScreenFocus(useCallback(() => () => latestCommit.current(), [latestCommit]));

  const input = {
    value: text ?? '',
    autoFocus: true,
    autoCorrect: false,
    returnKeyType: 'done',
    onChangeText: type,
    onBlur: () => commit(),
    onSubmitEditing: () => commit(),
  } satisfies TextInputProps;
  return { editing: text !== null, start: () => type(typed.current ?? value), commit, input };
}
