import { growingLine, type LinePoint } from './track';

test('a track that grows all day stays short enough to draw, with its start, its breaks and its last stretch', () => {
  const track: LinePoint[] = Array.from({ length: 50_000 }, (_, i) => ({
    lat: i,
    lng: 0,
    ...(i === 777 && { brk: 'pause' }),
  }));
  const grow = growingLine();
  expect(grow(track.slice(0, 1000))).toEqual(track.slice(0, 1000));
  let line: readonly LinePoint[] = [];
  for (let from = 1000; from < track.length; from += 490) line = grow(track.slice(from, from + 490));

  expect(line.length).toBeGreaterThan(1500);
  expect(line.length).toBeLessThanOrEqual(3000);
  expect(line).toEqual(expect.arrayContaining([track[0], track[777]]));
  expect(line.slice(-200)).toEqual(track.slice(-200));
  expect(growingLine()(track)).toEqual(line); // as after a return to the screen
});
