import { own } from '@/core/ownKey';
import { dotted, matches } from '@/core/text/names';
import { C, HUE, tone } from '@/ui/theme';

import { type RaceResultRow } from '../records';
import { fmtSec } from '../times';
import { tableClass } from './classes';
import { unpenalisedMisses } from './timeline';

export type Filters = { search: string; classCode: string | null; problems: boolean };
export const NO_FILTERS: Filters = { search: '', classCode: null, problems: false };

type Ranked = { row: RaceResultRow; place?: number | null; gap?: number | null };

export type TableLine =
  | { kind: 'head'; key: string; title: string; color: string; counts: string }
  | ({ kind: 'row'; key: string } & Ranked);

export const hasTime = (row: RaceResultRow): boolean =>
  row.status === 'FINISHED' && row.effectiveTimeSec != null;

export const isOverLimit = (row: RaceResultRow): boolean =>
  hasTime(row) && Number(row.time_bar_min) > 0 && row.effectiveTimeSec! > Number(row.time_bar_min) * 60;

export const classCodes = (rows: readonly RaceResultRow[]): string[] => [
  ...new Set(rows.flatMap(({ class_name }) => class_name || [])),
];

/** Who is still out on the course is no problem in a race, but holds up a qualification's start list. */
const isProblem = (row: RaceResultRow, isRace: boolean) =>
  row.status === 'DNF' ||
  row.status === 'DSQ' ||
  (!isRace && row.status === 'RUNNING') ||
  unpenalisedMisses(row).length > 0;

function section(key: string, title: string, color: string, ranked: Ranked[]): TableLine[] {
  const finished = ranked.filter(({ row }) => row.status === 'FINISHED').length;
  return [
    {
      kind: 'head',
      key: `class ${key}`,
      title,
      color,
      counts: `финишировало ${finished} / ${ranked.length}`,
    },
    ...ranked.map((one): TableLine => ({ kind: 'row', key: String(one.row.id), ...one })),
  ];
}

function raceLines(rows: RaceResultRow[]): TableLine[] {
  const byClass = new Map<string, Ranked[]>();
  for (const row of rows) {
    const code = row.class_name || '—';
    if (!byClass.has(code)) byClass.set(code, []);
    byClass.get(code)!.push({ row, place: row.place, gap: row.gapSec });
  }
  return [...byClass].flatMap(([code, ranked]) => {
    const known = tableClass(code);
    return section(code, known?.label ?? code, known?.color ?? C.acc, ranked);
  });
}

/** Ranked among the rows that are shown: with a class chosen, these are the places in that class. */
function qualificationLines(rows: RaceResultRow[]): TableLine[] {
  const timed = rows.filter(hasTime).sort((a, b) => a.effectiveTimeSec! - b.effectiveTimeSec!);
  return section('all', 'Общая ведомость', C.acc, [
    ...timed.map((row, i) => ({
      row,
      place: i + 1,
      gap: row.effectiveTimeSec! - timed[0]!.effectiveTimeSec!,
    })),
    ...rows.filter((row) => !hasTime(row)).map((row) => ({ row })),
  ]);
}

export function tableLines(rows: readonly RaceResultRow[], isRace: boolean, filters: Filters): TableLine[] {
  const { search, classCode, problems } = filters;
  const shown = rows.filter(
    (row) =>
      (!classCode || row.class_name === classCode) &&
      matches(search, row.participant_name) &&
      (!problems || isProblem(row, isRace)),
  );
  return isRace ? raceLines(shown) : qualificationLines(shown);
}

const UNFINISHED: Record<string, { text: string; color: string }> = {
  RUNNING: { text: 'В пути', color: C.gold },
  DNF: { text: 'Сошёл', color: C.mu2 },
  DSQ: { text: 'Дисквал.', color: C.red },
};

export const timeCell = (row: RaceResultRow): { text: string; color: string } =>
  row.status === 'FINISHED'
    ? { text: fmtSec(row.effectiveTimeSec), color: tone(HUE.green, C.grn) }
    : (own(UNFINISHED, row.status) ?? { text: '—', color: C.gold });

export const riderLine = (row: RaceResultRow, isRace: boolean): string =>
  dotted(
    row.start_number && `#${row.start_number}`,
    row.bike,
    tableClass(row.class_name)?.label,
    !isRace && (row.attempts ?? 0) > 1 && `${row.attempts} поп.`,
  );
