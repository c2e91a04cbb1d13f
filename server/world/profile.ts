import { type Consent } from '@/shell/signin/signIn';

export const newProfile = () => ({
  consents: [] as (Consent & { ownerId: number; at: string })[],
});
