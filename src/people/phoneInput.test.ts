/*
 * Tests the phone field by typing into it key by key and comparing the text it ends up showing;
 * what `phoneOrId` makes of a finished text is checked apart. The `field` helper keeps the shown
 * text in state, as a screen would, so each key edits text that is already masked.
 */
import { act, renderHook } from '@testing-library/react-native';
import { useState } from 'react';

import { phoneOrId, type PhoneInputKind, usePhoneInput } from './phoneInput';

function field(kind: PhoneInputKind) {
  const { result } = renderHook(() => {
    const [text, setText] = useState('');
    // `setText` goes past the hook, as a screen does when it clears the field itself.
    return { ...usePhoneInput(text, setText, kind), setText };
  });
  // `result.current` is read anew on each call, since every edit renders again and an older
  // `value` would be stale.
  const edit = (change: (shown: string) => string) =>
    act(() => result.current.onChangeText(change(result.current.value)));
  return {
    result,
    edit,
    /** "<" is the backspace key. */
    type(keys: string) {
      for (const key of keys) edit((shown) => (key === '<' ? shown.slice(0, -1) : shown + key));
      return result.current.value;
    },
  };
}

// In "89001<" the backspace takes only the space after the bracket from "+7 (900) 1" if read as
// text; the digit 1 must go too, as a space of the mask is not something typed. In
// "8900123456799<" the two surplus digits go together with the 7, the last one shown.
test.each<[PhoneInputKind, string, string]>([
  ['phone', '89001234567', '+7 (900) 123-45-67'],
  ['phone', '8 029 1234567', '+375 (29) 123-45-67'],
  ['phone', '+375291234567', '+375 (29) 123-45-67'],
  ['phone', 'тел. 900a12', '+7 (900) 12'],
  ['phone', '89001<', '+7 (900'],
  ['phone', '8900123456799<', '+7 (900) 123-45-6'],
  ['phone', '80<9', '+7 (9'],
  ['phone', '9<', ''],
  ['phone', '+7<<', ''],
  ['search', '250 EXC', '250 EXC'],
  ['search', '250 E<<', '+7 (25'],
  ['search', 'Пётр 2', 'Пётр 2'],
  ['phoneOrId', '12ab', '12AB'],
  ['phoneOrId', 'os12345678901234567<', 'OS1234567890123'],
  ['phoneOrId', '9001234567', '+7 (900) 123-45-67'],
])('in a %s field the keys "%s" show "%s"', (kind, keys, shown) => {
  expect(field(kind).type(keys)).toBe(shown);
});

test('a number is mended in its middle, pasted over, and cleared by the screen', () => {
  const { type, edit, result } = field('phoneOrId');
  type('8900123');
  // A change in the middle: the new text neither continues the shown one nor is its beginning, so
  // it is not handled as typing or backspace at the end.
  edit((shown) => shown.replace('900', '912'));
  expect(type('4')).toBe('+7 (912) 123-4');
  edit(() => '8 029 123-45-67');
  expect(result.current.value).toBe('+375 (29) 123-45-67');
  // The empty value no longer matches what the remembered text would show, so the hook drops that
  // text. Otherwise the 9 would count as an edit of the old number.
  act(() => result.current.setText(''));
  expect(type('9')).toBe('+7 (9');
});

test.each([
  [' RIDER77 ', { ostraId: 'RIDER77' }],
  ['+7 (900) 123-45-67', { phone: '+79001234567' }],
  ['+7 (900) 1', { phone: '+79001' }],
])('"%s" names %j', (text, target) => {
  expect(phoneOrId(text)).toEqual(target);
});
