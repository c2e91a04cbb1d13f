import { api } from '@/core/api/client';

/** The server's switches. A missing one is off. */
export type AppConfig = {
  chatDm?: boolean;
  marketingPromptEnabled?: boolean;
  unifiedMap?: boolean;
  rideInMap?: boolean;
};

const FRESH_MS = 300_000;
let held: { config: AppConfig; at: number } | null = null;

/** The newest configuration there is, however old when the server is out of reach; null when there is none. */
export async function getAppConfig(): Promise<AppConfig | null> {
  if (held && Date.now() - held.at < FRESH_MS) return held.config;
  try {
    const config = await api.get<AppConfig | null>('/app-config');
    held = config ? { config, at: Date.now() } : null;
    return config;
  } catch {
    return held?.config ?? null;
  }
}

export function clearAppConfigCache(): void {
  held = null;
}
