import { type KeepCaret } from './caret.types';

export const keepCaret: KeepCaret = () => {}; // the phone's field keeps it by itself
