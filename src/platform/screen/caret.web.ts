import { isInFront, type KeepBehind, type KeepCaret } from './caret.types';

export const keepCaret: KeepCaret = (event, place) => {
  const field = event.target as unknown as HTMLInputElement;
  const { value: typed, selectionStart } = field;
  if (selectionStart === null) return;
  // The field gets its new text when this event ends.
  queueMicrotask(() => {
    const caret = place(typed, selectionStart, field.value);
    field.setSelectionRange(caret, caret);
  });
};

export const keepBehind: KeepBehind = (event, text, head) => {
  if (isInFront(event, text, head))
    (event.target as unknown as HTMLInputElement).setSelectionRange(text.length, text.length);
};
