import { type TextInputChangeEvent, type TextInputSelectionChangeEvent } from 'react-native';

/** Where the caret belongs in `shown`, when it stood at `caret` in the text that was `typed`. */
export type PlaceCaret = (typed: string, caret: number, shown: string) => number;

/** For `onChange` of a field that rewrites what is typed: a browser would throw the caret to the end. */
export type KeepCaret = (event: TextInputChangeEvent, place: PlaceCaret) => void;

/** For `onSelectionChange`: nobody types in front of `head`, the fixed beginning of a text. The caret goes to its end. */
export type KeepBehind = (event: TextInputSelectionChangeEvent, text: string, head: number) => void;

/** Whether the caret alone stands there. A selection is somebody's wish to replace or to copy all. */
export const isInFront = (...[{ nativeEvent }, text, head]: Parameters<KeepBehind>): boolean => {
  const { start, end } = nativeEvent.selection;
  return start === end && start < Math.min(head, text.length);
};
