import { useState } from 'react';

import { useSaveState } from '../card/SaveState';
import { useEdit } from '../useEdit';
import { type ProfileForm } from './form';
import { saveField } from './ownProfile';

export type FieldOptions = {
  field: keyof ProfileForm;
  value: string;
  /** What is wrong with a text, if anything. */
  validate?: (text: string) => string | null;
  /** Applied at every key. */
  clean?: (text: string) => string;
  startsOpen?: boolean;
};

/** A field of the card: edited in place, and saved when the editing ends. */
export function useFieldSave({ field, value, validate, clean, startsOpen }: FieldOptions) {
  const [state, follow] = useSaveState();
  const [error, setError] = useState<string | null>(null);
  const edit = useEdit({
    value,
    startsOpen,
    onCommit(typed) {
      const text = typed.trim();
      if (text === value.trim()) return true;
      const wrong = validate?.(text) ?? null;
      setError(wrong);
      if (!wrong) void follow(saveField({ [field]: text }));
      return !wrong;
    },
  });
  function onChangeText(text: string) {
    setError(null);
    edit.input.onChangeText(clean ? clean(text) : text);
  }
  return { ...edit, state, error, input: { ...edit.input, onChangeText } };
}

export type FieldSave = ReturnType<typeof useFieldSave>;
