/*
 * Checks the journal's logic without rendering or requests: what an entry form sends, how a stored
 * entry is titled and who may change it, how the history is worded, and how expenses become
 * percentages. The functions get plain objects, and the expected Russian texts and rounded numbers
 * also depend on the helpers in `../format`.
 */
import { type ServiceRecord } from '../records';
import { editedEntry, type EntryForm, entryPayload, entryTotal, newEntry } from './entryForm';
import { categoryShares, monthShares } from './expenses';
import { historyRows, openedMonth, readingLine, spokenService } from './history';
import { executorText, isOwnEntry, recordTexts } from './record';

const TODAY = '2025-03-05';
/**
 * Formatted numbers may hold non-breaking spaces, which look alike but fail a comparison; `\s`
 * matches them too.
 */
const plainSpaces = (text: string) => text.replace(/\s/g, ' ');

describe('an entry that is written', () => {
  const WORKS = [
    { id: 1, title: 'Масло' },
    { id: 2, title: 'Фильтр' },
  ];
  // 0.1 + 0.2 is 0.30000000000000004, so the 0.3 expected below shows that the tail is dropped.
  // The ids run against the order of WORKS: the description follows WORKS, `reminderIds` the order
  // given here.
  const opened = newEntry(TODAY, 0.1 + 0.2, [2, 1]);

  // toStrictEqual also fails on a key that is present but undefined, so `executorName` and
  // `amount` have to be absent.
  test('is described by its works, in the order of the plan, and sends nothing that the form never held', () => {
    expect(entryPayload(opened, true, WORKS)).toStrictEqual({
      category: 'PLANNED_SERVICE',
      executor: 'SELF',
      date: TODAY,
      motoHoursAtService: 0.3,
      partsCost: 0,
      laborCost: 0,
      description: 'Масло, Фильтр',
      reminderIds: [2, 1],
    });
  });

  // Typed text wins over the titles of the works, and REPAIR drops the works, leaving no
  // description. '99,9' counts as 99, so the total is 150 000 + 99 = 150 099 without the `amount`
  // of 7. For FUEL the parts of 2000 are ignored and '1 500' counts as labour.
  test.each<[Partial<EntryForm>, object, number]>([
    [
      { description: ' Сам ', motoHoursAtService: '12,5' },
      { description: 'Сам', motoHoursAtService: 12.5 },
      0,
    ],
    [
      { category: 'REPAIR', motoHoursAtService: '' },
      { reminderIds: [], description: null, motoHoursAtService: null },
      0,
    ],
    [
      { partsCost: '150 000', laborCost: '99,9', amount: '7' },
      { partsCost: 150_000, laborCost: 99 },
      150_099,
    ],
    [
      { category: 'FUEL', partsCost: '2000', amount: '1 500' },
      { partsCost: 0, laborCost: 1500, amount: '1500' },
      1500,
    ],
  ])('with %j sends %j', (typed, body, total) => {
    expect(entryPayload({ ...opened, ...typed }, true, WORKS)).toMatchObject(body);
    expect(entryTotal({ ...opened, ...typed })).toBe(total);
  });

  // The day is the first ten characters of the stored text: converted to a zone three hours ahead
  // of UTC, it would become 1 January. The missing category turns into OTHER, which takes one
  // amount, so 900 is sent as labour.
  test('keeps its zero hours and its day when it is edited, and names no works', () => {
    const form = editedEntry(TODAY, {
      id: '1',
      date: '2024-12-31T21:00:00Z',
      motoHoursAtService: 0,
      amount: 900,
    });
    expect(entryPayload(form, false, WORKS)).toStrictEqual({
      category: 'OTHER',
      executor: 'SELF',
      executorName: '',
      date: '2024-12-31',
      motoHoursAtService: 0,
      partsCost: 0,
      laborCost: 900,
      amount: '900',
      description: null,
    });
  });
});

describe('an entry that is read', () => {
  // In the second case only 'Motul' survives: 'МАСЛО' equals a work when case is ignored, '•
  // Свеча' goes for its bullet, and the third line equals the joined titles.
  test.each<[Omit<ServiceRecord, 'id'>, string, string]>([
    [{ description: ' Рычаг \n\nПосле падения' }, 'Рычаг', 'После падения'],
    [
      {
        works: [{ title: 'Масло' }, {}, { title: 'Свеча' }],
        description: 'МАСЛО \n• Свеча\nМасло, Свеча\nMotul',
      },
      'Масло, Свеча',
      'Motul',
    ],
    [{ category: 'CONSUMABLES' }, 'Замена расходников', ''],
    [{}, 'Обслуживание', ''],
  ])('%j is titled "%s"', (record, title, comment) => {
    expect(recordTexts({ id: '1', ...record })).toMatchObject({ title, comment });
  });

  // A null executor counts as the owner, and the name is then left out.
  test.each<[ServiceRecord['executor'], string, string, boolean]>([
    ['MECHANIC', 'Олег', 'Механик: Олег', false],
    ['SERVICE', '', 'Сервис', false],
    [null, 'Олег', 'Самостоятельно', true],
  ])('by %s "%s" says "%s"; the owner may change it: %s', (executor, executorName, text, isOwn) => {
    const record = { id: '1', executor, executorName };
    expect([executorText(record), isOwnEntry(record)]).toEqual([text, isOwn]);
  });
});

describe('the history', () => {
  // A row is compared only with the one before it, so March opens again after February.
  test('opens a month wherever it changes, in the order that was sent', () => {
    const items = ['03-20', '03-05', '02-10', '03-02'].map((day) => ({
      id: day,
      at: `2025-${day}T12:00:00`,
    }));
    expect(historyRows(items).map(openedMonth)).toEqual(['Март 2025', null, 'Февраль 2025', 'Март 2025']);
  });

  // Zero hours are spoken, while a zero amount and a negative delta are left out.
  test('tells the hours that were added, and leaves out what an entry lacks', () => {
    const line = (delta: number) => readingLine({ id: 1, at: `${TODAY}T12:00:00`, delta });
    expect([line(3.4), line(-1)]).toEqual(['5 марта · +3,4 моточаса', '5 марта']);
    expect(spokenService({ id: 1, category: 'WASH', title: 'Мойка', amount: 0 })).toBe(
      'Прочие работы. Мойка. ',
    );
    expect(
      plainSpaces(
        spokenService({ id: 1, category: 'CONSUMABLES', works: ['А', 'Б'], hours: 0, amount: 1500 }),
      ),
    ).toBe('Расходные материалы. А, Б. При 0,0 моточаса. Итого 1 500 ₽');
  });
});

test('expenses are shares of the total, and of the dearest month', () => {
  // The cast lets in a code that the type does not know, to reach the fallback to OTHER.
  const stats = [
    { category: 'FUEL', total: 6667 },
    { category: 'WASH' as 'OTHER', total: 3333 },
  ] as const;
  const shares = (total: number) =>
    categoryShares({ stats: [...stats], total }).map((row) => `${row.label} ${row.percent}`);
  expect(shares(10_000)).toEqual(['Топливо 67', 'Прочее 33']);
  expect(shares(0)).toEqual(['Топливо 0', 'Прочее 0']);

  const months = (...totals: number[]) =>
    monthShares({ byMonth: totals.map((total) => ({ month: '2025-03', total })) });
  expect(months(0, 500, 1000).map(({ percent }) => percent)).toEqual([0, 50, 100]);
  // 5750 / 10 000 * 100 is 57.49999999999999 in floating point, which a bare Math.round would turn
  // into 57.
  expect(months(5750, 10_000)[0]?.percent).toBe(58);
  expect(months(0)).toEqual([{ label: 'Март 2025', total: 0, percent: 0 }]);
});
