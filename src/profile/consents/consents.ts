import { api } from '@/core/api/client';
import { type Sent } from '@/core/api/record';
import { write } from '@/core/api/write';

export type ConsentScope =
  | 'PERSONAL_DATA'
  | 'WAIVER'
  | 'MARKETING'
  | 'HEALTH'
  | 'FRIENDS_MAP'
  | 'RACE_SAFETY'
  | 'FRIENDLY_PEERS'
  | 'DEVICE_SYNC';

/** One consent, given or withdrawn. */
export type ConsentRecord = Sent<{
  scope: string;
  granted: boolean;
  at: string;
  /** The edition of the document that it refers to: "health-1.0". */
  policyVer: string;
  /** Of one that was given for an event. */
  eventTitle: string;
}>;

export type ConsentState = Sent<{
  policyVersion: string;
  /** The latest record of each scope that was ever asked for. */
  current: Sent<Record<ConsentScope, ConsentRecord>>;
  history: ConsentRecord[];
}>;

export const CONSENTS = '/profile/consents';

export const readConsents = () => api.get<ConsentState | null>(CONSENTS);

export const saveConsent = (scope: ConsentScope, granted: boolean, policyVer?: string): Promise<unknown> =>
  write.post('/profile/consent', { scope, granted, policyVer });

export const isGranted = (state: ConsentState | null | undefined, scope: ConsentScope): boolean =>
  state?.current?.[scope]?.granted === true;
