import { editedPhone } from '@/core/text/phone';

// The phone field of the sign-in. Its text always begins with the country's code.

export type Country = 'RU' | 'BY';
/** Kazakhstan shares Russia's code: its numbers are known by their first digit. */
export type Region = Country | 'KZ';
export type Typed = { country: Country; phone: string };

export const CODE = { RU: '+7', BY: '+375' };
export const PLACEHOLDER = { RU: '+7 (900) 123-45-67', BY: '+375 (29) 123-45-67' };

/** "+" and digits for what the field holds now, after its `shown` text was changed. */
export function typePhone(country: Country, text: string, shown: string = CODE[country]): Typed {
  const digits = editedPhone(shown, text);
  if (digits.startsWith('375')) {
    return { country: 'BY', phone: `+375${digits.slice(3).replace(/^80/, '').slice(0, 9)}` };
  }
  // Typed key by key, the 8 of "8 900 …" or the 7 of "7 900 …" comes to stand behind the code: the eleventh digit shows
  // that it was one. "7 701 …" may as well be a Kazakh number with a digit too many.
  const national = digits.slice(1).replace(/^(8(?=[79]\d{9}$)|7(?=9\d{9}$))/, '');
  return { country: 'RU', phone: `+7${national.slice(0, 10)}` };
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
