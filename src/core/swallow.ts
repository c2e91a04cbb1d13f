import { crashReports } from '@/platform/device/crashReports';

const WINDOW_MS = 3_600_000;
const REPORTS_A_WINDOW = 40;

let windowStart = 0;
let left = REPORTS_A_WINDOW;

/**
 * The end of a failure that nobody asked about: background work stays quiet, and crash reporting hears of it as a
 * warning. A failure that repeats in a loop cannot flood the reports.
 */
export function swallow(error: unknown, where?: string): void {
  try {
    const now = Date.now();
    if (now - windowStart > WINDOW_MS) {
      windowStart = now;
      left = REPORTS_A_WINDOW;
    }
    if (left === 0) return;
    left--;
    const message = (error as { message?: string } | null)?.message || String(error);
    crashReports?.warn(`[swallow] ${where || 'unknown'}: ${message}`);
  } catch {
    // Reporting a failure must not become one.
  }
}
