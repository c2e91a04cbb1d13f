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
