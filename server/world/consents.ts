import { type ConsentRecord } from '@/profile/consents/consents';

/** Oldest first. */
export const newConsents = (): (ConsentRecord & { scope: string; ownerId: number })[] => [];
