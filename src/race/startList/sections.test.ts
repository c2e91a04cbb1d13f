/*
 * Checks how start lists of each format are cut into sections. Each section is flattened to
 * "title/sub/ids", where an id is the rider's index in the case, so a missing sub leaves two
 * slashes together.
 */
import { type StartListEntry } from '../course/records';
import { buildSections } from './sections';

const planned = '2026-06-14T00:05:00Z'; // 10:05 in Vladivostok
const qualified = { fromQualification: true };

test.each<['LINE' | 'MASS' | 'QUEUE', Partial<StartListEntry>[], string[]]>([
  [
    'LINE',
    [{ waveNumber: 10 }, { waveNumber: 2, plannedStartAt: planned }, { waveNumber: 2, ...qualified }],
    ['Линия 2/старт ≈ 10:05:00 · Квалификация/1,2', 'Линия 10//0'],
  ],
  ['QUEUE', [{}, qualified], ['Порядок старта/Каждый участник стартует отдельно/0,1']],
  ['MASS', [{}, qualified], ['По результатам квалификации//1', 'Остальные участники/По стартовому номеру/0']],
  ['MASS', [{}], ['Участники/По стартовому номеру/0']],
  ['QUEUE', [], []],
])('a %s list of %j', (format, riders, expected) => {
  const entries = riders.map((rider, id) => ({ id, registrationId: id, ...rider }));
  const sections = buildSections({ status: 'PUBLISHED', format, entries }, 'Asia/Vladivostok');
  expect(sections.map(({ title, sub, data }) => [title, sub, data.map(({ id }) => id)].join('/'))).toEqual(
    expected,
  );
});
