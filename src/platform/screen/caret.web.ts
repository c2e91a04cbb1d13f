import { type KeepCaret } from './caret.types';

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
