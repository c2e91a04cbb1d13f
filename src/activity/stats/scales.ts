import { C, HUE, tone } from '@/ui/theme';

/** What a track is coloured by; null is the plain track. */
export type TrackMode = 'speed' | 'grade' | 'hr' | 'tech' | null;
/** Kilometre, counted from 1 → its technicality, 0 to 10. */
export type TechByKm = Record<number, number>;

export type ScaleStep = { max: number; color: string; label: string };
export type Scale = readonly ScaleStep[];

export const ACCENT = C.acc;
export const NO_VALUE = C.mu2;
export const OUT_OF_WINDOW = tone('#39404d', '#c5bfb3');

const UNBOUNDED = 1e9;

/** Per cent of the highest heart rate. */
export const HR_ZONES: Scale = [
  { max: 60, color: HUE.blue, label: 'разминка' },
  { max: 70, color: tone('#0ea5a5', '#147b7b'), label: 'лёгкая' },
  { max: 80, color: C.gold, label: 'рабочая' },
  { max: UNBOUNDED, color: C.red, label: 'тяжёлая' },
];

/** Kilometres an hour. */
export const SPEED_SCALE: Scale = [
  { max: 8, color: HUE.blue, label: '<8' },
  { max: 20, color: HUE.green, label: '8–20' },
  { max: 35, color: C.gold, label: '20–35' },
  { max: 50, color: C.acc, label: '35–50' },
  { max: UNBOUNDED, color: C.red, label: '50+' },
];

/** Per cent; downhill is negative. */
export const GRADE_SCALE: Scale = [
  { max: -15, color: HUE.blue, label: 'спуск 15%+' },
  { max: -6, color: tone('#38bdf8', '#19749c'), label: 'спуск' },
  { max: 6, color: C.mu, label: 'ровно' },
  { max: 15, color: C.acc, label: 'подъём' },
  { max: UNBOUNDED, color: C.red, label: 'подъём 15%+' },
];

export const TECH_SCALE: Scale = [
  { max: 2, color: tone('#7a3517', '#ec9468'), label: '0–2' },
  { max: 4, color: tone('#b04618', '#e46c37'), label: '2–4' },
  { max: 6, color: tone('#e8501a', '#cf4d17'), label: '4–6' },
  { max: 8, color: tone('#ff8a57', '#a03a10'), label: '6–8' },
  { max: UNBOUNDED, color: tone('#ffc4a6', '#6a250a'), label: '8–10' },
];

const SCALES = { speed: SPEED_SCALE, grade: GRADE_SCALE, hr: HR_ZONES, tech: TECH_SCALE };

export const scaleFor = (trackMode: TrackMode): Scale => SCALES[trackMode ?? 'grade'];

/** A value on a bound takes the lower step. */
export function pickColor(scale: Scale, value: number): string {
  let step = 0;
  while (step < scale.length - 1 && !(value <= scale[step]!.max)) step++;
  return scale[step]!.color;
}

export const techColor = (value: number): string => pickColor(TECH_SCALE, value);

/** The technicality at that many metres from the start; NaN where the score names none. */
export const techAt = (techByKm: TechByKm | null | undefined, metres: number): number =>
  techByKm?.[Math.floor(metres / 1000) + 1] ?? NaN;
