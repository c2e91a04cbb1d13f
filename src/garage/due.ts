import { formatDate } from '@/core/time/dates';
import { C } from '@/ui/theme';

import { hoursText } from './format';
import { type MaintenanceReminder, type VehicleRecord } from './records';

export const DUE_SOON_HOURS = 5;
export const DUE_SOON_DAYS = 14;
const DAY_MS = 86_400_000;

export const OVERDUE = 0;
export const SOON = 1;
export const LATER = 2;
type Rank = typeof OVERDUE | typeof SOON | typeof LATER;

/** `key` orders the works of one rank: the engine hours that are left, or the days. */
export type DueInfo = { txt: string; color: string; rank: Rank; key: number };

const COLORS = { [OVERDUE]: C.acc, [SOON]: C.gold, [LATER]: C.mu };
const rated = (rank: Rank, key: number, txt: string): DueInfo => ({ txt, color: COLORS[rank], rank, key });

function byHours(left: number): DueInfo {
  if (left > DUE_SOON_HOURS) return rated(LATER, left, `через ${hoursText(left)}`);
  if (left > 0) return rated(SOON, left, `осталось ${hoursText(left)}`);
  return rated(OVERDUE, left, left > -0.05 ? 'срок наступил' : `просрочено на ${hoursText(-left)}`);
}

function byDate(due: number, now: number): DueInfo {
  const days = Math.ceil((due - now) / DAY_MS) || 0; // not −0
  if (days <= 0) return rated(OVERDUE, days, 'срок прошёл');
  const isThisYear = new Date(due).getFullYear() === new Date(now).getFullYear();
  const day = formatDate(due, { day: 'numeric', month: 'short', ...(!isThisYear && { year: 'numeric' }) });
  return rated(days <= DUE_SOON_DAYS ? SOON : LATER, days, `до ${day}`);
}

/** Engine hours count before the date. A work with neither has no rating. */
export function dueInfo(work: MaintenanceReminder | null | undefined, now = new Date()): DueInfo | null {
  if (work?.dueInHours != null) return byHours(work.dueInHours);
  const due = Date.parse(work?.dueDate ?? '');
  return Number.isNaN(due) ? null : byDate(due, now.getTime());
}

/** Overdue, or about to be. */
export const isDueSoon = (work: MaintenanceReminder): boolean => (dueInfo(work)?.rank ?? LATER) < LATER;

/** A vehicle's works by urgency. */
export function dueState({ reminders }: Pick<VehicleRecord, 'reminders'>, now = new Date()) {
  const works = Array.isArray(reminders) ? reminders : [];
  const pairs = works
    .flatMap((r) => {
      const d = dueInfo(r, now);
      return d ? { r, d } : [];
    })
    .sort((a, b) => a.d.rank - b.d.rank || a.d.key - b.d.key);
  const ofRank = (rank: Rank) => pairs.filter(({ d }) => d.rank === rank).map(({ r }) => r);
  return { overdue: ofRank(OVERDUE), soon: ofRank(SOON), next: pairs[0] ?? null, hasPlan: works.length > 0 };
}
