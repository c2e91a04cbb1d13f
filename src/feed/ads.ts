/*
 * Gathers ad impressions and clicks by campaign and posts them together, and opens the sheet that
 * names the advertiser. The first count starts a timer, later ones join its batch, and a flush
 * sends what has gathered.
 */
import { api } from '@/core/api/client';
import { openInfo } from '@/ui/sheets';

import { type Ad } from './records';

const FLUSH_MS = 3000;
const AT_ONCE = 20;

/** Counts since the last sending. */
export type AdTrackEvent = { campaignId: string; impressions: number; clicks: number };

const waiting = new Map<string, AdTrackEvent>();
const shown = new Set<string>();
let timer: ReturnType<typeof setTimeout> | undefined;

function count(campaignId: string, what: 'impressions' | 'clicks'): void {
  const counts = waiting.get(campaignId) ?? { campaignId, impressions: 0, clicks: 0 };
  counts[what]++;
  waiting.set(campaignId, counts);
  // A running timer is kept, so a steady stream of counts cannot put off the sending.
  timer ??= setTimeout(flushAdTrack, FLUSH_MS);
}

export function flushAdTrack(): void {
  clearTimeout(timer);
  const events = [...waiting.values()].slice(0, AT_ONCE);
  // Removed before the request goes out, so counts made meanwhile start a new entry.
  for (const { campaignId } of events) waiting.delete(campaignId);
  // Of 45 campaigns 20 go now, then 20 and 5, three seconds apart.
  timer = waiting.size > 0 ? setTimeout(flushAdTrack, FLUSH_MS) : undefined;
  if (events.length > 0) api.post('/ads/track', { events }).catch(() => {}); // never counted twice
}

/** Once for a campaign while the app runs, whichever post or screen shows it. */
export function reportAdImpression(ad: Ad | null | undefined): void {
  if (!ad?.campaignId || shown.has(ad.campaignId)) return;
  shown.add(ad.campaignId);
  count(ad.campaignId, 'impressions');
}

export function openAdSheet(ad: Ad | null | undefined): void {
  if (!ad) return;
  if (ad.campaignId) count(ad.campaignId, 'clicks');
  const lines = [
    ad.advertiser && `Рекламодатель: ${ad.advertiser}`,
    ad.inn && `ИНН: ${ad.inn}`,
    ad.erid && `erid: ${ad.erid}`,
  ];
  openInfo({ title: 'Реклама', body: lines.filter(Boolean).join('\n') });
}
