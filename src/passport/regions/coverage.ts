import { RU_MAP } from '@/geo/regions/countryMap';

export const MAP_BOX = { width: 320, height: 160 };
const MARGIN = 2;

/** A cone around the pole, centred on 100° E: the country as it hangs in a classroom. */
function projected(lat: number, lng: number): [x: number, y: number] {
  const turn = (0.8 * (lng - 100) * Math.PI) / 180;
  return [(100 - lat) * Math.sin(turn), (100 - lat) * Math.cos(turn)];
}

/** Who lies inside whom. The table's rings have no holes: without one, a visited region would paint over its neighbour. */
const INSIDE: Record<string, string> = {
  'Краснодарский край': 'Республика Адыгея',
  'Московская область': 'Москва',
  'Ленинградская область': 'Санкт-Петербург',
};

function shapes() {
  const rings = RU_MAP.map(({ d }) =>
    d
      .slice(1, -1)
      .split('L')
      .map((point) => projected(...(point.split(' ').map(Number) as [number, number]))),
  );
  let [left, right, top, bottom] = [Infinity, -Infinity, Infinity, -Infinity];
  for (const [x, y] of rings.flat()) {
    [left, right, top, bottom] = [
      Math.min(left, x),
      Math.max(right, x),
      Math.min(top, y),
      Math.max(bottom, y),
    ];
  }
  const { width, height } = MAP_BOX;
  const scale = Math.min((width - 2 * MARGIN) / (right - left), (height - 2 * MARGIN) / (bottom - top));
  const placed = ([x, y]: [number, number]) =>
    `${(width / 2 + (x - (left + right) / 2) * scale).toFixed(1)} ${(height / 2 + (y - (top + bottom) / 2) * scale).toFixed(1)}`;
  const outlines = new Map(RU_MAP.map(({ n }, i) => [n, `M${rings[i]!.map(placed).join('L')}Z`]));
  return RU_MAP.map(({ n }) => ({ n, d: outlines.get(n)! + (outlines.get(INSIDE[n] ?? '') ?? '') }));
}

/** The outlines in the units of `MAP_BOX`, to be filled by the rule "evenodd". */
export const REGION_SHAPES = shapes();

/** Of the server's names, those that have an outline. They are matched letter for letter. */
export function visitedRegions(visited?: readonly unknown[] | null): Set<string> {
  const names = new Set((visited ?? []).map((name) => String(name).trim()));
  return new Set(RU_MAP.map(({ n }) => n).filter((name) => names.has(name)));
}

export function coverage(count: number, total = RU_MAP.length) {
  const percent = Math.round((count / total) * 100);
  const hint = !count
    ? 'Открывайте новые регионы — карта заполнится. Каждый выезд считается.'
    : percent < 15
      ? 'Карта пополняется с каждым выездом в новом регионе'
      : percent < 50
        ? 'Уже четверть страны. Куда дальше?'
        : 'Половина страны и больше — коллекция серьёзная';
  return { barPercent: Math.min(100, Math.max(3, percent)), hint };
}
