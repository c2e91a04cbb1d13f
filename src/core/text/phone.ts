// Russian and Belarusian phone numbers, as people type them. Every other number is read as a Russian one.

const BELARUS = '375';
const GROUPS = { [BELARUS]: [2, 3, 2, 2], '7': [3, 3, 2, 2] } as const;

/** The digits with the country's code in front: "8 (900) 123-45-67" is "79001234567". */
export function phoneDigits(input: string | null | undefined): string {
  const digits = (input ?? '').replace(/\D/g, '');
  if (!digits || BELARUS.startsWith(digits)) return digits; // the code is still being typed
  if (digits.startsWith(BELARUS)) return digits.slice(0, 12);
  if (digits.startsWith('80')) return (BELARUS + digits.slice(2)).slice(0, 12);
  return digits.replace(/^8|^(?!7)/, '7').slice(0, 11);
}

/** What a phone field shows while somebody types: "+7 (900) 1". */
export function maskPhone(input: string | null | undefined): string {
  const digits = phoneDigits(input);
  const code = digits.startsWith(BELARUS) ? BELARUS : '7';
  if (!digits || digits.length <= code.length || BELARUS.startsWith(digits)) return digits && `+${digits}`;
  let shown = `+${code}`;
  let at = code.length;
  GROUPS[code].forEach((length, i) => {
    const group = digits.slice(at, at + length);
    if (group) shown += ([' (', ') '][i] ?? '-') + group;
    at += length;
  });
  return shown;
}

/** Where the caret belongs in a masked number: behind as many digits as stood before it in what was typed. */
export function phoneCaret(typed: string, caret: number, shown: string): number {
  if (caret >= typed.length) return shown.length;
  const digits = typed.slice(0, caret).replace(/\D/g, '').length;
  return new RegExp(`^(\\D*\\d){0,${digits}}`).exec(shown)![0].length;
}

/** "+79001234567", as the server takes it. null while the number is incomplete. */
export function fullPhone(input: string | null | undefined): string | null {
  const digits = phoneDigits(input);
  return digits.length === (digits.startsWith(BELARUS) ? 12 : 11) ? `+${digits}` : null;
}

/** A stored number, for reading. What is no whole number stays as it is. */
export function formatPhone(value: string | null | undefined): string {
  const digits = (value ?? '').replace(/\D/g, '');
  const full = fullPhone(digits.length === 10 ? `7${digits}` : digits);
  return full ? maskPhone(full) : (value ?? '');
}

/** Whether a text can be the beginning of a number: digits, and the signs that people write between them. */
export const isPhoneLike = (text: string | null | undefined): boolean =>
  /^[+\d(][\d\s()+-]*$/.test((text ?? '').trim());

/** In a field for a number or an Ostra ID, a letter makes the text an ID. */
export const hasIdLetter = (text: string): boolean => /[a-zA-Zа-яА-Я]/.test(text);

export const asOstraId = (text: string): string => text.toUpperCase().slice(0, 16);

export const maskPhoneOrId = (text: string): string =>
  hasIdLetter(text) ? asOstraId(text) : maskPhone(text);
