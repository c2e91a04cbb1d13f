/*
 * Checks the pure functions behind the list without drawing anything: which entries a filter and a
 * search leave, which chips are offered, and what the second line of a row says.
 */
import { type ChatSummary } from '../records';
import { previewOf } from './preview';
import { entriesOf, filtersOf } from './shownChats';

/**
 * A direct chat unless the fields say otherwise, since they are spread last.
 */
const chat = (id: string, fields: Partial<ChatSummary> = {}): ChatSummary => ({ id, kind: 'dm', ...fields });

/**
 * One chat for each case. "old" is both unread and archived, to show that the archive keeps it out
 * of "unread".
 */
const CHATS = [
  chat('club', { kind: 'team', event: { id: 1, title: 'Хребет' }, unread: 3 }),
  chat('stranger', { request: 'incoming', unread: 1, last: { text: 'Новичок проедет?' } }),
  chat('friend', { peer: { id: 2, name: 'Пётр' } }),
  chat('old', { kind: 'event', archived: true, unread: 2 }),
];
const REQUESTS = 'Запросы — вам пишут не из друзей';

// The request comes first although the club precedes it in the data. The last three rows cover the
// search: spaces around it and capitals don't matter, "хреб" finds the club by its event's title,
// and "петр" finds a name spelled with "ё".
test.each([
  ['all', '', [REQUESTS, 'stranger', 'Переписки', 'club', 'friend']],
  ['unread', '', [REQUESTS, 'stranger', 'Переписки', 'club']],
  ['team', '', ['club']],
  ['event', '', []],
  ['archive', '', ['old']],
  ['all', ' НОВИЧ ', [REQUESTS, 'stranger']],
  ['all', 'хреб', ['club']],
  ['dm', 'петр', ['friend']],
] as const)('the filter "%s" with the search "%s" shows %j', (filter, search, shown) => {
  const entries = entriesOf(CHATS, filter, search);
  expect(entries.map((entry) => (typeof entry === 'string' ? entry : entry.id))).toEqual(shown);
});

test('clubs and the archive have a chip only while they hold a chat', () => {
  const labels = (chats: ChatSummary[]) => filtersOf(chats).map(({ label }) => label);
  expect(labels(CHATS)).toEqual(['Все', 'Личные', 'События', 'Клубы', 'Непрочитанные', 'Архив · 1']);
  expect(labels([chat('friend')])).toEqual(['Все', 'Личные', 'События', 'Непрочитанные']);
});

// The fourth case has an author but is the rider's own, so no name is put before it; the fifth
// keeps only the first line after the prefix.
test.each([
  [{}, { text: 'Сообщений пока нет', isNote: true }],
  [{ request: 'outgoing' }, { text: 'Запрос не отправлен — напишите первое сообщение', isNote: true }],
  [{ last: { deleted: true, by: 'Ия' } }, { text: 'Сообщение удалено', isNote: true }],
  [{ last: { text: 'Еду\nк семи', by: 'Ия', mine: true } }, { text: 'Еду к семи' }],
  [{ last: { text: '📊 Куда?\n• В лес', by: 'Ия' } }, { text: 'Ия: Куда?', icon: 'stats-chart' }],
  [{ last: { text: '🏁 Круг' } }, { text: 'Круг', icon: 'flag' }],
] as const)('the row of %j reads %j', (fields, preview) => {
  expect(previewOf(chat('1', fields))).toEqual(preview);
});
