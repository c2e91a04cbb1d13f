import { type MyEventsEntry } from '@/events/records/event';
import { type FriendSummary } from '@/people/records';
import { CONTACT_HASH_PREFIX } from '@/settings';

import { personSub } from './candidates';
import { friendChips, matchFriend, sortFriends } from './friends';
import { lastRidden, ridesAhead } from './ownEvents';
import { findsOf, hashBook } from './phoneBook';
import { type RiderCandidate } from './records';

const friend = (name: string, more: Partial<FriendSummary> = {}) => ({
  id: name,
  friendship_id: 1,
  name,
  ...more,
});

test('friends on the track come first, then by rides together, by the last of them, by name', () => {
  const order = [
    friend('Яна', { live: true }),
    friend('Юра', { ridesTogether: 3 }),
    friend('Эдик', { ridesTogether: 1, lastTogetherAt: '2026-06-01T10:00:00Z' }),
    friend('Шура', { ridesTogether: 1 }),
    friend('ёжик'),
    friend('Женя'),
  ];
  expect(sortFriends(order.toReversed())).toEqual(order);
});

test.each([
  ['ktm  ПЕТР', true],
  ['os10 миасс', true],
  ['пётр honda', false],
])('"%s" finds the friend: %s', (query, found) => {
  const petr = friend('Пётр', { bike: 'KTM 250', city: 'Миасс', ostraId: 'OS10137' });
  expect(matchFriend(petr, query)).toBe(found);
});

test('a chip is there only while it keeps somebody', () => {
  const friends = [friend('А', { live: true, team: 'Таганай' }), friend('Б', { regionGroup: 'Урал' })];
  const labels = (region: string | null) =>
    friendChips(friends, ['Сатка', 'Таганай'], region).map(({ label }) => label);
  expect(labels('Урал')).toEqual(['Все 2', 'На треке 1', 'Таганай', 'Урал']);
  expect(labels(null)).toEqual(['Все 2', 'На треке 1', 'Таганай']);
});

test.each<[Partial<RiderCandidate>, string]>([
  [{ name: null, bookName: 'Глеб' }, 'в вашей книге · в приложении без имени'],
  [{ bookName: 'Глебыч', mutualCount: 2, sharedClub: 'Таганай' }, 'в книге: Глебыч · 2 общих друга'],
  [{ sharedClub: 'Таганай' }, 'Таганай · Миасс'],
  [{ bookName: 'Глеб', mutualCount: 0 }, 'KTM · Миасс'],
])('a stranger %j is described as "%s"', (more, text) => {
  expect(personSub({ id: 1, name: 'Глеб', bike: 'KTM', city: 'Миасс', ...more })).toBe(text);
});

describe('the phone book', () => {
  const digest = async (text: string) => text.replace(CONTACT_HASH_PREFIX, 'h');

  test('gives one digest for each number, however it is written and however far apart', async () => {
    const entries = await hashBook(
      [
        { name: '', numbers: ['8 999 123-45-67', '112', ''] },
        { name: 'Минск', numbers: ['80 29 123 45 67', '+375291234567'] },
        ...Array.from({ length: 250 }, () => ({ name: 'Без номера', numbers: [] })),
        { name: 'Глеб', numbers: ['+7 999 123 45 67'] },
        { name: 'Глеб, работа', numbers: ['999 123 45 67', '812 123 45 67'] },
      ],
      digest,
    );
    expect(entries.map(({ hash, name }) => [hash, name])).toEqual([
      ['h+79991234567', 'Глеб'],
      ['h+375291234567', 'Минск'],
      ['h+78121234567', 'Глеб, работа'],
    ]);
  });

  test('finds neither friends nor the blocked, and names the others', () => {
    const contacts: RiderCandidate[] = [
      { id: 1, status: 'friend', hash: 'aa' },
      { id: 2, status: 'blocked', hash: 'aa' },
      { id: 3, status: 'outgoing', hash: 'AA' },
      { id: 4, status: 'none', hash: 'bb' },
    ];
    expect(
      findsOf({ contacts }, [
        { hash: 'aa', name: 'Глеб' },
        { hash: 'bb', name: '' },
      ]),
    ).toMatchObject([
      { id: 3, bookName: 'Глеб' },
      { id: 4, bookName: null },
    ]);
  });
});

describe('the rider’s own events', () => {
  const NOON = new Date(2026, 5, 13, 12).getTime();
  const day = (days: number) => new Date(2026, 5, 13 + days, 9).toISOString();
  const ride = (more: Partial<MyEventsEntry>): MyEventsEntry => ({
    id: '1',
    type: 'FRIENDLY',
    status: 'PUBLISHED',
    startDate: day(0),
    inviteStatus: 'GOING',
    ...more,
  });

  test.each<[string, Partial<MyEventsEntry>, boolean, boolean]>([
    ['of this morning', {}, true, true],
    ['of yesterday', { startDate: day(-1) }, false, true],
    ['that goes on', { startDate: day(-1), endDate: day(1) }, true, false],
    ['of eight days ago', { startDate: day(-8) }, false, false],
    ['cancelled', { status: 'CANCELLED' }, false, false],
    ['finished', { status: 'FINISHED' }, false, true],
    ['unanswered', { inviteStatus: 'PENDING' }, false, false],
    ['with a "maybe"', { inviteStatus: 'MAYBE' }, true, false],
    ['a race', { type: 'RACE', inviteStatus: null, myRole: 'participant' }, false, true],
  ])('one %s: to invite to, and to ask its riders', (_, more, isAhead, isRidden) => {
    const events = [ride(more)];
    expect([ridesAhead(events, NOON).length > 0, Boolean(lastRidden(events, NOON))]).toEqual([
      isAhead,
      isRidden,
    ]);
  });

  test('five are offered, and the latest is the one ridden', () => {
    const events = [-3, -1, -2, 1, 2, 3, 4, 5, 6].map((id) => ride({ id: String(id), startDate: day(id) }));
    expect(ridesAhead(events, NOON).map(({ id }) => Number(id))).toEqual([1, 2, 3, 4, 5]);
    expect(lastRidden(events, NOON)?.id).toBe('-1');
  });
});
