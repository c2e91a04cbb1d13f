import { api } from '@/core/api/client';
import { newestWins } from '@/core/load/newestWins';
import { push } from '@/platform/notices/push';

const SPACING_MS = 3000;

let lastRun = -Infinity;
let scheduled: ReturnType<typeof setTimeout> | null = null;
const answers = newestWins();

async function run(): Promise<void> {
  lastRun = Date.now();
  const counts = answers.ticket();
  try {
    const reply = await api.get<{ count?: number } | null>('/me/badge');
    // null is a public Wi-Fi's page, and says nothing.
    if (reply && counts()) await push.setBadge(Math.max(0, Number(reply.count) || 0));
  } catch {
    // The next run may succeed.
  }
}

/** Brings the number on the app's icon up to date. A burst of calls makes one request, unless `force` is set. */
export function syncAppBadge(force = false): void {
  if (force || Date.now() - lastRun > SPACING_MS) return void run();
  scheduled ??= setTimeout(() => {
    scheduled = null;
    void run();
  }, SPACING_MS);
}

export async function clearAppBadge(): Promise<void> {
  answers.forget(); // an answer for whoever was signed in would bring the number back
  await push.setBadge(0).catch(() => {});
}
