/*
 * Checks how edits of the phone field turn into "+" and digits, both key by key through the mask
 * and as one changed text, and how region and foreign spelling are read from the result.
 */
import { maskPhone } from '@/core/text/phone';

import { CODE, formatIntl, phoneRegion, typePhone } from './phoneEntry';

const fresh = (country: 'RU' | 'BY') => ({ country, phone: CODE[country] });

/** Each key adds to what the field shows. */
const typed = (country: 'RU' | 'BY', keys: string) =>
  [...keys].reduce(({ country: now, phone }, key) => {
    // The masked text is both the base of the edit and the `shown` argument, because `typePhone`
    // works out the change from the two.
    const shown = maskPhone(phone);
    return typePhone(now, shown + key, shown);
  }, fresh(country)).phone;

// With the keys 89001234567 the 8 stays until the eleventh digit proves it a prefix, leaving
// 9001234567. With 70123456789 no prefix is recognised, so the eleventh digit is cut off.
test.each([
  ['RU', '9001234567', '+79001234567'],
  ['RU', '89001234567', '+79001234567'],
  ['RU', '87012345678', '+77012345678'],
  ['RU', '+79001234567', '+79001234567'],
  ['RU', '70123456789', '+77012345678'],
  ['RU', '90012345678', '+79001234567'],
  ['BY', '291234567', '+375291234567'],
  ['BY', '80291234567', '+375291234567'],
] as const)('in %s, the keys %s give %s', (country, keys, phone) => {
  expect(typed(country, keys)).toBe(phone);
});

test.each([
  ['RU', '8 900 123-45-67', '+79001234567'],
  ['RU', '+375 (29) 123-45-67', '+375291234567'],
  ['RU', '+7+375 (29) 123-45-67', '+375291234567'], // pasted behind the code in the field
  ['RU', '+7+7 900 123-45-67', '+79001234567'],
  ['BY', '80291234567', '+375291234567'],
  ['BY', '+37', '+375'], // a digit of the code deleted
  ['RU', '+', '+7'],
] as const)('in %s, the field with "%s" holds %s', (country, text, phone) => {
  expect(typePhone(country, text).phone).toBe(phone);
});

test.each([
  ['RU', '+7', null],
  ['RU', '+77', 'KZ'],
  ['RU', '+79', 'RU'],
  ['BY', '+375', 'BY'],
] as const)('in %s, %s is a number of %s', (country, phone, region) => {
  expect(phoneRegion({ country, phone })).toBe(region);
});

test('the number to call is written for abroad', () => {
  expect(['+78005550102', '112'].map(formatIntl)).toEqual(['+7 800 555-01-02', '112']);
});
