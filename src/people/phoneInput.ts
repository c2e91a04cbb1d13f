// A mask that reads its own output eats the input: "250 EXC" would become "+7 (250EXC", and "8 029…" a Russian number
// that begins with 029. So the field remembers what was really typed, and the mask is laid over that.
import { useState } from 'react';
import { type TextInputChangeEvent, type TextInputSelectionChangeEvent } from 'react-native';

import {
  asOstraId,
  editedPhone,
  fullPhone,
  hasIdLetter,
  isPhoneLike,
  maskPhone,
  pastedPhone,
  phoneCaret,
  phoneDigits,
  phoneHead,
  typedOstraId,
} from '@/core/text/phone';
import { keepBehind, keepCaret } from '@/platform/screen/caret';

/** What a field takes besides a number: nothing, an Ostra ID, or any text. */
export type PhoneInputKind = 'phone' | 'phoneOrId' | 'search';

const digitCount = (text: string) => text.replace(/\D/g, '').length;
const isMasked = (raw: string, kind: PhoneInputKind) =>
  digitCount(raw) > 0 && (kind === 'phone' || isPhoneLike(raw));

export function shownFor(raw: string, kind: PhoneInputKind): string {
  if (isMasked(raw, kind)) return maskPhone(raw);
  if (kind === 'phone') return raw.includes('+') ? '+' : '';
  return kind === 'phoneOrId' ? asOstraId(raw) : raw;
}

/** What has really been typed, after the rider has changed the shown text into `edited`. */
export function rawAfter(raw: string, edited: string, kind: PhoneInputKind): string {
  const masked = isMasked(raw, kind);
  const shown = masked ? maskPhone(raw) : raw;
  const isNumber = kind === 'phone' || isPhoneLike(edited);
  const pasted = isNumber && pastedPhone(shown, edited);
  if (pasted) return `+${pasted}`;
  if (!masked || digitCount(edited) === 0) return edited;
  if (edited.startsWith(shown)) return raw + edited.slice(shown.length);
  if (!shown.startsWith(edited))
    return isNumber && phoneHead(shown) ? `+${editedPhone(shown, edited)}` : edited;
  let left = raw;
  while (digitCount(maskPhone(left)) > digitCount(edited)) left = left.slice(0, -1);
  return left;
}

/** A text that is not masked keeps its length. */
const caretIn = (typed: string, caret: number, shown: string) =>
  isPhoneLike(shown) ? phoneCaret(typed, caret, shown) : caret;

/** `<AppTextInput {...usePhoneInput(text, setText, 'phone')} />`. `value` is the text as it is shown. */
export function usePhoneInput(value: string, onChange: (shown: string) => void, kind: PhoneInputKind) {
  const [typed, setTyped] = useState(value);
  const raw = shownFor(typed, kind) === value ? typed : value; // the screen has cleared or filled the field
  return {
    value,
    onChange: (event: TextInputChangeEvent) => keepCaret(event, caretIn),
    onSelectionChange: (event: TextInputSelectionChangeEvent) => keepBehind(event, value, phoneHead(value)),
    onChangeText(edited: string) {
      const next = rawAfter(raw, edited, kind);
      setTyped(next);
      onChange(shownFor(next, kind));
    },
  };
}

/** Whom a typed text names, as the server takes it. An incomplete number goes too: the server words the refusal. */
export function phoneOrId(text: string): { phone: string } | { ostraId: string } {
  const typed = text.trim();
  return hasIdLetter(typed)
    ? { ostraId: typedOstraId(typed) }
    : { phone: fullPhone(typed) ?? `+${phoneDigits(typed)}` };
}
