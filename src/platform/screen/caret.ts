import { type TextInput } from 'react-native';

import { isInFront, type KeepBehind, type KeepCaret } from './caret.types';

export const keepCaret: KeepCaret = () => {}; // the phone's field keeps it by itself

export const keepBehind: KeepBehind = (event, text, head) => {
  if (isInFront(event, text, head))
    (event.target as unknown as TextInput).setSelection(text.length, text.length);
};
