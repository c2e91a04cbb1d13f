import { dragged, lyingAt, outcomeOf, pinched } from './handling';
import {
  canvasOf,
  docOf,
  PALETTE,
  pathD,
  stickerLayer,
  type StoryTextEntry,
  strokeLayer,
  typedInto,
  withoutLastStroke,
  withText,
} from './layers';
import { layOutSticker, piecesOf, pillTextColor } from './lettering';

const canvas = { w: 300, h: 500 };
const entry = (part: Partial<StoryTextEntry>): StoryTextEntry => ({
  value: '',
  color: '#ffffff',
  style: 'plain',
  ...part,
});
const points = [
  { x: 10, y: 20 },
  { x: 11.04, y: 21.96 },
];

test('the canvas is as high as the window allows, and a stroke is a path', () => {
  expect(canvasOf({ width: 411.43, height: 866.29 })).toEqual({ w: 375, h: expect.closeTo(666.29) });
  expect([pathD(points), pathD([])]).toEqual(['M10.0 20.0 L11.0 22.0', '']);
});

test('the document holds every layer in its order, and nothing of the editor', () => {
  const stroke = (width: number) => strokeLayer({ color: '#EA571C', width }, points);
  let layers = withText([stroke(4), stroke(8)], entry({ value: ' Брод ', style: 'neon' }), canvas, {
    w: 1,
    h: 1,
  });
  const { id } = layers[2]!;
  layers = withText(layers, entry({ id, value: 'Финиш', style: 'pill' }), canvas);
  expect(layers[2]!.img).toBeUndefined();
  layers = withText(withText(layers, entry({ id, value: ' ' }), canvas), entry({ value: '\n' }), canvas);
  expect(docOf(withoutLastStroke([...layers, stickerLayer('🔥', canvas)]), canvas)).toStrictEqual({
    canvas,
    fx: 'none',
    layers: [
      { type: 'draw', color: '#EA571C', width: 4, points },
      { type: 'text', text: 'Финиш', color: '#ffffff', style: 'pill', pill: true, x: 36, y: 200, scale: 1 },
      { type: 'sticker', char: '🔥', x: 123, y: 223, scale: 1 },
    ],
  });
});

test('a neon text that is wider than the picture begins within it', () => {
  const [layer] = withText([], entry({ value: 'Выше облаков', style: 'neon' }), canvas, { w: 1200, h: 159 });
  expect(layer).toMatchObject({ x: -150, y: 200, scale: 0.5 });
});

test('a text that becomes neon or an arc fits into the picture, at its own height; a new colour moves nothing', () => {
  const [written] = withText([], entry({ value: 'Выше облаков' }), canvas);
  const drawn = (x: number, w: number, style: StoryTextEntry['style'] = 'neon') =>
    withText(
      [{ ...written!, x, y: 320 } as typeof written & object],
      entry({ id: written!.id, value: 'Выше', style }),
      canvas,
      {
        w,
        h: 159,
      },
    )[0]!;
  expect(drawn(36, 1200)).toMatchObject({ x: -150, y: 320, scale: 0.5 });
  expect(drawn(150, 400, 'arc')).toMatchObject({ x: 100, y: 320, scale: 1 });
  const halfOut = { ...drawn(150, 400), x: 200 };
  expect(
    withText(
      [halfOut],
      entry({ id: halfOut.id, value: 'Выше', style: 'neon', color: '#f5b800' }),
      canvas,
      halfOut.img,
    ),
  ).toEqual([{ ...halfOut, color: '#f5b800' }]);
});

test('an arc takes forty code points, and cuts nothing off what was typed in another style', () => {
  expect(typedInto(entry({ style: 'arc' }), '🔥'.repeat(41))).toBe('🔥'.repeat(40));
  expect(typedInto(entry({ style: 'arc', value: 'а'.repeat(50) }), 'а'.repeat(49))).toHaveLength(49);
  expect(piecesOf('а 🔥', 'arc')).toHaveLength(3);
});

test('lettering: dark on light pills only, a neon box around its text, an arc as long as its text', () => {
  expect(Object.keys(PALETTE).filter((color) => pillTextColor(color) === '#111111')).toEqual([
    '#ffffff',
    '#f5b800',
  ]);
  expect(layOutSticker('Брод', 'neon', [140.2])).toEqual({ w: 225, h: 159 });
  expect(layOutSticker('\u200b', 'neon', [0])).toBeNull();

  const single = layOutSticker('А', 'arc', [40])!;
  expect(single.letters).toEqual([
    { char: 'А', x: expect.closeTo(single.w / 2), y: 96, angle: expect.closeTo(0) },
  ]);
  // 360 long: a quarter of the circle whose radius is 229.2.
  const quarter = layOutSticker('АБ', 'arc', [178.8, 178.8])!;
  expect(quarter).toMatchObject({ w: 481, h: 230 });
  expect(quarter.letters!.map(({ angle }) => angle)).toEqual([expect.closeTo(-22.65), expect.closeTo(22.65)]);
  expect(layOutSticker('а'.repeat(40), 'arc', Array(40).fill(40))!.letters!.at(-1)!.angle).toBeCloseTo(
    53.7,
    1,
  );
});

test.each([
  ['tap', { x: 2, y: -2 }, { x: 200, y: 750 }],
  ['move', { x: 3, y: -2 }, { x: 200, y: 670 }],
  ['delete', { x: 0, y: 300 }, { x: 279, y: 671 }],
  ['move', { x: 0, y: 300 }, { x: 280, y: 750 }],
])('it is a %s when a layer has gone by %j and the finger leaves at %j', (outcome, by, finger) => {
  const end = dragged(lyingAt({ x: 0, y: 0, scale: 1 }), by, finger);
  expect(outcomeOf(end, { width: 400, height: 800 })).toBe(outcome);
});

test('a pinch stops at its limits, and acts at once when it turns back', () => {
  const layer = lyingAt({ x: 0, y: 0, scale: 1 });
  expect(
    [pinched(layer, 10), pinched(pinched(layer, 10), 5), pinched(layer, 0.1)].map(({ scale }) => scale),
  ).toEqual([6, 3, 0.35]);
});
