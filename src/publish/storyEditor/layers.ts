import { type Size } from '../crop/framing';
import { SHOWN, type StickerImage } from './lettering';

export const PALETTE = {
  '#ffffff': 'Белый',
  '#111111': 'Чёрный',
  '#EA571C': 'Оранжевый',
  '#f5b800': 'Жёлтый',
  '#22c55e': 'Зелёный',
  '#3b82f6': 'Синий',
  '#f2564a': 'Красный',
};

export const STROKE_WIDTHS = [4, 8, 14];

// By code points: an editor that adds or drops an invisible selector would change what the server is sent.
export const STICKERS = [
  '\u{1F3CD}',
  '\u{1F4A8}',
  '\u{1F525}',
  '\u26F0',
  '\u{1F332}',
  '\u{1F3C1}',
  '\u26A1\uFE0F',
  '\u{1F60E}',
  '\u{1F918}',
  '\u{1F480}',
  '\u{1F947}',
  '\u{1F680}',
  '\u{1F6E0}',
  '\u{1F4CD}',
  '\u{1F3A5}',
  '\u2764\uFE0F',
  '\u{1F44A}',
  '\u{1F37B}',
  '\u{1F605}',
  '\u{1F327}',
  '\u2600\uFE0F',
  '\u2744\uFE0F',
  '\u{1FAE1}',
  '\u{1F9ED}',
];
export const STICKER_SIZE = 54;

export type TextLook = 'plain' | 'pill' | 'neon' | 'arc';
export type Point = { x: number; y: number };
/** The top left corner of a layer's box before it is scaled about its centre, in the canvas's points. */
export type Place = Point & { scale: number };
export type Brush = { color: string; width: number };

type TextLayer = { type: 'text'; text: string; color: string; style: TextLook; pill: boolean } & Place;
type StickerLayer = { type: 'sticker'; char: string } & Place;
type DrawLayer = { type: 'draw'; points: Point[] } & Brush;
export type StoryLayer = TextLayer | StickerLayer | DrawLayer;

/** `id` and `img` never leave the editor. */
export type EditorLayer = StoryLayer & { id: string; img?: StickerImage };
export type MovableLayer = Exclude<EditorLayer, { type: 'draw' }>;

export type Canvas = { w: number; h: number };
export type StoryLayersDoc = { canvas: Canvas; fx: 'none'; layers: StoryLayer[] };

/** A photo comes back flattened, as `uri`; a video gets a transparent picture to lie over it. */
export type StoryEditorResult = {
  uri: string | null;
  overlayUri: string | null;
  layersDoc: StoryLayersDoc;
  fx: 'none';
};

/** The text that is being written. One without an id is new. */
export type StoryTextEntry = { id?: string; value: string; color: string; style: TextLook };

export function canvasOf(window: Size): Canvas {
  const h = Math.min(window.height - 200, Math.round((window.width * 16) / 9));
  return { w: Math.min(window.width, Math.round((h * 9) / 16)), h };
}

let lastId = 0;
const newId = () => `l${++lastId}`;

export const stickerLayer = (char: string, { w, h }: Canvas): EditorLayer => ({
  id: newId(),
  type: 'sticker',
  char,
  x: (w - STICKER_SIZE) / 2,
  y: (h - STICKER_SIZE) / 2,
  scale: 1,
});

export const strokeLayer = ({ color, width }: Brush, points: Point[]): EditorLayer => ({
  id: newId(),
  type: 'draw',
  color,
  width,
  points,
});

export const isStroke = (layer: EditorLayer) => layer.type === 'draw';

export function withoutLastStroke(layers: EditorLayer[]): EditorLayer[] {
  const last = layers.findLast(isStroke);
  return layers.filter((layer) => layer !== last);
}

export const withChanged = (layers: EditorLayer[], id: string, fields: object): EditorLayer[] =>
  layers.map((layer) => (layer.id === id ? { ...layer, ...fields } : layer));

/** An edited text keeps its place, unless it would run out of the picture. A blank one changes nothing. */
export function withText(
  layers: EditorLayer[],
  entry: StoryTextEntry,
  canvas: Canvas,
  img?: StickerImage,
): EditorLayer[] {
  const { id, color, style } = entry;
  const content = { text: entry.value.trim(), color, style, pill: style === 'pill', img };
  if (!content.text) return layers;
  const before = layers.find((layer) => layer.id === id) as MovableLayer | undefined;
  if (!before) {
    const place = { x: 0.12 * canvas.w, y: 0.4 * canvas.h, scale: 1 };
    return [...layers, { id: newId(), type: 'text', ...content, ...fitted(place, canvas, img) }];
  }
  const isWider = img && img.w > (before.img?.w ?? 0);
  // The fingers have led its view, which takes a place only when it is new.
  const moved = isWider ? { id: newId(), ...fitted(before, canvas, img) } : null;
  return withChanged(layers, before.id, { ...content, ...moved });
}

/** Neon and arc do not wrap: what is too long for the picture is made smaller, and all of it stands inside. */
function fitted({ x, y, scale }: Place, { w }: Canvas, img?: StickerImage): Place {
  if (!img) return { x, y, scale };
  const width = img.w * SHOWN;
  const size = Math.min(scale, w / width);
  const half = (width * size) / 2;
  const middle = Math.min(w - half, Math.max(half, x + width / 2));
  return { x: middle - width / 2, y, scale: size };
}

/** What the field holds after a key. A text that came too long from another style may shrink, but not grow. */
export function typedInto(entry: StoryTextEntry, value: string): string {
  const most = Math.max(entry.style === 'arc' ? 40 : 200, [...entry.value].length);
  return [...value].slice(0, most).join('');
}

export const docOf = (layers: EditorLayer[], canvas: Canvas): StoryLayersDoc => ({
  canvas,
  fx: 'none',
  layers: layers.map(({ id, img, ...layer }) => layer),
});

/** A stroke as a vector path. */
export function pathD(points: readonly Point[]): string {
  'worklet';
  let path = '';
  for (const { x, y } of points) path += `${path ? ' L' : 'M'}${x.toFixed(1)} ${y.toFixed(1)}`;
  return path;
}
