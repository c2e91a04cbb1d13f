import { api } from '@/core/api/client';
import { write } from '@/core/api/write';
import { showError } from '@/ui/sheets';

import { isGranted, readConsents, saveConsent } from '../consents/consents';
import { editedRecord } from '../editedRecord';
import { readProfile } from '../readProfile';
import { type ProfileRecord, type StatsPrivacy } from '../records';

type AccountSettings = { record: ProfileRecord; privacy: string; discoverable: boolean; marketing: boolean };

const USUAL: AccountSettings = { record: {}, privacy: 'all', discoverable: true, marketing: false };

export const accountSettings = editedRecord(USUAL, async () => {
  const [record, stats, consents] = await Promise.all([
    readProfile(),
    api.get<StatsPrivacy | null>('/profile/stats-privacy').catch(() => null),
    readConsents().catch(() => null),
  ]);
  return {
    record,
    privacy: stats?.privacy || 'all',
    discoverable: record.discoverable !== false,
    marketing: isGranted(consents, 'MARKETING'),
  };
});

const turn = (change: Partial<AccountSettings>, send: () => Promise<unknown>) =>
  accountSettings
    .save(
      (settings) => ({ ...settings, ...change }),
      (changed) => send().then(() => changed),
    )
    .catch((error: unknown) => void showError(error));

export const toggleDiscoverable = (enabled: boolean) =>
  turn({ discoverable: enabled }, () => write.post('/profile/discoverable', { enabled }));

export const setMarketingConsent = (granted: boolean) =>
  turn({ marketing: granted }, () => saveConsent('MARKETING', granted));
