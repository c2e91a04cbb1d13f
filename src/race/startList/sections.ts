/*
 * Cuts a start list into titled sections according to its format. buildSections is the way in for
 * riders and hands lines and queues to their own helpers; any other format is split by
 * qualification. Entries keep the order they came in, and only the lines are sorted.
 */
import { listOf } from '@/core/api/record';
import { own } from '@/core/ownKey';
import { dotted } from '@/core/text/names';
import { plural } from '@/core/text/numbers';
import { fmtClock } from '@/core/time/clock';

import { type StartList, type StartListEntry } from '../course/records';

export type StartListSection = { title: string; sub?: string; data: StartListEntry[] };

export const START_FORMAT_LABELS: Record<string, string> = {
  MASS: 'Общий старт',
  LINE: 'По линиям',
  QUEUE: 'Живая очередь',
};

/** In the race's zone for its riders, by the phone's clock for its organiser. */
export const fmtPlanned = (instant: string | null | undefined, zone?: string): string =>
  instant ? fmtClock(instant, zone) : '';

/**
 * An unknown format reads as "Старт", and a list without entries counts as 0.
 */
export function summaryOf({ format, entries }: StartList): string {
  const n = listOf(entries).length;
  return `${own(START_FORMAT_LABELS, format) ?? 'Старт'} · ${n} ${plural(n, 'участник', 'участника', 'участников')}`;
}

/**
 * One section for each distinct wave number. Sorting by number puts 2 before 10, and a null wave
 * counts as 0 there and is titled with a dash.
 */
export const lineSections = (entries: StartListEntry[], zone?: string): StartListSection[] =>
  [...new Set(entries.map(({ waveNumber }) => waveNumber))]
    .sort((a, b) => Number(a) - Number(b))
    .map((wave) => {
      const data = entries.filter(({ waveNumber }) => waveNumber === wave);
      // Each wave was taken from the entries, so there is a first one. Its time stands for the
      // whole line.
      const planned = fmtPlanned(data[0]!.plannedStartAt, zone);
      // One qualified rider is enough to mark the line. With neither part the empty text becomes
      // undefined below.
      const sub = dotted(
        planned && `старт ≈ ${planned}`,
        data.some((one) => one.fromQualification) && 'Квалификация',
      );
      return { title: `Линия ${wave ?? '—'}`, sub: sub || undefined, data };
    });

export const queueSection = (data: StartListEntry[]): StartListSection => ({
  title: 'Порядок старта',
  sub: 'Каждый участник стартует отдельно',
  data,
});

/** As riders see the list. The order is the server's. */
export function buildSections(startList: StartList | null | undefined, zone: string): StartListSection[] {
  const entries = listOf(startList?.entries);
  // Past this point the list is known to exist, which is what the assertions below rely on.
  if (!entries.length) return [];
  if (startList!.format === 'LINE') return lineSections(entries, zone);
  if (startList!.format === 'QUEUE') return [queueSection(entries)];
  // Riders from the qualification form the first group, the rest the second. An empty group is
  // dropped at the end, so without any qualified riders one section remains, titled "Участники".
  const qualified = entries.filter((one) => one.fromQualification);
  return [
    { title: 'По результатам квалификации', data: qualified },
    {
      title: qualified.length ? 'Остальные участники' : 'Участники',
      sub: 'По стартовому номеру',
      data: entries.filter((one) => !one.fromQualification),
    },
  ].filter(({ data }) => data.length);
}
