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
let asking: Promise<AppConfig | null> | null = null;

/** Asks the server unless its last answer is younger than `maxAgeMs`: once for all who ask at the same time. */
export function readAppConfig(maxAgeMs = 0): Promise<AppConfig | null> {
  asking ??= api.swr<AppConfig | null>('/app-config', maxAgeMs).finally(() => (asking = null));
  return asking;
}

/** The newest configuration there is, however old when the server is out of reach; null when there is none. */
export async function getAppConfig(): Promise<AppConfig | null> {
  if (held && Date.now() - held.at < FRESH_MS) return held.config;
  try {
    const config = await readAppConfig();
    held = config ? { config, at: Date.now() } : null;
    return config;
  } catch {
    return held?.config ?? null;
  }
}

export function clearAppConfigCache(): void {
  held = null;
  asking = null;
}
