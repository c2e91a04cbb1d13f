/*
 * Recognises events paid in cash; an absent method does not count.
 */
import { type EventRecord } from './records/event';

export const isPaidOnSite = ({ paymentMethod }: EventRecord): boolean => paymentMethod === 'CASH';

export const PAID_ON_SITE = 'Оплата на месте, у организатора';
