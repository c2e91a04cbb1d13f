import { contactLinks } from './contacts';
import { ratingText, roleOf, serviceKind, servicePrice } from './vocabulary';

test.each([
  [{ telegram: '@@rider' }, ['https://t.me/@rider']],
  [{ vk: '@club' }, ['https://vk.com/@club']],
  [{ whatsapp: '+7 (900) 000-00-13' }, ['https://wa.me/79000000013']],
  [{ site: 'base.example', phone: '8 900 1', vk: '' }, ['tel:8 900 1', 'https://base.example']],
  [{ site: 'http://base.example', telegram: 'https://t.me/+x' }, ['https://t.me/+x', 'http://base.example']],
  [{ site: 'javascript:alert(1)' }, ['https://javascript:alert(1)']],
  [undefined, []],
])('the contacts %j lead to %j', (contacts, urls) => {
  expect(contactLinks(contacts).map(({ url }) => url)).toEqual(urls);
});

test.each([
  [{ rating: 4.35, reviews: 20 }, '4.4 · 20 отз.'],
  [{ rating: 4, reviews: 0, ratingExternal: true }, '4.0'],
  [{ rating: 4, reviews: 0 }, null],
  [{ rating: null, reviews: 3 }, null],
])('the rating %j reads %j', (fields, text) => {
  expect(ratingText({ id: 1, ...fields })).toBe(text);
});

test('a code that the app does not know is shown as it came', () => {
  const service = { id: 1, type: 'FERRY', maxGroup: 4, price: 1500 };
  expect(roleOf({ id: 1, role: 'PILOT' })).toEqual({ label: 'PILOT', icon: 'person' });
  expect([serviceKind(service), servicePrice(service)]).toEqual(['FERRY · до 4 чел.', '1\u00a0500 ₽']);
});
