import { type Id, listOf, type Sent } from '@/core/api/record';
import { own } from '@/core/ownKey';
import { dotted } from '@/core/text/names';
import { digitsOnly, plural } from '@/core/text/numbers';
import { classLabel } from '@/events/classes';
import { LINE_COLOR } from '@/race/course/conformance';
import { type CandidateStatus, type CandidateType } from '@/race/course/records';
import { C, HUE } from '@/ui/theme';

import { fmtPenalty } from './shortcuts';

// One rider's day against the reference, in a line or two.

export type ConformanceSummary = { id: Id; registration_id: Id } & Sent<{
  start_number: number;
  rider_name: string;
  class_name: string;
  /** "RECORDED", or "LIVE" until the full track has arrived. */
  source: string;
  /** Only "NO_DATA" is read. */
  status: string;
  coverage_pct: number;
  /** null for a lap without data. */
  lap_coverage: (number | null)[];
  candidates: Sent<{
    type: CandidateType;
    status: CandidateStatus;
    suggest_penalty_sec: number;
    detail: Sent<{ lap: number }>;
  }>[];
}>;

/** `missedMinM`: a skipped piece shorter than this is noise. */
export type ConformanceDay = Sent<{ items: ConformanceSummary[]; missedMinM: number }>;

/** In whole per cent; null without data. */
export const coverageOf = ({ status, coverage_pct }: ConformanceSummary): number | null =>
  status === 'NO_DATA' || coverage_pct == null ? null : Math.round(coverage_pct);

/** Whoever has ridden that much has ridden the course. */
const WHOLE_PCT = 90;

export const coverageColor = (coverage: number | null): string =>
  coverage === null ? C.mu2 : coverage >= WHOLE_PCT ? HUE.green : coverage >= 60 ? C.gold : LINE_COLOR.miss;

export const shortcutsOf = ({ candidates }: ConformanceSummary, status: CandidateStatus) =>
  listOf(candidates).filter((one) => one.type === 'SHORTCUT' && one.status === status);

export const classLine = ({ class_name, source }: ConformanceSummary): string =>
  dotted(classLabel(class_name), own({ RECORDED: 'запись', LIVE: 'трансляция' }, source) ?? '—');

export function statusLine(row: ConformanceSummary): { text: string; color: string } {
  const coverage = coverageOf(row);
  if (coverage === null) return { text: 'Нет данных GPS', color: C.mu2 };
  const pending = shortcutsOf(row, 'PENDING');
  if (!pending.length) {
    const accepted = shortcutsOf(row, 'ACCEPTED').length;
    if (accepted) return { text: `✓ Применено штрафов: ${accepted}`, color: HUE.green };
    return coverage >= WHOLE_PCT
      ? { text: 'Соответствует', color: HUE.green }
      : { text: 'Срезок не найдено', color: C.mu2 };
  }
  const count = `${pending.length} ${plural(pending.length, 'срезка', 'срезки', 'срезок')}`;
  const laps = [...new Set(pending.flatMap(({ detail }) => detail?.lap || []))].sort((a, b) => a - b);
  const where = laps.length ? ` на ${laps.length > 1 ? 'кругах' : 'круге'} ${laps.join(', ')}` : '';
  const seconds = pending.reduce((sum, one) => sum + (Number(one.suggest_penalty_sec) || 0), 0);
  return { text: `${count}${where} · предложено ${fmtPenalty(seconds)}`, color: C.gold };
}

export function lapsLine({ lap_coverage }: ConformanceSummary): string | null {
  const laps = listOf(lap_coverage).map((share) => (share === null ? '—' : `${share}%`));
  return laps.length > 1 ? `Круги: ${laps.join(' · ')}` : null;
}

/** Metres, of the typed digits alone: "1 500" is 1500. null when it is out of range. */
export function readThreshold(text: string | null): number | null {
  const metres = Number(digitsOnly(text ?? ''));
  return metres >= 50 && metres <= 5000 ? metres : null;
}
