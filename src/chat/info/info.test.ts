/*
 * Checks the texts of the chat's info screen by tables, and the paging of attachments by one
 * sequence of calls against a mocked `api.get`. The tables share a small cast of people, and their
 * expected lines are the exact Russian texts, so a change of wording in `details` or `members` has
 * to be made here as well.
 */
import { api } from '@/core/api/client';

import { type ChatDetails, type ChatMember } from '../infoRecords';
import { attachmentPages } from './attachmentPages';
import { groupLine, iconState } from './details';
import { memberLine, memberRows } from './members';

/**
 * The name serves as the id too, so names within one list must differ or the row keys would clash.
 */
const member = (name: string, role: string, fields?: Partial<ChatMember>) => ({
  id: name,
  name,
  role,
  ...fields,
});
const OWNER = member('Вера', 'owner');
const PEOPLE = [
  member('Иван', 'member'),
  OWNER,
  member('Лев', 'guest'),
  member('Яна', 'guest', { banned: true }),
];
/**
 * Яна is a guest as well, but a banned one, so the guests count 1 and she stands under her own
 * heading.
 */
const GUESTS = ['Гости · 1', 'Позваны в чат, на событие не записаны.', 'Лев'];

// The search " ИВ " covers both trimming and letter case. The last table row has no plain members:
// without a search their heading stays, with 0 and a remark.
test.each([
  [PEOPLE, '', ['Команда события · 1', 'Вера', 'Участники · 1', 'Иван', ...GUESTS, 'Отстранены · 1', 'Яна']],
  [PEOPLE, ' ИВ ', ['Участники · 1', 'Иван']],
  [PEOPLE, 'лев', GUESTS],
  [PEOPLE, 'ю', ['Никого не нашлось. Поиск идёт по имени.']],
  [[OWNER], '', ['Команда события · 1', 'Вера', 'Участники · 0', 'Пока никто не записался.']],
])('the people of a chat stand in their groups (%#)', (people, search, lines) => {
  const rows = memberRows(people, search, false);
  expect(rows.map((row) => (row.kind === 'member' ? row.member.name : row.text))).toEqual(lines);
});

// The first case sets `me` too, which shows that a ban outranks presence. The second has no
// `seen`: the viewer counts as online without it.
test.each([
  [{ banned: true, me: true }, 'отстранён(а): читает, но не пишет'],
  [{ me: true }, 'в сети · ещё не открывал(а) чат'],
  [{ joined: true }, 'в чате'],
  [{ joined: true, seen: { online: true } }, 'в сети'],
  [{}, 'ещё не открывал(а) чат'],
])('a member with %j reads "%s"', (fields, line) => {
  expect(memberLine(member('Иван', 'member', fields))).toBe(line);
});

// The counts pick the Russian plural forms: 21 takes "человек", 104 takes "человека", and 12 takes
// "человек" although it ends in 2.
test.each([
  [{}, 21, 'Чат события · 21 человек', 'нет'],
  [{ mode: 'ANNOUNCE', iconUrl: 'a' }, 104, 'Объявления организатора · 104 человека', 'поставлен'],
  [
    { readOnly: true, iconUrl: 'a', customIcon: false },
    12,
    'Событие завершено — чат только для чтения · 12 человек',
    'логотип клуба',
  ],
] as const)('an event chat with %j and %i people reads "%s", its icon "%s"', (event, count, line, icon) => {
  const chat: ChatDetails['chat'] = { kind: 'event', event: { id: 1, ...event } };
  expect([groupLine({ chat, members: Array(count).fill(OWNER) }), iconState(chat)]).toEqual([line, icon]);
});

test('a failed further page keeps what is shown, and can be asked for again, once at a time', async () => {
  // The replies are used up in order: a first page, a failure, then the last page, which has no
  // `nextBefore`.
  const get = jest
    .spyOn(api, 'get')
    .mockResolvedValueOnce({ items: [{ url: 'a' }], nextBefore: 7 })
    .mockRejectedValueOnce(new Error('no network'))
    .mockResolvedValueOnce({ items: [{ url: 'b' }] });
  const { byType, load } = attachmentPages(5);
  await load('link');
  await load('link', true);
  expect(byType.get().link).toEqual({ items: [{ url: 'a' }], nextBefore: 7, loading: false, failed: true });
  // Two calls at once must make one request. The call after them finds `nextBefore` null and must
  // make none.
  await Promise.all([load('link', true), load('link', true)]);
  await load('link', true);
  expect(byType.get().link).toMatchObject({
    items: [{ url: 'a' }, { url: 'b' }],
    nextBefore: null,
    failed: false,
  });
  // Five loads, three requests. The failed page is asked for again with the same `before=7`, so
  // the failure did not move the cursor.
  expect(get.mock.calls.map(([path]) => path.split('?')[1])).toEqual([
    'type=link',
    'type=link&before=7',
    'type=link&before=7',
  ]);
});
