import { type CommunitySummary } from '@/people/records';

import { debtLine, paidInLine, settlement, storageYears } from './account/account';
import { rentalBalance } from './account/balance';
import { chipsFor, clubMeta, clubReason, linesOf } from './catalogue/catalogue';
import { statusAfter, upcomingRides } from './club/rides';
import { chatLine } from './club/texts';
import { rideFmt, shortDate, whenShort } from './dates';
import { quickTeam, toDiscover } from './hub/hub';
import { journalLines } from './manage/audit';
import { mayHandle, tabsOf } from './manage/rights';
import { itemBody, itemMeta, liveOrder, NO_ITEM, orderMeta, sizesOf } from './merch/merch';
import { type TeamRecord } from './records';

const team = (id: number, fields: Partial<CommunitySummary> = {}): CommunitySummary => ({
  id,
  name: `К${id}`,
  ...fields,
});
const spaced = (text: string | null) => text?.replace(/\s/g, ' ');
const NOW = new Date(2026, 5, 1, 12);

test.each([
  ['2026-06-05 09:05', 'пт, 5 июн., 09:05', 'пт, 5 июн, 09:05', '5 июн'],
  ['2025-05-09T18:30', 'пт, 9 мая, 18:30', 'пт, 9 мая, 18:30', '9 мая 2025'],
  ['в субботу', 'в субботу', '', ''],
  [null, '', '', ''],
])('the moment %s is worded for the card, the chat and the catalogue', (moment, ...texts) => {
  expect([rideFmt(moment), whenShort(moment), shortDate(moment, NOW)]).toEqual(texts);
});

describe('the hub', () => {
  const riding = (id: number, date: string) => team(id, { nextRide: { date } });
  test.each([
    [
      'rides first',
      [team(1, { isPrimary: true }), riding(2, '2026-06-09 10:00'), riding(3, '2026-06-05 10:00')],
      3,
    ],
    [
      'stands first among equals',
      [riding(1, 'скоро'), riding(2, '2026-06-05 10:00'), riding(3, '2026-06-05 10:00')],
      2,
    ],
    ['is the main one', [team(1), team(2, { isPrimary: true })], 2],
    ['is listed first', [team(1), team(2)], 1],
  ])('gives the quick card to the community that %s', (_, teams, id) => {
    expect(quickTeam(teams)?.id).toBe(id);
  });

  test('offers eight communities that are not the rider’s own', () => {
    const all = Array.from({ length: 12 }, (_, i) => team(i + 1));
    expect(toDiscover(all, [{ id: '2', name: '' }]).map(({ id }) => id)).toEqual([1, 3, 4, 5, 6, 7, 8, 9]);
  });
});

describe('the catalogue', () => {
  const near = team(1, { label: 'клуб', regionGroup: 'Урал', region: 'Пермский край', memberCount: 21 });
  const far = team(2, { label: 'Клуб', visibility: 'open' });

  test.each([
    [
      [near, far],
      'Урал',
      ['Урал', 'Все', 'Клубы', 'Команды', 'Открытые'],
      ['Урал · 1', near, 'Другие регионы · 1', far],
    ],
    [[near], 'Сибирь', ['Все', 'Клубы'], ['Другие регионы · 1', near]],
    [[far], null, ['Все', 'Команды', 'Открытые'], ['Все сообщества · 1', far]],
    [[], 'Урал', ['Все'], []],
  ])('offers only the filters and sections that hold something (%#)', (teams, group, chips, lines) => {
    expect(chipsFor(teams, group).map(({ label }) => label)).toEqual(chips);
    expect(linesOf(teams, group)).toEqual(lines);
  });

  test.each([
    [{ friends: { count: 3 }, nextRide: {}, activity30: 5 }, '3 друга в составе'],
    [
      { friends: { count: 0 }, nextRide: { startDate: '2026-06-05T10:00' }, activity30: 5 },
      'выезд 5 июн · клубный',
    ],
    [{ activity30: 5 }, '5 событий за месяц'],
    [{}, undefined],
  ])('gives the best reason to join %j', (fields, text) => {
    expect(clubReason(team(1, fields), NOW)?.text).toBe(text);
  });

  test('names the region of a club without a town', () => {
    expect(clubMeta(near)).toBe('Эндуро клуб · Пермский край · 21\u00a0участник');
  });
});

describe('the page', () => {
  test('shows the three next rides, one that began five hours ago among them', () => {
    const rides = [72, -7, 24, -5, 48].map((id) => ({
      id,
      startDate: new Date(+NOW + id * 3_600_000).toISOString(),
    }));
    expect(upcomingRides([...rides, { id: 0 }], +NOW).map(({ id }) => id)).toEqual([-5, 24, 48]);
  });

  test.each([
    [undefined, 'GOING', 'GOING'],
    ['GOING', 'GOING', 'PENDING'],
    ['GOING', 'DECLINED', 'DECLINED'],
    ['DECLINED', 'DECLINED', 'PENDING'],
  ] as const)('after the answer %s a tap on %s sends %s', (myRsvp, tapped, status) => {
    expect(statusAfter({ id: 1, myRsvp }, tapped)).toBe(status);
  });

  const last = { by: 'Денис', text: 'Едем' };
  test.each([
    [{ poll: { question: 'Куда?' }, last }, 'Голосование: Куда?'],
    [{ poll: { voted: true }, last }, 'Денис: Едем'],
    [{ last: { ...last, mine: true } }, 'Вы: Едем'],
    [{ ride: { title: 'Петля', startsAt: '2026-06-05T10:00' } }, 'Петля · пт, 5 июн, 10:00'],
    [{}, 'Напишите первым'],
  ])('words the chat %j', (preview, line) => {
    const { by = '', text } = chatLine(preview);
    expect(by + text).toBe(line);
  });
});

describe('the management', () => {
  const perms = { editTeam: true, setRole: true, merch: true, viewAudit: true };
  test.each<[TeamRecord, string, string]>([
    [{ myRole: 'OWNER', perms }, 'profile people merch money', 'ADMIN MEMBER'],
    [{ myRole: 'ADMIN', perms, features: { merch: false } }, 'profile people money', 'MEMBER'],
    [{ myRole: 'OWNER' }, 'profile people', ''],
    [{ myRole: 'MODERATOR', perms: { manageRequests: true, kick: true } }, 'people', ''],
  ])('shows %j its tabs, and the roles that it may change', (record, tabs, roles) => {
    expect(
      tabsOf(record, { requests: 0, orders: 0 })
        .map(({ key }) => key)
        .join(' '),
    ).toBe(tabs);
    expect((['OWNER', 'ADMIN', 'MEMBER'] as const).filter((role) => mayHandle(record, role)).join(' ')).toBe(
      roles,
    );
  });

  test('keeps a journal of thirty lines, whoever acted and whatever they did', () => {
    const known = { id: 0, actor: 'Марина', action: 'member_kick', target: 'Игорь' };
    const lines = journalLines([
      known,
      ...Array.from({ length: 30 }, () => ({ id: 1, action: 'constructor' })),
    ]);
    expect(lines).toHaveLength(30);
    expect(lines.slice(0, 2)).toMatchObject([
      { who: 'Марина', what: 'исключён · Игорь' },
      { who: 'Система', what: 'constructor' },
    ]);
  });
});

describe('merchandise', () => {
  test('sizes are split at commas and semicolons', () => {
    expect(['S;M, L,,M', ',;'].map((sizes) => sizesOf({ id: 1, sizes }))).toEqual([['S', 'M', 'L'], []]);
  });

  test('a price of nought is sent, and reads as not given; an order is priced for all its pieces', () => {
    const body = JSON.parse(
      JSON.stringify(itemBody({ ...NO_ITEM, title: ' Кепка ', price: '0', sizes: ' ' })),
    );
    expect(body).toEqual({ title: 'Кепка', category: 'TSHIRT', price: 0, supplierUrl: expect.any(String) });
    expect(itemMeta({ id: 1, ...body, orders: 0 })).toBe('Футболка · цена не указана');
    expect(spaced(orderMeta({ id: 1, itemId: 1, size: 'M', qty: 3, price: 450 }))).toBe(
      'M · 3 шт. · 1 350 ₽',
    );
  });

  test('a cancelled order lets the member order again', () => {
    const cancelled = { id: 1, itemId: '7', status: 'CANCELLED' } as const;
    expect(liveOrder({ id: 7 }, [cancelled])).toBeUndefined();
    expect(liveOrder({ id: 7 }, [cancelled, { id: 2, itemId: '7', status: 'DONE' }])?.id).toBe(2);
  });
});

describe('the rental account', () => {
  test.each([
    [{ enabled: true, teamId: 11, balance: -1234.567 }, 'К ОПЛАТЕ 1 234,57 ₽'],
    [{ enabled: true, teamId: 11, balance: 2500 }, 'АВАНС 2 500 ₽'],
    [{ enabled: true, teamId: 11, balance: NaN }, 'РАСЧЁТЫ Долгов нет'],
    [{ enabled: true, teamId: 12, balance: 1 }, undefined],
    [{ teamId: 11, balance: 1 }, undefined],
  ])('%j reads on its own club as %s', (fin, text) => {
    const balance = rentalBalance(fin, '11');
    expect(
      spaced(balance === null ? null : `${settlement(balance).label} ${settlement(balance).value}`),
    ).toBe(text);
  });

  test('storage is shown by years, the newest first, in thousands', () => {
    const months = [
      { year: 2025, month: 12, cost: 499 },
      { year: 2026, month: 1, cost: 500, status: 'paid' as const },
    ];
    const [later, earlier] = storageYears({ active: true, months });
    expect(later?.cells[0]).toMatchObject({ label: 'янв', stored: { cost: '1т', label: 'оплачено' } });
    expect(earlier?.cells[11]?.stored).toMatchObject({ cost: '0т', label: 'не оплачено' });
    expect(earlier?.cells[0]?.stored).toBeUndefined();
    expect(storageYears({ active: false, months })).toEqual([]);
  });

  test('a debt and a part paid are told only where there is one', () => {
    const days = [
      ['paid', 5],
      ['partial', 0],
      ['partial', 5],
    ] as const;
    expect(days.map(([status, unpaidTotal]) => debtLine({ date: '', status, unpaidTotal }))).toEqual([
      null,
      null,
      'долг 5 ₽',
    ]);
    expect([undefined, 0].map((recPaid) => paidInLine({ status: 'partial', recPaid, recTotal: 9 }))).toEqual([
      null,
      'внесено 0 ₽ из 9 ₽',
    ]);
  });
});
