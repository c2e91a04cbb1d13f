import { api } from '@/core/api/client';
import { noConnection } from '@/core/api/error';

import { type ProfileRecord } from './records';

/** An empty reply, or a public Wi-Fi's own page, is a failure: taken for the record, it would be written back. */
export async function readWhole<T>(path: string): Promise<T> {
  const reply = await api.get<T | null>(path);
  if (!reply) throw noConnection();
  return reply;
}

export const readProfile = () => readWhole<ProfileRecord>('/profile');
