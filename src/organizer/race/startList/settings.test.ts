import { type StartList } from '@/race/course/records';

import { countsOf, sectionsOf } from './sections';
import { requestOf, settingsOf } from './settings';

const CLASSES = ['BRONZE', 'LADIES', 'Ветераны', 'PRO'].map((name) => ({ id: name, name }));
const list = (rest: Partial<StartList>): StartList => ({ status: 'DRAFT', format: 'MASS', ...rest });

test('the fastest classes start first, after the event’s own; a saved order holds, and new classes join its end', () => {
  expect(settingsOf(null, CLASSES).classOrder).toEqual(['Ветераны', 'PRO', 'BRONZE', 'LADIES']);
  const saved = list({ config: { classOrder: ['LADIES', 'gone', 'BRONZE'] } });
  expect(settingsOf(saved, CLASSES).classOrder).toEqual(['LADIES', 'gone', 'BRONZE', 'Ветераны', 'PRO']);
});

test.each([
  ['MASS', {}],
  ['LINE', { lineSize: 5, intervalSeconds: 45 }],
  ['QUEUE', { intervalSeconds: 45 }],
] as const)('a %s start asks for its own settings only', (format, spacing) => {
  const settings = settingsOf(list({ format: 'LINE', config: { lineSize: 0, intervalSeconds: 45 } }), null);
  expect(requestOf({ ...settings, format }, 2)).toEqual({
    format,
    config: { classOrder: [], ...spacing },
    day: 2,
  });
});

test('a list is divided by its format, and no section is empty', () => {
  const entries = [10, 9, 9].map((waveNumber, id) => ({ id, registrationId: id, waveNumber }));
  const titles = (rest: Partial<StartList>) =>
    sectionsOf(list({ entries, ...rest })).map(({ title }) => title);
  expect(titles({})).toEqual(['Остальные участники']);
  expect(titles({ format: 'LINE' })).toEqual(['Линия 9', 'Линия 10']);
  expect(titles({ format: 'QUEUE', entries: [] })).toEqual([]);
  expect(countsOf(list({ entries }))).toEqual({ riders: 3, qualified: 0, lines: 10 });
});
