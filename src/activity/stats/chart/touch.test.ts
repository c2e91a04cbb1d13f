/*
 * Plays fingers on a chart without a screen or a clock: each case passes positions and times to
 * the gesture functions, applies the returned steps as the owner would, and compares what was
 * reported. Plain numbers in `heard` are places pointed at, pairs are windows that came to rest.
 * The last case checks the readout's texts.
 */
import { axisOf } from '../axis';
import { readoutAt, readoutTable } from './readout';
import { dragged, lifted, pinched, type Step, type Touch, untouched } from './touch';

const finger = (x: number, translationX = 0, numberOfPointers = 1) => ({
  x,
  translationX,
  translationY: 0,
  numberOfPointers,
});

/** A chart 200 px wide; `heard` is what its owner has been told. */
function chartAt(from: number, to: number, more?: Partial<Touch>) {
  const chart = {
    touch: { ...untouched({ from, to }), w: 200, ...more },
    heard: [] as unknown[],
    take({ change, point, commit }: Step) {
      // The change is applied before the commit is noted, since a commit reports the window as it
      // now stands.
      Object.assign(chart.touch, change);
      const round = (value: number) => Number(value.toFixed(3));
      if (point !== undefined) chart.heard.push(round(point));
      if (commit) chart.heard.push([round(chart.touch.from), round(chart.touch.to)]);
    },
  };
  return chart;
}

// x = 50 of 200 px is a quarter of the window: 0.2 + 0.25 * 0.2 = 0.25. The first lift travelled 7
// px and is no tap. A gap of 300 ms makes two single taps, 299 ms a double one.
test('a tap points within the window, a second one soon after shows the whole ride', () => {
  const { touch, heard, take } = chartAt(0.2, 0.4);
  take(lifted(touch, finger(50, 7), 500));
  for (const now of [1000, 1300, 1599]) take(lifted(touch, finger(50, 6), now));
  expect(heard).toEqual([0.25, 0.25, [0, 1]]);
});

// The first move is told though only 10 ms have passed since the last report. The final 220 px lie
// beyond the chart and are held at 1.
test('a drag over the whole ride is told at once, every 100 ms, and at its end', () => {
  const { touch, heard, take } = chartAt(0, 1, { lastSent: 990 });
  for (let step = 0; step <= 5; step++) take(dragged(touch, finger(20 + step * 40), 1000 + step * 50));
  take(lifted(touch, finger(220), 1260));
  expect(heard).toEqual([0.1, 0.5, 0.9, 1]);
});

// Two fingers only update the last position, so the next move counts 50 px and not 550: the window
// goes back by 0.05 and its middle is 0.25. The rest is stopped at the start.
test('a drag moves a zoomed window up to the ends, and not while two fingers are down', () => {
  const { touch, heard, take } = chartAt(0.2, 0.4);
  take(dragged(touch, finger(0, 500, 2), 900));
  take(dragged(touch, finger(0, 550), 1000));
  take(dragged(touch, finger(0, 990), 1050));
  take(lifted(touch, finger(0, 990), 1060));
  expect(heard).toEqual([0.25, [0, 0.2]]);
});

// In turn: zoomed about the middle, held at the least span of 0.04, pushed back inside the end of
// the ride, and held at the whole ride.
test.each([
  [0, 1, 2, [0.25, 0.75]],
  [0, 1, 100, [0.48, 0.52]],
  [0.9, 1, 0.25, [0.6, 1]],
  [0.2, 0.4, 0.01, [0, 1]],
])('a pinch of %s–%s by %s ends at %s, and is no tap', (from, to, scale, window) => {
  const { touch, heard, take } = chartAt(from, to, { mode: 'pinch' });
  take({ ...pinched(touch, scale), commit: true });
  take(lifted(touch, finger(100), 1000));
  expect(heard).toEqual([window]);
});

// 0.5 is equally near to both points and takes the earlier; 0.51 takes the later. A place of -1
// means no pin and gives empty texts.
test('the readout names the nearest point, and leaves out what it lacks', () => {
  const profile = axisOf([
    { lat: 0, lng: 0, ele: 99.5, speedKmh: 130 },
    { lat: 0.0111, lng: 0, ele: 120, speedKmh: 18.4, hr: 150 },
  ]);
  const table = readoutTable(profile, profile.d[1]!);
  expect([-1, 0.5, 0.51].map((place) => Object.values(readoutAt(table, place)))).toEqual([
    ['', '', ''],
    ['0.00 км · 100 м', '', ''],
    ['1.23 км · 120 м', '18 км/ч', '150 уд/мин'],
  ]);
});
