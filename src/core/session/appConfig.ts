import { api } from '@/core/api/client';
import { secureStore } from '@/platform/storage/secureStore';

import { swallow } from '../swallow';

/** The server's switches. A missing one is off. */
export type AppConfig = {
  chatDm?: boolean;
  marketingPromptEnabled?: boolean;
  unifiedMap?: boolean;
  rideInMap?: boolean;
};

const KEY = 'app_config';
const FRESH_MS = 300_000;
/** As the phone keeps it: whoever starts the app without a network finds it as he left it. */
let stored: string | null | undefined;
let held: { config: AppConfig; at: number } | null = null;
let asking: Promise<AppConfig | null> | null = null;

/** What the server has said last, perhaps to an earlier run of the app; null when it never has. */
export function lastAppConfig(): AppConfig | null {
  try {
    if (stored === undefined) stored = secureStore.readNow(KEY);
    return stored ? (JSON.parse(stored) as AppConfig) : null;
  } catch (error) {
    stored = null;
    swallow(error, 'app config');
    return null;
  }
}

function keep(config: AppConfig | null): void {
  const text = JSON.stringify(config);
  if (!config || text === stored) return;
  stored = text;
  secureStore.write(KEY, text).catch((error) => swallow(error, 'app config'));
}

/**
 * Asks the server unless its last answer is younger than `maxAgeMs`: once for all who ask at the same time. null, as from
 * a public Wi-Fi's own page, says nothing of the switches.
 */
export function readAppConfig(maxAgeMs = 0): Promise<AppConfig | null> {
  asking ??= api
    .swr<AppConfig | null>('/app-config', maxAgeMs)
    .then((config) => {
      keep(config);
      return config;
    })
    .finally(() => (asking = null));
  return asking;
}

/** The newest configuration there is, however old when the server is out of reach; null when there is none. */
export async function getAppConfig(): Promise<AppConfig | null> {
  if (held && Date.now() - held.at < FRESH_MS) return held.config;
  const config = await readAppConfig().catch(() => null);
  if (config) held = { config, at: Date.now() };
  return config ?? lastAppConfig();
}

export function clearAppConfigCache(): void {
  held = null;
  asking = null;
}
