import { type TextInputChangeEvent } from 'react-native';

/** Where the caret belongs in `shown`, when it stood at `caret` in the text that was `typed`. */
export type PlaceCaret = (typed: string, caret: number, shown: string) => number;

/** For `onChange` of a field that rewrites what is typed: a browser would throw the caret to the end. */
export type KeepCaret = (event: TextInputChangeEvent, place: PlaceCaret) => void;
