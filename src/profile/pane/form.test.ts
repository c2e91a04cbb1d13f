import { memberCode, shortOstraId } from '../ostraId';
import { completeness, emailError, fieldsToSend, formFromProfile, startNumber } from './form';

test('what is saved has the bike but no team, a number or null, an address or null', () => {
  const form = formFromProfile({ name: 'Артём', team: 'Таганай', bike: 'WR250F', preferredNumber: 0 });
  const texts = { name: 'Артём', city: '', bike: 'WR250F', birthDate: '', gender: '' };
  expect(fieldsToSend(form)).toStrictEqual({ ...texts, preferredNumber: null, email: null });
  expect(fieldsToSend({ preferredNumber: startNumber('0a0b74'), email: ' a@b.ru ' })).toStrictEqual({
    preferredNumber: 7,
    email: 'a@b.ru',
  });
});

test.each([
  ['', true],
  ['a@b.ru', true],
  ['a@b.r', false],
  ['a b@c.ru', false],
  ['a@@b.ru', false],
])('the address %p passes: %p', (text, passes) => {
  expect(emailError(text) === null).toBe(passes);
});

test('the card names what is missing, until nothing is', () => {
  const some = { name: 'Артём', city: ' ', gender: 'M', preferredNumber: 74 };
  expect(completeness(formFromProfile(some))).toEqual({
    share: 0.5,
    text: 'Заполнено 3 из 6 · не хватает: город, дату рождения, email',
  });
  expect(
    completeness(formFromProfile({ ...some, city: 'Уфа', birthDate: '1992-05-14', email: 'a@b.ru' })),
  ).toBeNull();
});

test.each([
  ['ckx91a7b3c5d', '1A7B3C5D', 'OV-7B3C5D'],
  ['a1b', 'A1B', 'OV-A1B'],
  [undefined, '', 'OV-······'],
])('the id %p reads %p in the profile and %p on the passport', (id, short, code) => {
  expect([shortOstraId(id), memberCode(id)]).toEqual([short, code]);
});
