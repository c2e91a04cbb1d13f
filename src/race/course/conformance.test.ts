import { conformanceLines, fmtLen } from './conformance';
import { type ConformanceMap } from './records';

const line = [
  { lat: 55, lng: 59 },
  { lat: 55.1, lng: 59.1 },
];
const compared: ConformanceMap = {
  ref: line,
  refCovered: [line, line],
  refMissed: [line],
  part: line,
  candidates: [
    { id: 7, type: 'OFF_ROUTE', line },
    { id: 8, type: 'OFF_ROUTE', line: line.slice(1) },
    { id: 9, type: 'SHORTCUT', line },
  ],
};
const all = (on: boolean) => ({ ok: on, miss: on, off: on, part: on });

test.each([
  ['a compared track', compared, true, ['ok-0', 'ok-1', 'off-7', 'miss-0', 'part']],
  ['a compared track with every layer off', compared, false, []],
  ['a track not yet compared, whatever is off', { ref: line, part: line }, false, ['ref']],
  ['a reference of one point', { ref: line.slice(1), part: line }, true, ['part']],
])('the lines of %s', (_, map, on, ids) => {
  expect(conformanceLines(map, all(on)).map(({ id }) => id)).toEqual(ids);
});

test.each([
  [null, '0 м'],
  [940, '940 м'],
  [945, '950 м'],
  [950, '1 км'],
  [2340, '2.3 км'],
  [12_000, '12 км'],
])('a piece of %s metres reads "%s"', (metres, text) => {
  expect(fmtLen(metres)).toBe(text);
});
