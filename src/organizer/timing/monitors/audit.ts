import { listOf } from '@/core/api/record';
import { own } from '@/core/ownKey';
import { dotted } from '@/core/text/names';
import { fmtClock } from '@/core/time/clock';
import { classLabel } from '@/events/classes';
import { C } from '@/ui/theme';

import { type MarksAuditIssue, type MarksAuditItem } from './records';

// How a difference between a marshal's mark and a rider's track is put into words.

/** A lap too many after the finish changes no result. */
export const needsLook = ({ noData, issues }: MarksAuditItem): boolean =>
  Boolean(noData) || listOf(issues).some(({ kind }) => kind !== 'EXTRA_AFTER_FINISH');

export const riderFacts = ({ className, marks, gpsPasses, noData, source }: MarksAuditItem): string =>
  dotted(
    classLabel(className),
    `отметок ${marks ?? 0}`,
    `проездов по GPS ${noData ? '—' : (gpsPasses ?? 0)}`,
    source === 'LIVE' && 'трек неполный',
  );

const shift = ({ deltaSec }: MarksAuditIssue) => `${Number(deltaSec) > 0 ? '+' : ''}${deltaSec ?? 0} с`;
const fromLine = ({ distM }: MarksAuditIssue) => `${distM ?? '—'} м от створа`;
const ofPass = (issue: MarksAuditIssue) => `GPS ${fmtClock(issue.gpsAt)} · ${fromLine(issue)}`;
const ofMark = ({ markAt }: MarksAuditIssue) => `отметка ${fmtClock(markAt)}`;

type Kind = { label: string; color: string; detail: (issue: MarksAuditIssue) => string };

const UNKNOWN: Kind = { label: 'Отметка расходится с GPS', color: C.gold, detail: ofPass };
const KINDS: Record<string, Kind> = {
  PASS_NO_MARK: { label: 'Проезд без отметки', color: C.red, detail: ofPass },
  MARK_NO_PASS: { label: 'Отметка без проезда по GPS', color: C.gold, detail: ofMark },
  SHIFT: {
    ...UNKNOWN,
    detail: (issue) => `${ofMark(issue)} · GPS ${fmtClock(issue.gpsAt)} (${shift(issue)})`,
  },
  EXTRA_AFTER_FINISH: { label: 'Проезд после финиша (лишний круг)', color: C.mu2, detail: ofPass },
};

export function issueLook(issue: MarksAuditIssue) {
  const { label, color, detail } = own(KINDS, issue.kind) ?? UNKNOWN;
  return { label: dotted(label, issue.lap && `круг ${issue.lap}`), color, detail: detail(issue) };
}

export const askToAdd = (number: number | string, issue: MarksAuditIssue) => ({
  title: `Добавить проезд №${number}?`,
  body: `Финиш по GPS в ${fmtClock(issue.gpsAt)} (${fromLine(issue)}). Отметка добавится этим временем, круги и итог пересчитаются.`,
  confirmLabel: 'Добавить',
});

export const askToMove = (number: number | string, issue: MarksAuditIssue) => ({
  title: `Перенести отметку №${number}?`,
  body: `Круг ${issue.lap ?? '—'}: маршал отметил ${fmtClock(issue.markAt)}, по GPS проезд ${fmtClock(issue.gpsAt)} (${shift(issue)}). Поставить время по GPS?`,
  confirmLabel: 'Перенести',
});
