import { type ApiError } from '@/core/api/client';
import { type ServiceRequest } from '@/garage/serviceRequest';
import { useFormErrors, useKeptForm } from '@/ui/form';
import { Txt } from '@/ui/Txt';

import { type SheetMove } from './moves';
import { type RunMove } from './useRequest';

// What the sheets of a request share.

export type MoveSheetProps = {
  request: ServiceRequest;
  visible: boolean;
  busy: boolean;
  /** Another move is under way: this one has to wait. */
  disabled: boolean;
  run: RunMove;
  onClose: () => void;
  onChat: () => void;
};

/** Sums go to the server as texts of digits. Kopecks are left out, or "1500,50" would be a hundred times too much. */
export const digits = (text: string): string | null =>
  text.replace(/[.,]\d{1,2}(?!\d)\D*$/, '').replace(/\D/g, '') || null;

/**
 * A sheet's values, named as the server names them, so that its refusal finds its field. What was touched is kept until
 * it is sent or given up: a report is often written where there is no network.
 */
export function useSheetForm<Form extends object>(
  move: SheetMove,
  { request, run, visible, busy, disabled, onClose }: MoveSheetProps,
  start: Form,
) {
  const { touched, change, ...kept } = useKeptForm<Form>(`${move} ${request.id}`, { visible, onClose });
  const values: Form = { ...start, ...touched };
  const { errors, fail, clear } = useFormErrors();

  function set(part: Partial<Form>) {
    change(part);
    Object.keys(part).forEach(clear);
  }
  async function send(body: object) {
    try {
      await run(move, body);
    } catch (error) {
      const { status, field, message } = error as ApiError;
      if (status !== 400 || !field || !Object.hasOwn(start, field)) throw error;
      fail(field, message);
    }
  }
  return {
    values,
    errors,
    fail,
    clear,
    set,
    field: (name: keyof Form & string) => ({
      value: String(values[name]),
      error: errors[name],
      onChangeText: (text: string) => set({ [name]: text } as Partial<Form>),
    }),
    submit: (body: object) => void kept.save(() => send(body)),
    /** For `FormSheet`. */
    frame: { visible, busy, disabled, changed: kept.changed, onClose: kept.leave },
  };
}

export const NOTE_FIELD = {
  multiline: true,
  inputStyle: { minHeight: 64, textAlignVertical: 'top' },
} as const;

export const ButtonHint = ({ children }: { children: string }) => (
  <Txt kind="note" center>
    {children}
  </Txt>
);
