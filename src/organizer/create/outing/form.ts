import { apiPath } from '@/core/api/apiPath';
import { write } from '@/core/api/write';
import { dotted } from '@/core/text/names';
import { fmtDateRu, fmtDateShort, fmtDayMonth } from '@/core/time/civilDay';
import { zonedWallToUtcISO } from '@/core/time/zones';
import { type OutingInfo } from '@/events/records/outing';
import { type LatLng } from '@/geo/distance';

import { NOWHERE, type Where } from '../form';
import { type CoverImage, uploadTourPhoto } from '../links/requests';

// An outing is a friendly ride or a training: one day, one meeting point, perhaps a route.

export type Decoration = {
  /** The address of the uploaded cover. */
  cover: string;
  /** Picked, and not yet uploaded. */
  coverLocal?: CoverImage | null;
  tagline: string;
  rows: { title: string; text: string }[];
  /** A training has none. */
  levels: string[];
};

export type OutingForm = Where & {
  /** Empty: the automatic one. */
  title: string;
  date: string;
  meetingTime: string;
  description: string;
  outing: Decoration;
};

export type PickedRoute = { name: string; points: LatLng[]; km: number };

export const emptyOuting = (): OutingForm => ({
  ...NOWHERE,
  title: '',
  date: '',
  meetingTime: '',
  description: '',
  outing: { cover: '', tagline: '', rows: [], levels: [] },
});

type Noun = 'Выезд' | 'Тренировка';

/** «Выезд 1 мая» */
export const autoTitle = (noun: Noun, date: string): string => `${noun} ${fmtDayMonth(date)}`.trim();

/** Earlier versions of the app wrote the date in other ways. */
export const isAutoTitle = (noun: Noun, title: string | null | undefined, date: string): boolean =>
  Boolean(date) &&
  [fmtDayMonth(date), fmtDateRu(date), ...(noun === 'Тренировка' ? [date] : [])].some(
    (day) => title === `${noun} ${day}`,
  );

export const startOf = ({ date, meetingTime, timezone }: OutingForm) =>
  zonedWallToUtcISO(date, meetingTime || null, timezone);

export const summaryOf = ({ date, meetingTime, city }: OutingForm): string =>
  dotted(fmtDateShort(date), meetingTime, city.trim());

export const NO_REGION = 'Укажите точку сбора или выберите регион — по нему определяется часовой пояс';
export const NOT_READY = 'Укажите дату и точку сбора';

export const outingPayload = ({ cover, tagline, rows, levels }: Decoration) => ({
  cover,
  tagline: tagline.trim(),
  rows: rows
    .map(({ title, text }) => ({ title: title.trim(), text: text.trim() }))
    .filter(({ title, text }) => title && text),
  levels: levels.filter(Boolean),
});

/** Whether there is anything to store. */
export function isDecorated(outing: Decoration): boolean {
  const { tagline, rows, levels } = outingPayload(outing);
  return Boolean(outing.coverLocal || tagline || rows.length || levels.length);
}

/** The parts of the card «Дополнительно» in which something has been entered, finished or not. */
export function filledExtras({ description, outing }: OutingForm, hasRoute: boolean): string[] {
  const begun = outing.cover || isDecorated(outing) || outing.rows.some(({ title, text }) => title || text);
  return [description.trim() && 'описание', hasRoute && 'маршрут', begun && 'оформление'].filter(
    (part) => typeof part === 'string' && part !== '',
  ) as string[];
}

/** Tells one route from another. */
export const routeMark = ({ name, km, points }: PickedRoute) => [name, km, points.length];

export const sendRoute = (eventId: string, { name, points, km }: PickedRoute) =>
  write.post(apiPath`/events/${eventId}/friendly-route`, { name, points, distanceKm: km || undefined });

export async function sendDecoration(eventId: string, info: OutingInfo, coverLocal?: CoverImage | null) {
  const cover = coverLocal ? (await uploadTourPhoto(eventId, coverLocal)).url : info.cover;
  await write.patch(apiPath`/events/${eventId}`, { outingInfo: { ...info, cover } });
}
