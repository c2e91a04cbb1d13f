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

/** "+79001234567", as the server takes it. null while the number is incomplete. */
export function fullPhone(input: string | null | undefined): string | null {
  const digits = phoneDigits(input);
  return digits.length === (digits.startsWith(BELARUS) ? 12 : 11) ? `+${digits}` : null;
}

const digitsOf = (text: string): string => text.replace(/\D/g, '');

/** A number that lacks nothing, with its code. Ten digits without a plus lack only that, also when they begin with 7. */
function wholeNumber(text: string): string | null {
  const digits = digitsOf(text);
  const given = text.trim().startsWith('+') ? /^(7\d{10}|375\d{9})$/ : /^([78]\d{10}|375\d{9})$/;
  if (digits.length === 10 && !text.includes('+')) return `7${digits}`;
  return given.test(digits) ? phoneDigits(digits) : null;
}

/** Where two texts differ: `came` stands in `to` where `from`…`till` stood before. */
function change(before: string, after: string) {
  let from = 0;
  while (from < before.length && before[from] === after[from]) from++;
  let [till, end] = [before.length, after.length];
  while (till > from && end > from && before[till - 1] === after[end - 1]) [till, end] = [till - 1, end - 1];
  return { from, till, came: after.slice(from, end) };
}

const AT_ONCE = 10;
/** Pasted over another number, a few digits may be those that stood there before. */
const BY_CHANCE = 3;

/** The digits of a whole number that came at once, by a paste or the keyboard's suggestion. It is read alone. */
export function pastedPhone(shown: string, edited: string): string | null {
  const { came } = change(shown, edited);
  const count = digitsOf(came).length;
  const whole = count >= AT_ONCE - BY_CHANCE && edited.trim().lastIndexOf('+') < 1 && wholeNumber(edited);
  if (whole) return whole;
  return count >= AT_ONCE ? (wholeNumber(came) ?? phoneDigits(came)) : null;
}

/**
 * The digits of a number, its code first, after its shown text was changed into `edited`. The code is no part of what is
 * typed: whoever taps in front of it goes on behind the number.
 */
export function editedPhone(shown: string, edited: string): string {
  const pasted = pastedPhone(shown, edited);
  if (pasted) return pasted;
  const code = shown.startsWith(`+${BELARUS}`) ? BELARUS : '7';
  const national = digitsOf(shown).slice(code.length);
  const { from, till, came } = change(shown, edited);
  const digitsBefore = (at: number) => Math.max(0, digitsOf(shown.slice(0, at)).length - code.length);
  const at = from === till && from < phoneHead(shown) ? national.length : digitsBefore(from);
  const added = digitsOf(came.replace(/\+(375|7)/, ''));
  return code + national.slice(0, at) + added + national.slice(Math.max(at, digitsBefore(till)));
}

/** Where the first digit behind the code stands, or would stand. */
export const phoneHead = (shown: string): number => /^\+(7|375)\D*/.exec(shown)?.[0].length ?? 0;

/** Where the caret belongs in a masked number: behind as many digits as stood before it in what was typed. */
export function phoneCaret(typed: string, caret: number, shown: string): number {
  if (caret >= typed.length || caret < phoneHead(typed) || !phoneHead(typed)) return shown.length;
  const digits = digitsOf(typed.slice(0, caret)).length;
  return new RegExp(`^(\\D*\\d){0,${digits}}`).exec(shown)![0].length;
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

/**
 * A typed Ostra ID. A passport shows the end of one behind "OV-", which is no part of it: riders copy it along, with
 * another dash, with none, or in Russian letters.
 */
export const typedOstraId = (text: string): string =>
  text.trim().replace(/^(ov|ов)([^a-zа-яё\d]+(?=[a-z\d]+$)|(?=[a-z]*\d)(?=[a-z\d]{6}$))/i, '');

export const asOstraId = (text: string): string => text.toUpperCase().slice(0, 16);

export const maskPhoneOrId = (text: string): string =>
  hasIdLetter(text) ? asOstraId(text) : maskPhone(text);
