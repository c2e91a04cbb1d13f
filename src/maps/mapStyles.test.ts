/*
 * Pins down which style and which satellite archives a map gets for a given set of wishes, and how
 * a style is named in short.
 */
import {
  imageryFor,
  MAP_STYLE_3D_URL,
  MAP_STYLE_DARK3D_URL,
  MAP_STYLE_DARK_URL,
  MAP_STYLE_URL,
  requestedStyle,
  styleTag,
} from './mapStyles';

/**
 * Compared by identity below, so a copy of the style would fail the test.
 */
const pack = { name: 'pack' };
const own = { name: 'own' };

test.each([
  [{}, MAP_STYLE_URL],
  [{ relief: true }, MAP_STYLE_3D_URL],
  [{ theme: 'dark' as const }, MAP_STYLE_DARK_URL],
  [{ theme: 'dark' as const, relief: true }, MAP_STYLE_DARK3D_URL],
  [{ theme: 'dark' as const, packStyle: pack }, pack],
  [{ mapStyle: own, packStyle: pack }, own],
])('a map with %j draws its style', (wish, style) => {
  // The defaults come first, so that each row names only what differs from them.
  expect(requestedStyle({ packStyle: null, relief: false, ...wish })).toBe(style);
});

test.each([
  ['online, with the finer regions above', {}, [/satellite5\.pmtiles$/, /satellite-regional\.pmtiles$/]],
  ["the owner's before all", { satUrl: 'pmtiles://a', packArchive: 'pmtiles://b' }, [/a$/]],
  ["the pack's", { packArchive: 'pmtiles://b' }, [/b$/]],
  ['none over a foreign style', { mapStyle: own }, []],
  ['none over an offline style', { packStyle: pack }, []],
])('satellite pictures: %s', (_, wish, archives) => {
  const imagery = imageryFor({ packStyle: null, packArchive: null, ...wish });
  // Length and order count too: an extra archive, or the regional one before the main one, would
  // fail.
  expect(imagery.map(({ url }) => url)).toEqual(archives.map((end) => expect.stringMatching(end)));
});

test('styles are named in short', () => {
  expect(styleTag(`https://host/${'a'.repeat(100)}`)).toHaveLength(90);
  expect(styleTag({ name: 'Лес', sources: { a: 1 } })).toBe('object:Лес:{"a":1}');
  expect(styleTag(null)).toBe('none');
});
