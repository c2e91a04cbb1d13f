import { type ServiceRecord } from '../records';
import { columns, currentColumn, marksFor, shortTitle } from './grid';
import { ownWork, type OwnWorkForm } from './ownWork';
import { wearLevel, wearOf } from './wear';

describe('the schedule', () => {
  test.each([
    [0, 10, 10],
    [19.9995, 10, 20],
    [47.3, 30, 50],
    [50.0009, 40, 50],
    [50.0011, 40, 60],
    [100, 90, 100],
  ])('at %s hours begins at %s and stands at %s', (hours, first, current) => {
    const cols = columns(hours);
    expect(cols).toEqual([0, 10, 20, 30, 40, 50].map((step) => first + step));
    expect(cols[currentColumn(cols, hours)]).toBe(current);
  });

  const SIGNS = { dot: '.', done: 'v', over: '!', next: 'o' };
  test.each([
    ['done at 40', 20, 12.7, 40, '.v.o.o'],
    ['done half an interval too early', 20, 12.7, 30, '...o.o'],
    ['overdue, whatever was done', 15, -2.3, 45, '!.oo.o'],
    ['due this moment', 20, 0, undefined, '!.o.o.'],
    ['more than an interval ahead', 20, 25, 40, '.....o'],
    ['due a hair above a column', 100, 12.7009, undefined, '...o..'],
    ['due just beyond that', 100, 12.7011, undefined, '....o.'],
    ['due beyond the grid', 100, 90, 40, '.v....'],
    ['overdue by more than the grid', 1, -100, undefined, '!.....'],
    ['of no interval', 0, 0, undefined, '..!...'],
    ['of no due', 20, null, 40, '......'],
  ])('at 47.3 hours draws a work that is %s', (_, intervalHours, dueInHours, done, row) => {
    const doneHours = new Map(done === undefined ? [] : [['7', done]]);
    const marks = marksFor({ id: 7, title: '', intervalHours, dueInHours }, 47.3, columns(47.3), doneHours);
    expect(marks.map((kind) => SIGNS[kind]).join('')).toBe(row);
  });

  test('cuts off the last remark of a title only', () => {
    expect(shortTitle('Масло (вилка) и пыльники (оба) ')).toBe('Масло (вилка) и пыльники');
  });
});

describe('wear', () => {
  const entry = (description: string, motoHoursAtService: number | null, work = ''): ServiceRecord => ({
    id: description,
    description,
    motoHoursAtService,
    works: [{ title: work }],
  });
  test.each([
    ['counts from nothing without a book', [], 50, -5, '38 gold, 17 gold, 44 grn'],
    ['rounds a half up', [], 34, 0, '58 grn, 43 grn, 62 grn'],
    ['turns gold exactly at its limit', [], 128.2, 92.2, '55 grn, 40 gold, 60 grn'],
    ['counts from the purchase', [entry('Цепь', null)], 50, 50, '100 grn, 100 grn, 100 grn'],
    [
      'counts from the last change',
      [entry('ЗВЁЗДЫ', 120), entry('цепь', 90), entry('', 152, 'Колодки')],
      188,
      0,
      '15 red, 40 gold, 0 red',
    ],
    [
      'takes two parts from one entry',
      [entry('колодки', 200, 'Покрышка')],
      188,
      0,
      '0 red, 100 grn, 100 grn',
    ],
    [
      'is not fooled by look-alikes',
      [entry('СЦЕПЛЕНИЕ, Прицеп, машина', 100)],
      100,
      0,
      '0 red, 0 red, 0 red',
    ],
    [
      'finds a part beside them',
      [entry('Сцепление, цепь, шина с машины', 100)],
      100,
      0,
      '100 grn, 0 red, 100 grn',
    ],
    [
      'takes care of a part for no replacement',
      [
        entry('Смазал цепь', 100),
        entry('Проверил колодки, поменял масло', 100),
        entry('', 100, 'Чистка и смазка цепи'),
        entry('Цепь подтянул. Давление в шинах 0,8', 100),
        entry('Смазал цепь и звёзды', 100),
      ],
      100,
      0,
      '0 red, 0 red, 0 red',
    ],
    [
      'knows the pads in each case',
      [entry('Смазка цепи, замена колодок', 100)],
      100,
      0,
      '0 red, 100 grn, 0 red',
    ],
    [
      'sees a replacement beside it',
      [
        entry('Проверил, заменил колодки', 100),
        entry('Осмотрел цепь и заменил, смазал', 100),
        entry('поменял резину проверил цепь', 100),
      ],
      100,
      0,
      '100 grn, 100 grn, 100 grn',
    ],
  ])('%s', (_, records, hours, bought, shown) => {
    const parts = wearOf(records, hours, bought).map(({ left, worn }) => `${left} ${wearLevel(worn)}`);
    expect(parts.join(', ')).toBe(shown);
  });
});

describe('an own work', () => {
  const save = (form: Partial<OwnWorkForm>) =>
    ownWork({ title: ' Мусс ', repeat: 'H', interval: '', due: '', ...form }, 120.04, new Date(2025, 0, 31));

  test.each<[Partial<OwnWorkForm>, object]>([
    [{ interval: '15' }, { type: 'HOURS', intervalHours: 15, triggerHours: 135 }],
    [{ due: '2,5' }, { type: 'HOURS', intervalHours: null, triggerHours: 122.5 }],
    [
      { interval: '15', due: '0' },
      { type: 'HOURS', intervalHours: 15, triggerHours: 120 },
    ],
    [
      { repeat: 'NONE', interval: '15', due: '10' },
      { type: 'HOURS', triggerHours: 130 },
    ],
    [
      { repeat: 'M', interval: '12' },
      { type: 'DATE', intervalMonths: 12, triggerDate: '2026-01-31' },
    ],
    [
      { repeat: 'M', due: '0' },
      { type: 'DATE', intervalMonths: null, triggerDate: '2025-03-03' },
    ],
    [
      { repeat: 'M', interval: '0.4', due: '2,5' },
      { type: 'DATE', intervalMonths: 0, triggerDate: '2025-05-01' },
    ],
  ])('%j is sent as %j', (form, body) => {
    expect(save(form)).toStrictEqual({ body: { title: 'Мусс', category: 'PLANNED_SERVICE', ...body } });
  });

  test.each<[Partial<OwnWorkForm>, string]>([
    [{ title: '  ', interval: '15' }, 'Название. Укажите название работы'],
    [{ interval: '0', due: '-1' }, 'Срок. Укажите интервал или ближайший срок'],
    [{ repeat: 'NONE', interval: '15' }, 'Срок. Укажите интервал или ближайший срок'],
  ])('%j is refused', (form, refusal) => {
    expect(save(form)).toEqual({ refusal });
  });
});
