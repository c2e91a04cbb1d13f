import { type Id, sameId } from '@/core/api/record';

import { type MaintenanceReminder, type ServiceRecord } from '../records';
import { hoursField, typedHours, typedWhole } from '../typed';
import { categoryOf } from './categories';

export type EntryForm = {
  category: string;
  executor: string;
  date: string;
  motoHoursAtService: string;
  partsCost: string;
  laborCost: string;
  description: string;
  works: Id[];
  /** These two are sent only once the form holds them. */
  executorName?: string;
  amount?: string;
};

/** Names what it leaves out of the form: a new field has to be sent, or the body does not compile. */
export type EntryPayload = Omit<
  EntryForm,
  'motoHoursAtService' | 'partsCost' | 'laborCost' | 'description' | 'works'
> & {
  motoHoursAtService: number | null;
  partsCost: number;
  laborCost: number;
  description: string | null;
  /** Of a new entry only. */
  reminderIds?: Id[];
};

export const newEntry = (today: string, currentHours: number, works: Id[] = []): EntryForm => ({
  category: 'PLANNED_SERVICE',
  executor: 'SELF',
  date: today,
  motoHoursAtService: currentHours ? hoursField(currentHours) : '',
  partsCost: '',
  laborCost: '',
  description: '',
  works,
});

export const editedEntry = (today: string, record: ServiceRecord): EntryForm => ({
  category: record.category || 'OTHER',
  executor: record.executor || 'SELF',
  executorName: record.executorName ?? '',
  date: record.date?.slice(0, 10) || today,
  motoHoursAtService: record.motoHoursAtService == null ? '' : hoursField(record.motoHoursAtService),
  partsCost: String(record.partsCost || ''),
  laborCost: String(record.laborCost || ''),
  amount: String(record.amount || ''),
  description: record.description ?? '',
  works: [],
});

/** One amount counts as labour. What was typed for the other shape of a cost stays in the form, and is not counted. */
function costsOf(form: EntryForm) {
  const roubles = (text = '') => typedWhole(text) ?? 0;
  return categoryOf(form.category).isWork
    ? { partsCost: roubles(form.partsCost), laborCost: roubles(form.laborCost) }
    : { partsCost: 0, laborCost: roubles(form.amount) };
}

export function entryTotal(form: EntryForm): number {
  const { partsCost, laborCost } = costsOf(form);
  return partsCost + laborCost;
}

/** What was sent, as the service book has it. */
export const isSameEntry = (record: ServiceRecord, sent: EntryPayload): boolean =>
  record.category === sent.category &&
  record.date?.slice(0, 10) === sent.date &&
  (record.motoHoursAtService ?? null) === sent.motoHoursAtService &&
  (record.partsCost ?? 0) === sent.partsCost &&
  (record.laborCost ?? 0) === sent.laborCost &&
  (record.description || null) === sent.description;

export const takesWorks = (form: EntryForm, isNew: boolean): boolean =>
  isNew && form.category === 'PLANNED_SERVICE';

/** How a new entry is kept until it is saved. Opened for a work that the kept one lacks, the form begins anew. */
export const keptEntry = (opened: EntryForm, motoId: Id) => ({
  start: opened,
  fits: (kept: Partial<EntryForm>) =>
    !opened.works.length ||
    (kept.category === opened.category &&
      opened.works.every((id) => kept.works?.some((work) => sameId(work, id)))),
  otherName: opened.works.length ? `entry of ${motoId} for ${opened.works}` : undefined,
});

export function entryPayload(
  form: EntryForm,
  isNew: boolean,
  reminders: readonly MaintenanceReminder[],
): EntryPayload {
  const { category, executor, executorName, date, amount } = form;
  const reminderIds = takesWorks(form, isNew) ? form.works : [];
  const done = reminders.filter((work) => reminderIds.some((id) => sameId(id, work.id)));
  return {
    category,
    executor,
    date,
    motoHoursAtService: typedHours(form.motoHoursAtService),
    ...costsOf(form),
    description: form.description.trim() || done.map(({ title }) => title).join(', ') || null,
    ...(executorName !== undefined && { executorName }),
    ...(amount !== undefined && { amount: amount.replace(/\s/g, '') }),
    ...(isNew && { reminderIds }),
  };
}
