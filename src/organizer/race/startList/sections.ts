import { listOf } from '@/core/api/record';
import { type StartList } from '@/race/course/records';
import { lineSections, queueSection, type StartListSection } from '@/race/startList/sections';

/** As the organiser sees the list. The order is the server's. */
export function sectionsOf(list: StartList): StartListSection[] {
  const entries = listOf(list.entries);
  if (list.format === 'LINE') return lineSections(entries);
  const sections =
    list.format === 'MASS'
      ? [
          {
            title: 'Участники квалификации',
            sub: 'По результату КВ',
            data: entries.filter((one) => one.fromQualification),
          },
          {
            title: 'Остальные участники',
            sub: 'По стартовому номеру',
            data: entries.filter((one) => !one.fromQualification),
          },
        ]
      : [queueSection(entries)];
  return sections.filter(({ data }) => data.length);
}

export function countsOf(list: StartList) {
  const entries = listOf(list.entries);
  return {
    riders: entries.length,
    qualified: entries.filter((one) => one.fromQualification).length,
    lines: entries.reduce((most, { waveNumber }) => Math.max(most, waveNumber ?? 0), 0),
  };
}
