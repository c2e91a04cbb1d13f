import { counted } from '@/core/text/numbers';

/** The kilometres of a track's or a spot's page, without the unit: "9.4", "13". */
export const pageKm = (metres?: number | null): string =>
  metres ? (metres / 1000).toFixed(metres < 10_000 ? 1 : 0) : '0';

export const tracksText = (n: number): string => counted(n, 'трек', 'трека', 'треков');
/** Those who have ridden a track. */
export const rodeText = (n: number): string => counted(n, 'проехал', 'проехали', 'проехали');

export const starsText = (rating?: number | null): string => (rating ? `★ ${rating.toFixed(1)}` : '');

/** By the country's code: its name, and the form after «в». */
export const COUNTRIES: Record<string, { name: string; in: string }> = {
  RU: { name: 'Россия', in: 'России' },
  BY: { name: 'Беларусь', in: 'Беларуси' },
  TR: { name: 'Турция', in: 'Турции' },
  KZ: { name: 'Казахстан', in: 'Казахстане' },
  GE: { name: 'Грузия', in: 'Грузии' },
};
