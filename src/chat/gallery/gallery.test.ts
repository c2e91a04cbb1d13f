/*
 * Pins down the tile sizes for typical picture sets and the file names given to downloaded copies.
 */
import { copyName } from './saving';
import { tileSizes } from './tiles';

// At a width of 236 the first picture would be 708 high and the second 118; the expected 378 and
// 146 show the limits.
test.each([
  [[{ w: 1000, h: 3000 }], '236×378'],
  [[{ w: 2000, h: 1000 }], '236×146'],
  [[{ w: 0, h: 500 }], '236×177'],
  [[{}, {}, {}], '236×150 116×116 116×116'],
  [[{}, {}, {}, {}], '116×116 116×116 116×116 116×116'],
])('the pictures %j are laid out as %s', (pictures, laidOut) => {
  expect(
    tileSizes(pictures)
      .map(({ width, height }) => `${width}×${height}`)
      .join(' '),
  ).toBe(laidOut);
});

// A name of nothing but dots, encoded or not, must become `file`.
test.each([
  [{ kind: 'file', name: '%D0%A2%D1%80%D0%B5%D0%BA.gpx' }, 'Трек.gpx'],
  [{ kind: 'image', name: 'IMG_1.heic' }, 'IMG_1.heic'],
  [{ kind: 'image', id: 17 }, '17.jpg'],
  [{ kind: 'video', name: '%2E%2E' }, 'file.mp4'],
  [{ kind: 'file', name: '..' }, 'file'],
] as const)('the copy of %j is called %s', (file, name) => {
  expect(copyName(file)).toBe(name);
});
