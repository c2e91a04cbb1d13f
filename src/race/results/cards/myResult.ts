/*
 * Works out what the cards say of a rider's race result: the place, the headline, the class line
 * and the track summary. The functions only read the record. The track summary takes the first
 * case that fits: a known coverage, then no track of the rider's own, then a track without a
 * coverage.
 */
import { own } from '@/core/ownKey';
import { dotted } from '@/core/text/names';
import { counted } from '@/core/text/numbers';
import { type MyRaceResult } from '@/events/records/race';

/**
 * FINISHED is not listed because headline handles it apart. A status that is not found here reads
 * «Без результата».
 */
export const RESULT_STATUS_TEXT: Record<string, string> = {
  RUNNING: 'На трассе',
  DNF: 'Сход (DNF)',
  DSQ: 'Дисквалификация',
};

/** A place counts only behind the finish line. */
export const placeOf = ({ status, place }: MyRaceResult): number | null =>
  (status === 'FINISHED' && place) || null;

/**
 * A finisher with place 3 gets «3 место», and one without a place gets «Финиш».
 */
export function headline(result: MyRaceResult): string {
  if (result.status !== 'FINISHED') return own(RESULT_STATUS_TEXT, result.status) ?? 'Без результата';
  return result.place ? `${result.place} место` : 'Финиш';
}

/**
 * A class size of 0 or none is written as a dash. Without a place that counts, only the label is
 * left.
 */
export const classLine = (result: MyRaceResult, label: string): string =>
  placeOf(result) ? `из ${result.classSize || '—'} в классе ${label}` : label;

/**
 * A single point draws no line, so it takes two.
 */
const isLine = (line: MyRaceResult['track']) => (line?.points?.length ?? 0) > 1;

/**
 * A null coverage means that none is known, which differs from 0. The number is rounded but not
 * clamped; CoverageBar does that.
 */
export type TrackSummary = {
  title: string;
  sub: string;
  spoken: string;
  coverage: number | null;
  hasMap: boolean;
};

/** What is told of the rider's track against the course; null when there is nothing to tell. */
export function trackSummary({
  conformance,
  track,
  reference,
  registrationId,
}: MyRaceResult): TrackSummary | null {
  // The course alone is enough for a map, but the map's route needs the registration's id.
  const hasMap = registrationId != null && (isLine(track) || isLine(reference));
  if (!conformance && !hasMap) return null;
  // Compared with null because a coverage of 0 has to be told as well. 87.4 is told as 87%.
  if (conformance?.coverage_pct != null) {
    const coverage = Math.round(conformance.coverage_pct);
    const shortcuts = conformance.shortcut_count ?? 0;
    const offRoute = conformance.off_route_count;
    return {
      coverage,
      hasMap,
      title: `Ваш трек соответствует маршруту на ${coverage}%`,
      sub: dotted(
        shortcuts ? `срезки ${shortcuts}` : 'без срезок',
        offRoute && `вне трека ${offRoute}`,
        hasMap && 'открыть карту',
      ),
      spoken: `Ваш трек соответствует маршруту на ${counted(coverage, 'процент', 'процента', 'процентов')}, срезок ${shortcuts}. Открыть карту`,
    };
  }
  const uncompared = { coverage: null, hasMap, spoken: 'Мой трек и срезки на карте' };
  if (!isLine(track)) {
    return {
      ...uncompared,
      title: 'Нет трека для сверки',
      sub: 'Привяжите поездку ниже — и трек попадёт в сверку',
    };
  }
  const sub = hasMap ? 'Мой трек и эталон на карте' : 'Организатор ещё не сверял трек';
  return { ...uncompared, title: 'Сверка с маршрутом', sub };
}
