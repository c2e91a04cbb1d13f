// The phone field of the sign-in. Its text always begins with the country's code, so the code's digits come back with
// every change.

export type Country = 'RU' | 'BY';
/** Kazakhstan shares Russia's code: its numbers are known by their first digit. */
export type Region = Country | 'KZ';
export type Typed = { country: Country; phone: string };

export const CODE = { RU: '+7', BY: '+375' };
export const PLACEHOLDER = { RU: '+7 (900) 123-45-67', BY: '+375 (29) 123-45-67' };

/** A whole number pasted behind the code in the field brings its own code: "+7+375291234567". */
function typedDigits(text: string): string {
  const last = text.slice(text.lastIndexOf('+')).replace(/\D/g, '');
  return last.length >= 11 ? last : text.replace(/\D/g, '');
}

/** "+" and digits for what the field holds now. */
export function typePhone(country: Country, text: string): Typed {
  const digits = typedDigits(text);
  if (country === 'RU' && /^375\d{9}/.test(digits))
    return { country: 'BY', phone: `+${digits.slice(0, 12)}` };
  if (country === 'BY') {
    // "+37" is the code with its last digit deleted, not the beginning of a number.
    const onlyCode = text.startsWith('+') && '375'.startsWith(digits);
    const national = onlyCode ? '' : digits.replace(/^375/, '').replace(/^80/, '');
    return { country, phone: `+375${national.slice(0, 9)}` };
  }
  // Typed key by key, the 8 of "8 900 …" comes to stand behind the code: the twelfth digit shows that it was one.
  const full = digits.startsWith('7')
    ? digits.replace(/^78(?=[79]\d{9}$)/, '7')
    : `7${digits.replace(/^8/, '')}`;
  return { country, phone: `+${full.slice(0, 11)}` };
}

/** null until a Russian number can be told from a Kazakh one. */
export function phoneRegion({ country, phone }: Typed): Region | null {
  if (country === 'BY') return 'BY';
  return phone.length > 2 ? (phone[2] === '7' ? 'KZ' : 'RU') : null;
}

/** Only within Russia the call is promised to be free. */
export const isForeign = (typed: Typed): boolean => ['KZ', 'BY'].includes(phoneRegion(typed) ?? '');

/** "+7 800 123-45-67": how a Russian number is read abroad. */
export function formatIntl(phone: string): string {
  const digits = phone.replace(/\D/g, '');
  const groups = /^7(\d{3})(\d{3})(\d\d)(\d\d)$/.exec(digits);
  return groups ? `+7 ${groups[1]} ${groups[2]}-${groups[3]}-${groups[4]}` : phone;
}
