import { apiPath } from '@/core/api/apiPath';
import { type Id, type Sent } from '@/core/api/record';
import { write } from '@/core/api/write';
import { locationService } from '@/platform/location/location';

/** A call for help at an event, for as long as nobody has closed it. */
export type SosAlert = { id: Id } & Sent<{
  /** "SELF", or "OTHER" for another rider. */
  type: string;
  /** "ACTIVE", then "ACKNOWLEDGED" once somebody has taken it. */
  status: string;
  created_at: string;
  /** Of whoever called. */
  lat: number;
  lng: number;
  subject_start_number: number;
  subject_name: string;
  subject_phone: string;
  subject_lat: number;
  subject_lng: number;
  reporter_name: string;
  reporter_phone: string;
  note: string;
  acknowledged_by_name: string;
}>;

export type SosCall = { type: 'SELF' } | { type: 'OTHER'; startNumber: number };

const FIX_MS = 6000;

/** null without a permission, or when it takes too long: help must not wait for the satellites. */
export async function quickGeo(): Promise<{ lat: number; lng: number; acc: number | null } | null> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  try {
    if (!(await locationService.inUse.granted()) && !(await locationService.inUse.ask())) return null;
    const late = new Promise<null>((resolve) => (timer = setTimeout(resolve, FIX_MS, null)));
    const fix = await Promise.race([locationService.current('balanced'), late]);
    return fix && { lat: fix.coords.latitude, lng: fix.coords.longitude, acc: fix.coords.accuracy ?? null };
  } catch {
    return null;
  } finally {
    clearTimeout(timer);
  }
}

/** Resolves with what the rider is to be told. */
export async function sendSos(eventId: Id, call: SosCall): Promise<string> {
  const place = await quickGeo();
  await write.post(apiPath`/events/${eventId}/sos`, { ...call, ...place });
  if (call.type === 'OTHER') return `Сообщение о райдере №${call.startNumber} отправлено организатору.`;
  return place
    ? 'Организатор и маршалы получили вашу геопозицию. Оставайтесь на месте, если можете.'
    : 'Организатор и маршалы получили сигнал, но без геопозиции. Позвоните им и скажите, где вы.';
}

/** Whether an open call is for the same rider. */
export const isAbout = (alert: SosAlert, call: SosCall): boolean =>
  alert.type === call.type &&
  (call.type === 'SELF' || Number(alert.subject_start_number) === call.startNumber);

export function stateOf({ status, type, subject_start_number: number }: SosAlert) {
  const isTaken = status === 'ACKNOWLEDGED';
  const own = isTaken ? 'Организатор принял ваш вызов' : 'Ожидаем подтверждения организатора';
  return {
    isTaken,
    title: isTaken ? 'Помощь в пути' : 'Сигнал SOS отправлен',
    line: type === 'OTHER' ? `Вы сообщили о райдере №${number ?? ''}` : own,
  };
}
