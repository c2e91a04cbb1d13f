import { useState } from 'react';

import { type ServiceRequest } from '@/garage/serviceRequest';
import { useFormErrors } from '@/ui/form';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type SheetMove } from './moves';
import { type RunMove } from './useRequest';

// What the sheets of a request share.

export type MoveSheetProps = {
  request: ServiceRequest;
  visible: boolean;
  busy: boolean;
  run: RunMove;
  onClose: () => void;
};

/** Sums go to the server as texts of digits. Kopecks are left out, or "1500,50" would be a hundred times too much. */
export const digits = (text: string): string | null =>
  text.replace(/[.,]\d{1,2}(?!\d)\D*$/, '').replace(/\D/g, '') || null;

/** A sheet's texts, named as the server names them, so that its refusal finds its field. `others` can show one too. */
export function useSheetForm<Name extends string>(
  move: SheetMove,
  run: RunMove,
  start: Record<Name, string>,
  others: string[] = [],
) {
  const [values, setValues] = useState(start);
  const form = useFormErrors();
  return {
    ...form,
    values,
    field: (name: Name) => ({
      value: values[name],
      error: form.errors[name],
      onChangeText(text: string) {
        setValues((now) => ({ ...now, [name]: text }));
        form.clear(name);
      },
    }),
    async submit(body: object) {
      const refusal = await run(move, body, [...Object.keys(start), ...others]);
      if (refusal?.field) form.fail(refusal.field, refusal.message);
    },
  };
}

export const NOTE_FIELD = {
  multiline: true,
  inputStyle: { minHeight: 64, textAlignVertical: 'top' },
} as const;

export const ButtonHint = ({ children }: { children: string }) => (
  <Txt kind="caption" weight="500" center color={C.mu2}>
    {children}
  </Txt>
);
