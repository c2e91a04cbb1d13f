import { type ServiceRequestStatus } from '../serviceRequest';
import { bannerRequest, doneHoursOf, engineHours, readingNote, tabOf } from './figures';

test('a link opens the tab that it names, else the history', () => {
  const names = ['service', 'to', 'analytics', 'races', 'constructor', undefined];
  expect(names.map(tabOf)).toEqual(['schedule', 'schedule', 'analytics', 'history', 'history', 'history']);
});

test('the engine hours are the sum of the counters that can be read', () => {
  expect(engineHours([12.5, '3', 'нет', null].map((hours, id) => ({ id, hours })))).toBe(15.5);
});

test('a work was last done at the greatest hours of the entries that name it', () => {
  const done = doneHoursOf([
    { id: 'a', motoHoursAtService: 40, works: [{ id: 1 }, { title: 'Без номера' }] },
    { id: 'b', motoHoursAtService: 20, works: [{ id: '1' }, { id: 2 }] },
    { id: 'c', works: [{ id: 3 }] },
  ]);
  expect(Object.fromEntries(done)).toEqual({ 1: 40, 2: 20 });
});

test.each([
  [{}, 120, 'Показаний в истории пока нет'],
  [
    { lastReadingAt: '2025-03-05T12:00:00', lastReadingHours: 120.03 },
    120,
    'Последнее показание: 5 марта 2025',
  ],
  [
    { lastReadingAt: '2025-03-05T12:00:00', lastReadingHours: 120.03 },
    120.1,
    'Значение изменено вручную, дата не сохранилась',
  ],
])('the history %j at %s hours says "%s"', (history, hours, note) => {
  expect(readingNote(history, hours)).toBe(note);
});

test.each<[ServiceRequestStatus, boolean, boolean]>([
  ['READY', false, true],
  ['DONE', true, false],
  ['DECLINED', true, true],
  ['EXPIRED', false, false],
])('the first request, %s and unseen: %s, has a banner: %s', (status, unseen, shows) => {
  const first = { id: 1, status, unseen };
  expect(bannerRequest([first, { id: 2, status: 'NEW' }])).toBe(shows ? first : null);
});
