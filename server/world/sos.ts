import { type SosAlert } from '@/ride/sos/alert';

/** "RESOLVED" ones stay here, and are listed no more. */
export type SosRow = SosAlert & { eventId: string; reporterId: number };

export const newSosCalls = (): SosRow[] => [];
