import { own } from '@/core/ownKey';
import { type MaintenanceReminder } from '@/garage/records';

/** A work of a maintenance plan → the consumables that it needs. */
export const PLAN_KINDS: Record<string, readonly string[]> = {
  oil: ['oil_filter'],
  air: ['air_filter'],
  plug: ['spark_plug'],
  clutch: ['clutch_friction'],
};

type Works = readonly MaintenanceReminder[] | null | undefined;

const needs = ({ planKey }: MaintenanceReminder) => own(PLAN_KINDS, planKey) ?? [];
const kindsOf = (works: Works) => [...new Set((works ?? []).flatMap(needs))];
const hoursLeft = ({ dueInHours }: MaintenanceReminder) => dueInHours ?? 1e9;

/** What the works that are due need; while none of them needs anything, what the next two will. */
export function kitKinds(reminders: Works, dueReminders: Works): { kinds: string[]; due: boolean } {
  const kinds = kindsOf(dueReminders);
  if (kinds.length) return { kinds, due: true };
  const next = (reminders ?? [])
    .filter((work) => needs(work).length)
    .sort((a, b) => hoursLeft(a) - hoursLeft(b));
  return { kinds: kindsOf(next.slice(0, 2)), due: false };
}
