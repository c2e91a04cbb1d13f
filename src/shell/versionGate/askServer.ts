import { API_URL } from '@/settings';

import { type VersionGateReply } from './versions';

/** Not by the API client: an outdated app may no longer understand anything else that the server says. */
export async function askServer(): Promise<VersionGateReply> {
  const response = await fetch(`${API_URL}/version-gate`);
  if (!response.ok) throw new Error(`Status ${response.status}`);
  return ((await response.json()) as VersionGateReply | null) ?? {};
}
