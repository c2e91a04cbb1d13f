import { crashReports } from '@/platform/device/crashReports';
import { type CrashReport } from '@/platform/device/crashReports.types';
import { updates } from '@/platform/device/updates';
import { CRASH_REPORTS_DSN } from '@/settings';

// expo-location raises it when a watch is removed twice. It harms nobody and would drown the rest.
const isLibraryNoise = (text: string) =>
  /removeWatchAsync|LocationEventEmitter\.removeSubscription/.test(text);

/** What leaves the phone tells of the fault, not of the rider. */
export function scrub(report: CrashReport): CrashReport | null {
  if (report.exception?.values?.some(({ value }) => value && isLibraryNoise(value))) return null;
  const { request: _request, user: _user, breadcrumbs: _breadcrumbs, contexts, ...rest } = report;
  if (!contexts) return rest;
  const { geo: _geo, ...others } = contexts;
  return { ...rest, contexts: others };
}

export function initSentry(): void {
  try {
    crashReports?.start(CRASH_REPORTS_DSN, scrub);
    crashReports?.tag('ota', updates.updateId?.slice(0, 8) ?? 'embedded');
    if (updates.createdAt) crashReports?.tag('ota_date', updates.createdAt.toISOString().slice(0, 16));
  } catch {
    // The app runs without crash reports.
  }
}
