import { contentKindOf, contentMeta, expiryText, userMeta, userName } from './wording';

const story = { kind: 'story', targetId: 1 };

test('a card says something sensible of whatever is missing or unknown', () => {
  expect(contentKindOf('constructor')).toMatchObject({ badge: 'Объект', what: 'историю' });
  expect([contentMeta(story), contentMeta({ ...story, context: 'Кубок', createdAt: 'когда-то' })]).toEqual([
    '—',
    '«Кубок»',
  ]);
  expect([userName({ userId: 1, deleted: true }), userName({ userId: 1 })]).toEqual([
    '(аккаунт удалён)',
    'Райдер без имени',
  ]);
  expect(userMeta({ userId: 1, city: 'Миасс', ostraId: '42' })).toBe('Миасс · ID 42');
});

test('a story tells whether it is still in the feed', () => {
  const expiresAt = new Date(2026, 5, 5, 9, 30).toISOString();
  const textAt = (hour: number) => expiryText({ ...story, expiresAt }, new Date(2026, 5, 5, hour).getTime());
  expect([textAt(9), textAt(10)]).toEqual([
    'В ленте до 5 июн., 09:30',
    'Из ленты уже ушла, хранится до решения',
  ]);
});
