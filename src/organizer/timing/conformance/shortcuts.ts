import { type ConformanceCandidate } from '@/race/course/records';

// What a shortcut costs, and why.

/** "7 мин", "1 ч 0 мин" */
export function fmtPenalty(seconds: number | null | undefined): string {
  const minutes = Math.round((seconds ?? 0) / 60);
  return minutes < 60 ? `${minutes} мин` : `${Math.floor(minutes / 60)} ч ${minutes % 60} мин`;
}

export const basisText = ({ basis, peerSec, peers }: ConformanceCandidate): string =>
  basis === 'peers'
    ? `Другие гонщики проходят этот участок за ${fmtPenalty(peerSec)} (по ${peers} ${peers === 1 ? 'гонщику' : 'гонщикам'}) — предложено это время ×1.5, чтобы срезать было невыгодно.`
    : 'Никто из гонщиков этот участок не проехал — оценка по длине (1 м ≈ 1 с).';

export const suggestedMinutes = ({ suggestPenaltySec }: ConformanceCandidate): number =>
  Math.max(1, Math.round((suggestPenaltySec || 60) / 60));

/** Typed minutes as seconds. null when they are out of range. */
export function readPenalty(text: string | null): number | null {
  const minutes = parseFloat((text ?? '').replace(',', '.'));
  return minutes >= 1 && minutes <= 120 ? Math.round(minutes * 60) : null;
}
