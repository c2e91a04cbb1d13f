/*
 * Runs tables of typed, pasted and corrected phone texts against what each must become. The edit
 * cases pass through editedPhone and then maskPhone, and the last test feeds each shown text and
 * its caret back in for the next key.
 */
import {
  editedPhone,
  formatPhone,
  fullPhone,
  isPhoneLike,
  maskPhone,
  maskPhoneOrId,
  phoneCaret,
  typedOstraId,
} from './phone';

// "37" can still grow into 375 and stays; "38" cannot, so it gets a 7 in front. In "8 029" the
// leading 80 gives way to 375.
test.each([
  ['', ''],
  ['8', '+7'],
  ['37', '+37'],
  ['38', '+7 (38'],
  ['3752', '+375 (2'],
  ['7900', '+7 (900'],
  ['79001', '+7 (900) 1'],
  ['8 (900) 123-45-67', '+7 (900) 123-45-67'],
  ['900 123-45-67', '+7 (900) 123-45-67'],
  ['+7 900 123 45 67 00', '+7 (900) 123-45-67'],
  ['8 029 123-45-67', '+375 (29) 123-45-67'],
  ['8800', '+7 (800'],
])('a phone field with "%s" shows "%s"', (typed, shown) => {
  expect(maskPhone(typed)).toBe(shown);
});

// Ten digits are too few to send, but for reading they get a 7 in front: 7900123456 is read as
// 77900123456.
test.each([
  ['8 (900) 123-45-67', '+79001234567', '+7 (900) 123-45-67'],
  ['+375 29 123-45-67', '+375291234567', '+375 (29) 123-45-67'],
  ['7900123456', null, '+7 (790) 012-34-56'],
  ['+375 29 123-45-6', null, '+375 29 123-45-6'],
  ['12345', null, '12345'],
  [null, null, ''],
])('%j is sent as %j, and read as "%s"', (text, sent, read) => {
  expect([fullPhone(text), formatPhone(text)]).toEqual([sent, read]);
});

// ё lies outside the range а-я, so it does not make the text an ID.
test.each([
  ['ab12cd', 'AB12CD', false],
  ['ё12', '+7 (12', false],
  ['os-1234567890 12345', 'OS-1234567890 12', false],
  [' (900) 1', '+7 (900) 1', true],
  ['+', '', true],
  ['', '', false],
])('as a number or an ID, "%s" is "%s"', (text, masked, phoneLike) => {
  expect([maskPhoneOrId(text), isPhoneLike(text)]).toEqual([masked, phoneLike]);
});

// With no separator, the prefix goes only before exactly six Latin letters or digits, at least one
// a digit.
test.each([
  ['OV-S10411', 'S10411'],
  [' ov–s10411', 's10411'],
  ['ОВ 123456', '123456'],
  ['OVS10411', 'S10411'],
  ['OS10411', 'OS10411'],
  ['Овчинников', 'Овчинников'],
  ['Ов Петров', 'Ов Петров'],
])('of the code "%s" a search takes "%s"', (text, id) => {
  expect(typedOstraId(text)).toBe(id);
});

// A key typed inside the code goes behind the number, while one typed after the bracket stays in
// its place. A deleted digit of the code comes back.
test.each([
  ['+7', '9+7', '+7 (9'],
  ['+7 (900) 1', '+77 (900) 1', '+7 (900) 17'],
  ['+7 (900) 1', '+7 (1900) 1', '+7 (190) 01'],
  ['+7 (900) 123', '+ (900) 123', '+7 (900) 123'],
  ['+375 (29) 123', '+37 (29) 123', '+375 (29) 123'],
  ['+7', '+779001234567', '+7 (900) 123-45-67'],
  ['+7', '+77012345678', '+7 (701) 234-56-78'],
  ['+7 (900) 123-45-67', '7012345678', '+7 (701) 234-56-78'],
  ['+7 (900) 123-45-67', '+7 (900) 123-45-6789017654321', '+7 (901) 765-43-21'],
  ['+7 (900) 123-45-67', '375291234567', '+375 (29) 123-45-67'],
  ['+375 (29) 1', '89001234567+375 (29) 1', '+7 (900) 123-45-67'],
])('"%s", changed into "%s", is the number "%s"', (shown, edited, number) => {
  expect(maskPhone(editedPhone(shown, edited))).toBe(number);
});

test('a number that is typed in front of the code stands in its order', () => {
  let [shown, caret] = ['+7', 0];
  for (const key of '9001234567') {
    const typed = shown.slice(0, caret) + key + shown.slice(caret);
    const next = maskPhone(editedPhone(shown, typed));
    // The first key makes "9+7", where phoneHead finds no code, so the caret goes to the end and
    // later keys are appended.
    [shown, caret] = [next, phoneCaret(typed, caret + 1, next)];
  }
  expect(shown).toBe('+7 (900) 123-45-67');
});
