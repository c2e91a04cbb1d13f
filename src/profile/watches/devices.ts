import { type Id, type Sent } from '@/core/api/record';
import { twoDigits } from '@/core/time/civilDay';
import { shortDate } from '@/core/time/dates';

export type WatchKind = 'GARMIN_CIQ' | 'ZEPP_OS' | 'APPLE_WATCH';

export type LinkedDevice = { id: Id } & Sent<{
  /** A device without one is a Garmin. */
  kind: WatchKind;
  label: string;
  createdAt: string;
  lastSeenAt: string;
  /** Whether rides outside events go to the journal too. Only false is off. */
  personalRides: boolean;
}>;
export type DeviceList = Sent<{ devices: LinkedDevice[] }>;
export type DeviceLinkCode = { code: string; expiresInSec?: number | null };

export const devicesOf = (list: DeviceList | undefined, kind: WatchKind): LinkedDevice[] =>
  (list?.devices ?? []).filter((device) => (device.kind || 'GARMIN_CIQ') === kind);

export function lastSeenLabel(lastSeenAt: string | null | undefined, now: number): string {
  if (!lastSeenAt) return 'ещё не выходили на связь';
  const minutes = Math.round((now - Date.parse(lastSeenAt)) / 60_000);
  if (minutes < 2) return 'на связи только что';
  if (minutes < 60) return `на связи ${minutes} мин назад`;
  return minutes < 2880
    ? `на связи ${Math.round(minutes / 60)} ч назад`
    : `на связи ${shortDate(lastSeenAt)}`;
}

export const countdownLine = (seconds: number): string =>
  `Код привязки · истечёт через ${Math.floor(seconds / 60)}:${twoDigits(seconds % 60)}`;
