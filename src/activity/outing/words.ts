import { listOf } from '@/core/api/record';
import { own } from '@/core/ownKey';
import { dotted } from '@/core/text/names';
import { counted } from '@/core/text/numbers';
import { formatDate } from '@/core/time/dates';
import { fmtDateTime, fmtDur, paceStr } from '@/core/time/rideFormat';
import { eventMeta } from '@/events/vocabulary';
import { pointsText } from '@/geo/pointsText';
import { type IconName } from '@/ui/Icon';

import { type MyEventRide, type OutingRecord, type RideSource } from '../records';
import { dayLabel, kmLabel } from '../rides';
import { kmh } from '../stats/axis';
import { type RideStats } from '../stats/rideStats';

export const outingType = ({ _type, event }: OutingRecord) => _type ?? event?.type;

export function typeLabel(record: OutingRecord): string | undefined {
  const type = outingType(record);
  return type ? eventMeta(type).label : undefined;
}

/** Without the unit: "4.57", "12.3". */
export const kmText = ({ distanceM }: OutingRecord): string =>
  distanceM ? (distanceM / 1000).toFixed(distanceM < 10_000 ? 2 : 1) : '0';

/** "5 мая 2026 г.". A bare day is the same day wherever the phone is. */
export function longDate({ startedAt, _dateOnly }: OutingRecord): string {
  const at = Date.parse(startedAt ?? '');
  if (Number.isNaN(at)) return '';
  return formatDate(at, { day: 'numeric', month: 'long', year: 'numeric' }, _dateOnly ? 'UTC' : undefined);
}

/** The line under the title; `byWatch` follows a watch's icon. */
export function dateLine(record: OutingRecord, isEvent: boolean): { text: string; byWatch?: string } {
  const { source, hrSource, startedAt } = record;
  // An event's hour is that of its own zone, which its result does not tell.
  const text = isEvent ? dotted(typeLabel(record), longDate(record)) : fmtDateTime(startedAt);
  if (source === 'WATCH') return { text, byWatch: ' с часов' };
  if (hrSource === 'watch') return { text, byWatch: ' пульс с часов' };
  return { text: dotted(text, !isEvent && own(OTHER_SOURCES, source)?.recorded) };
}

type SourceWords = { kind: string; name: string; recorded: string; icon: IconName };

const PHONE: SourceWords = {
  kind: 'телефон',
  name: 'Телефон',
  recorded: 'записана телефоном',
  icon: 'phone-portrait-outline',
};
const OTHER_SOURCES: Record<string, SourceWords> = {
  WATCH: { kind: 'часы', name: 'Часы', recorded: 'записана часами', icon: 'watch-outline' },
  IMPORT: { kind: 'файл', name: 'Файл', recorded: 'импорт файла', icon: 'document-outline' },
};
const wordsOf = ({ source }: Pick<RideSource, 'source'>) => own(OTHER_SOURCES, source) ?? PHONE;

/** After "из". */
export const sourcesText = (n: number): string => counted(n, 'источника', 'источников', 'источников');

export function sourcesLine(record: OutingRecord): string | null {
  const sources = listOf(record.sources);
  if (sources.length < 2) return null;
  const kinds = new Set(sources.map((source) => wordsOf(source).kind));
  return `Собрано из ${sourcesText(sources.length)}: ${[...kinds].join(' + ')}`;
}

export function sourceRow(source: RideSource) {
  const { icon, name } = wordsOf(source);
  const end = Date.parse(source.endedAt ?? '');
  const until = Number.isNaN(end) ? '' : ` → ${formatDate(end, { hour: '2-digit', minute: '2-digit' })}`;
  return {
    icon,
    label: (source.source === 'IMPORT' && source.filename) || name,
    sub: dotted(
      fmtDateTime(source.startedAt) + until,
      kmLabel(source.distanceM),
      pointsText(source.pointCount ?? 0),
    ),
  };
}

export const eventRideRow = (ride: MyEventRide) => ({
  label: dotted(dayLabel(ride.startedAt), kmLabel(ride.distanceM) || '0.0 км'),
  sub: wordsOf(ride).recorded,
});

/** Under a minute in motion says too little: the whole duration stands in. */
const hasMoved = ({ movingSec }: Pick<RideStats, 'movingSec'>) => movingSec > 60;

type Motion = Pick<RideStats, 'movingSec' | 'movingM'>;

/** In motion, over the same steps: a sparse import has metres whose seconds nobody knows. */
export function averageSpeed({ distanceM, durationS }: OutingRecord, stats: Motion): string {
  const [metres, seconds] = hasMoved(stats) ? [stats.movingM, stats.movingSec] : [distanceM, durationS];
  return (metres && seconds ? kmh(metres, seconds) : 0).toFixed(1);
}

export type Tile = { val: string; lbl: string; accent?: boolean };

export const startNumberText = ({ _startNumber }: OutingRecord) => (_startNumber ? `#${_startNumber}` : '—');

export function tilesOf(record: OutingRecord, stats: Motion & Pick<RideStats, 'maxKmh'>): Tile[] {
  const hours = Number(record._motoHours) > 0 ? Number(record._motoHours).toFixed(1) : null;
  if (outingType(record) === 'RACE') {
    return [
      { val: startNumberText(record), lbl: 'номер' },
      { val: hours ?? '—', lbl: 'моточасы' },
      { val: String(record._race?.position || '—'), lbl: 'место', accent: true },
    ];
  }
  const time = hasMoved(stats)
    ? { val: fmtDur(stats.movingSec), lbl: 'в движении' }
    : { val: paceStr(record.durationS, record.distanceM), lbl: 'мин на км' };
  return [
    { val: averageSpeed(record, stats), lbl: 'средняя в движении' },
    { val: String(stats.maxKmh || '—'), lbl: 'макс, км/ч', accent: true },
    hours ? { val: hours, lbl: 'моточасы' } : time,
  ];
}
