import { type EventBrief } from '@/events/records/event';

/** What the forms store for "no limit". */
const ENDLESS = 999;

/** null for an event that takes everybody. */
export function seatsOf({ totalSlots, registeredCount }: EventBrief): { limit: number; free: number } | null {
  if (!totalSlots || totalSlots < 1 || totalSlots >= ENDLESS) return null;
  return { limit: totalSlots, free: Math.max(0, totalSlots - (registeredCount ?? 0)) };
}
