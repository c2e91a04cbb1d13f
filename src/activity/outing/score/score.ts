import { listOf } from '@/core/api/record';
import { own } from '@/core/ownKey';
import { dotted } from '@/core/text/names';
import { formatDate } from '@/core/time/dates';

import { type RideScore } from '../../records';

const STRONG_FACTOR = 5;
const SAME_ROUTE_PERCENT = 70;

const FACTOR_WORDS = {
  извилистость: 'извилистость',
  шпильки: 'шпильки',
  крутизна: 'крутизна',
  набор: 'набор высоты',
  медленныйХод: 'медленный ход',
};

export const HOW_IT_COUNTS = [
  'Техничность — сложность трассы: извилистость, шпильки, крутизна, набор высоты и доля медленного хода. Полоса показывает сложность каждого километра.',
  'Темп — движение без остановок: доля времени в движении, самый длинный отрезок без остановки и число остановок в час. Отдых дольше 5 минут не учитывается. Скорость в темп не входит.',
  'Сравнение: ваш прошлый заезд на этом же месте и медиана других райдеров здесь за 120 дней — от трёх человек, без имён. «То же место» — общая часть маршрута от 40 %.',
  'Асфальт, первые и последние 300 м пути в оценку не входят. Шкалы предварительные.',
].join('\n\n');

/** What stands in place of the scales; null for a ride that has them. */
export function unscoredNote(score: RideScore | null): string | null {
  if (!score) return 'Оценка рассчитывается. Откройте заезд позже.';
  if (!score.нет) return null;
  if (score.нет !== 'асфальт') return 'Не оценивается: ровная дорога.';
  return `Не оценивается: асфальт${score.асфальтПроц == null ? '' : ` — ${score.асфальтПроц} % заезда`}.`;
}

/** The two strongest of what made the track hard. */
export function techReason(factors?: Record<string, number> | null): string {
  const words = Object.entries(factors ?? {})
    .map(([key, value], order) => ({ word: own(FACTOR_WORDS, key), value, order }))
    .filter(({ value }) => value >= STRONG_FACTOR)
    .sort((a, b) => b.value - a.value || a.order - b.order)
    .slice(0, 2)
    .flatMap(({ word }) => word ?? [])
    .join(', ');
  return words ? words.charAt(0).toUpperCase() + words.slice(1) : 'Сложность низкая';
}

export function techNote(score: RideScore): string {
  const hardest = listOf(score.сложнееВсегоКм);
  return `${techReason(score.части?.техничность)}${hardest.length ? `. Сложнее всего: ${hardest.join(', ')} км` : ''}.`;
}

/** "2026-05-09…" as "09.05": the server's own day, in no zone. */
const dayAndMonth = (date?: string | null) => (date ? `${date.slice(8, 10)}.${date.slice(5, 7)}` : '');

export type CompareRow = { label: string; v?: number | null; cur?: boolean };

export function compareRows(
  score: RideScore,
  scale: 'техничность' | 'темп',
  date?: string | null,
): CompareRow[] {
  const { прошлый: past, другие: others } = score.сравнение ?? {};
  const start = Date.parse(date ?? '');
  const isBareDay = date?.length === 10;
  const day = Number.isNaN(start)
    ? ''
    : formatDate(start, { day: '2-digit', month: '2-digit' }, isBareDay ? 'UTC' : undefined);
  return [
    { label: dotted('Ваш заезд', day), v: score[scale], cur: true },
    ...(past ? [{ label: dotted('Ваш прошлый', dayAndMonth(past.дата)), v: past[scale] }] : []),
    ...(others ? [{ label: dotted('Другие райдеры', others.райдеров), v: others[scale] }] : []),
  ];
}

/** A comparison with another route is a weak one, and says so. */
export function overlapNote(score: RideScore): string | null {
  const { дата: date, совпадениеПроц: percent } = score.сравнение?.прошлый ?? {};
  if (percent == null || percent >= SAME_ROUTE_PERCENT) return null;
  return `Маршрут ${dayAndMonth(date)} совпадает на ${percent} %.`;
}

export function tapeLength(score: RideScore): string | undefined {
  const minutes = score.лента?.мин;
  return minutes ? `${Math.floor(minutes / 60)} ч ${minutes % 60} мин` : undefined;
}
