import { own } from '@/core/ownKey';
import { fmtDur } from '@/core/time/rideFormat';
import { type LiveStats } from '@/recording';

// What can stand in the four tiles of the panel, and what does.

export type TileValue = { l: string; v: string; u: string };

/** Progress along the followed route. */
export type RouteProgress = {
  /** Metres. */
  left: number | null;
  pct: number | null;
  /** Seconds to the end. */
  eta: number | null;
};

export type TileInputs = Pick<LiveStats, 'distM' | 'curKmh' | 'maxKmh' | 'gainM' | 'lossM' | 'ele'> & {
  /** Decimal points are shown as commas. */
  comma: boolean;
  km: string;
  avgKmh: string;
  movingSec: number;
  movingM: number;
  totalSec: number;
  /** Beats per minute, from the watch. */
  hr: number | null;
  gLeft: number | null;
  gPct: number | null;
  gEta: number | null;
  now: number;
};

type Around = {
  comma: boolean;
  now: number;
  heartRate?: number | null;
  progress?: RouteProgress | null;
};

/** What was ridden in the time in motion: a gap without fixes adds to the distance alone. */
export const metresInMotion = ({ distM, silentM = 0 }: Pick<LiveStats, 'distM' | 'silentM'>): number =>
  distM - silentM;

export function tileInputs(stats: LiveStats, { comma, now, heartRate = null, progress }: Around): TileInputs {
  const { distM, elapsedMs, totalMs } = stats;
  const movingSec = elapsedMs / 1000;
  const movingM = metresInMotion(stats);
  return {
    ...stats,
    comma,
    km: (distM / 1000).toFixed(distM < 10_000 ? 2 : 1),
    avgKmh: (movingSec > 0 ? (movingM / movingSec) * 3.6 : 0).toFixed(1),
    movingSec,
    movingM,
    totalSec: totalMs / 1000,
    hr: heartRate,
    gLeft: progress?.left ?? null,
    gPct: progress?.pct ?? null,
    gEta: progress?.eta ?? null,
    now,
  };
}

export const decC = (value: string, comma: boolean): string => (comma ? value.replace('.', ',') : value);

/** The rest of a way: kilometres with one decimal, the last of them in tens of metres. */
export function fmtLeft(metres: number | null | undefined, comma = false): { v: string; u: string } {
  if (metres == null) return { v: '—', u: 'км' };
  if (metres >= 1000) return { v: decC((metres / 1000).toFixed(1), comma), u: 'км' };
  return { v: String(Math.round(metres / 10) * 10), u: 'м' };
}

const whole = (value: number | null): string => (value === null ? '—' : String(Math.round(value)));

function paceOf({ movingSec, movingM }: TileInputs): string {
  const secondsPerKm = movingM >= 200 ? Math.round(movingSec / (movingM / 1000)) : 0;
  return secondsPerKm > 0 && secondsPerKm < 3600 ? fmtDur(secondsPerKm) : '—';
}

/** Without a leading zero: no formatter of the ru-RU locale leaves it out. */
function clockOf({ now }: TileInputs): string {
  const at = new Date(now);
  return `${at.getHours()}:${String(at.getMinutes()).padStart(2, '0')}`;
}

type Tile = { l: string; u?: string; v: (inputs: TileInputs) => string | { v: string; u: string } };

const TILES = {
  dist: { l: 'Дистанция', u: 'км', v: ({ km }) => km },
  speed: { l: 'Скорость', u: 'км/ч', v: ({ curKmh }) => whole(curKmh) },
  avg: {
    l: 'Средняя',
    u: 'км/ч',
    v: ({ avgKmh, movingSec, movingM }) => (movingSec > 30 && movingM >= 50 ? avgKmh : '—'),
  },
  max: { l: 'Максимум', u: 'км/ч', v: ({ maxKmh }) => whole(maxKmh || null) },
  gain: { l: 'Набор', u: 'м ↑', v: ({ gainM }) => whole(gainM) },
  loss: { l: 'Сброс', u: 'м ↓', v: ({ lossM }) => whole(lossM) },
  ele: { l: 'Высота', u: 'м', v: ({ ele }) => whole(ele) },
  pace: { l: 'Темп', u: 'мин/км', v: paceOf },
  moving: { l: 'В движении', v: ({ movingSec }) => fmtDur(movingSec) },
  total: { l: 'Всего', v: ({ totalSec }) => fmtDur(totalSec) },
  hr: { l: 'Пульс', u: 'уд/мин', v: ({ hr }) => whole(hr || null) },
  clock: { l: 'Время', v: clockOf },
  left: { l: 'Осталось', v: ({ gLeft }) => fmtLeft(gLeft) },
  pct: { l: 'Пройдено', u: '%', v: ({ gPct }) => whole(gPct) },
  eta: { l: 'До конца', v: ({ gEta }) => (gEta === null ? '—' : fmtDur(gEta)) },
} satisfies Record<string, Tile>;

export type TileKind = keyof typeof TILES;
/** In the order of the picker. */
export const TILE_KINDS = Object.keys(TILES) as TileKind[];

export function tileOf0(kind: string, inputs: TileInputs): TileValue {
  const tile = own<Tile>(TILES, kind);
  if (!tile) return { l: '', v: '—', u: '' };
  const value = tile.v(inputs);
  return { l: tile.l, ...(typeof value === 'string' ? { v: value, u: tile.u ?? '' } : value) };
}

export function tileOf(kind: string, inputs: TileInputs): TileValue {
  const tile = tileOf0(kind, inputs);
  return { ...tile, v: decC(tile.v, inputs.comma) };
}

export type ChosenTiles = [TileKind, TileKind, TileKind, TileKind];
export const DEFAULT_TILES: ChosenTiles = ['dist', 'speed', 'avg', 'gain'];

/** The choice as it was stored; the usual four when there is none, or one that this version does not know. */
export function parseTiles(stored: string | null): ChosenTiles {
  try {
    const kinds: unknown = JSON.parse(stored ?? '');
    const isChoice = Array.isArray(kinds) && kinds.length === 4 && kinds.every((kind) => own(TILES, kind));
    if (isChoice) return kinds as ChosenTiles;
  } catch {
    // As if nothing had been stored.
  }
  return DEFAULT_TILES;
}
