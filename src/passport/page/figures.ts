import { listOf } from '@/core/api/record';
import { own } from '@/core/ownKey';
import { dotted } from '@/core/text/names';
import { plural, counted } from '@/core/text/numbers';
import { shortDate } from '@/core/time/dates';
import { type IconName } from '@/ui/Icon';
import { C, HUE, tone } from '@/ui/theme';

import { type PassportOuting, type PassportStats, type PassportVehicle } from '../records';

// What a passport says in numbers. A figure that is 0 or missing is left out everywhere.

export type Figure = { icon: IconName; value: number; label: string; color: string; sign?: string };
export type Label = string | readonly [one: string, few: string, many: string];
type Candidate = [
  value: number | null | undefined,
  icon: IconName,
  label: Label,
  color?: string,
  sign?: string,
];

export const OUTINGS = ['выезд', 'выезда', 'выездов'] as const;
export const RACES = ['гонка', 'гонки', 'гонок'] as const;
export const REGIONS = ['регион', 'региона', 'регионов'] as const;
const PODIUMS = ['подиум', 'подиума', 'подиумов'] as const;
const TOURS = ['тур', 'тура', 'туров'] as const;

export const labelFor = (value: number, label: Label): string =>
  typeof label === 'string' ? label : plural(value, ...label);

const figures = (...candidates: Candidate[]): Figure[] =>
  candidates.flatMap(([value, icon, label, color = C.acc, sign]) =>
    value ? { value, icon, color, sign, label: labelFor(value, label) } : [],
  );

export const seasonTiles = ({ summary, stats }: PassportStats): Figure[] =>
  figures(
    [summary?.km, 'navigate', 'км за всё время'],
    [summary?.hours, 'time', ['час в седле', 'часа в седле', 'часов в седле']],
    [summary?.outings, 'trail-sign', OUTINGS],
    [stats?.races, 'flag', RACES],
    [stats?.tours, 'map', TOURS],
    [summary?.podiums, 'trophy', PODIUMS],
  ).slice(0, 4);

export const sportChips = ({ summary, stats, user }: PassportStats): Figure[] =>
  figures(
    [
      stats?.races,
      'flag',
      dotted(plural(stats?.races ?? 0, ...RACES), stats?.racesFinished && `${stats.racesFinished} финиш.`),
    ],
    [summary?.podiums, 'trophy', PODIUMS, C.gold],
    [stats?.trainings, 'fitness', ['тренировка', 'тренировки', 'тренировок'], C.blu],
    [stats?.tours, 'map', TOURS, C.pur],
    [
      summary?.tracksPublished,
      'git-branch',
      ['трек на карте', 'трека на карте', 'треков на карте'],
      '#22d3ee',
    ],
    [stats?.rating ?? user?.rating, 'star', 'рейтинг', C.gold],
  );

export const reachItems = ({ summary }: PassportStats): Figure[] =>
  figures(
    [summary?.reach90?.views, 'eye', ['просмотр', 'просмотра', 'просмотров']],
    [summary?.reach90?.followers, 'person-add', ['подписчик', 'подписчика', 'подписчиков'], C.acc, '+'],
    [summary?.reach90?.outings, 'navigate', OUTINGS],
    [summary?.reach90?.posts, 'grid', ['публикация', 'публикации', 'публикаций']],
  );

export function factsLine({ summary, motorcycles }: PassportStats): string {
  const regions = summary?.citiesCount;
  return [summary?.km && `${summary.km} км`, regions && counted(regions, ...REGIONS), motorcycles?.[0]?.name]
    .filter(Boolean)
    .join('  ·  ');
}

export const regionLine = ({ summary, user }: PassportStats): string =>
  dotted(...listOf(summary?.cities).slice(0, 4)) || user?.city || '';

type Look = { icon: IconName; color: string; label: string };

const RIDE: Look = { icon: 'bicycle', color: tone('#f97316', '#ac571c'), label: 'Поездка' };
const OUTING_KINDS: Record<string, Look> = {
  RACE: { icon: 'flag', color: C.acc, label: 'Гонка' },
  TRAINING: { icon: 'fitness', color: HUE.blue, label: 'Тренировка' },
  TOUR: { icon: 'map', color: C.pur, label: 'Тур' },
  FRIENDLY: { icon: 'people', color: HUE.green, label: 'Выезд' },
  FESTIVAL: { icon: 'sparkles', color: C.gold, label: 'Фестиваль' },
};
export const kindOf = ({ type }: PassportOuting): Look => own(OUTING_KINDS, type) ?? RIDE;

const VEHICLE_HEALTH: Record<string, Look> = {
  ok: { icon: 'checkmark-circle', color: HUE.green, label: 'В порядке' },
  attention: { icon: 'alert-circle', color: C.gold, label: 'Требует ТО' },
};
export const healthOf = (health?: string | null): Look =>
  own(VEHICLE_HEALTH, health) ?? { icon: 'ellipse-outline', color: C.mu2, label: 'Нет данных' };

const fmtDate = (date?: string | null) => shortDate(date) || '—';

export const outingLine = (outing: PassportOuting): string =>
  dotted(kindOf(outing).label, outing.city, fmtDate(outing.date));

export const vehicleLine = ({ motoHours, lastService }: PassportVehicle): string =>
  `${motoHours ? counted(Math.round(motoHours), 'моточас', 'моточаса', 'моточасов') : 'наработка не указана'} · ТО: ${fmtDate(lastService)}`;
