import { own } from '@/core/ownKey';

import { type ServiceRecord } from '../records';

/** The owner may change what nobody else stands for. */
export const isOwnEntry = ({ executor }: ServiceRecord): boolean =>
  executor !== 'SERVICE' && executor !== 'MECHANIC';

const TITLES = {
  PLANNED_SERVICE: 'Техническое обслуживание',
  CONSUMABLES: 'Замена расходников',
  REPAIR: 'Ремонт',
  SUSPENSION: 'Обслуживание подвески',
  TUNING: 'Тюнинг',
  FUEL: 'Топливо',
  STORAGE: 'Хранение техники',
  GEAR: 'Экипировка',
  OTHER: 'Прочее',
};

const plain = (text: string) => text.trim().toLowerCase();

/** An entry's title, its works, and what its description adds to the two. */
export function recordTexts(record: ServiceRecord) {
  const works = (record.works ?? []).flatMap(({ title }) => title || []);
  const lines = (record.description ?? '')
    .split(/[\r\n]+/)
    .map((line) => line.trim())
    .filter(Boolean);
  // An entry that was saved without a description has the titles of its works for one.
  const told = new Set([...works, works.join(', ')].map(plain));
  return {
    works,
    title: works.join(', ') || lines[0] || own(TITLES, record.category) || 'Обслуживание',
    comment: lines
      .slice(works.length ? 0 : 1)
      .filter((line) => !line.startsWith('•') && !told.has(plain(line)))
      .join('\n'),
  };
}

export function executorText({ executor, executorName }: ServiceRecord): string {
  if (executor === 'MECHANIC') return executorName ? `Механик: ${executorName}` : 'Механик';
  return executor === 'SERVICE' ? executorName || 'Сервис' : 'Самостоятельно';
}
