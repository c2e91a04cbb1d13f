import { own } from '@/core/ownKey';
import { dotted } from '@/core/text/names';
import { plural } from '@/core/text/numbers';
import { formatDate } from '@/core/time/dates';
import { type Updates } from '@/platform/device/updates.types';

const PRIVACY = { all: 'видят все', friends: 'только друзья', none: 'скрыта' };

export const privacyText = (privacy: string): string => own(PRIVACY, privacy) ?? 'все';

export function fmtMB(bytes: number | null | undefined): string {
  if (!bytes) return '0 МБ';
  const megabytes = bytes / 1_048_576;
  return `${megabytes >= 10 ? Math.round(megabytes) : megabytes.toFixed(1)} МБ`;
}

export function offlineMapsText(packs: readonly { bytes?: number }[]): string {
  if (!packs.length) return 'Скачанные районы';
  const bytes = packs.reduce((sum, pack) => sum + (pack.bytes ?? 0), 0);
  return `${packs.length} ${plural(packs.length, 'район', 'района', 'районов')} · ${fmtMB(bytes)}`;
}

export function signOutWarning(undelivered: number): string {
  if (!undelivered) return 'Записанные треки и гараж останутся на месте — вход по номеру телефона.';
  const what = undelivered === 1 ? 'лежит неотправленный трек' : `лежат неотправленные треки: ${undelivered}`;
  return `На телефоне ${what}. Они не пропадут и отправятся, когда вы снова войдёте в этот аккаунт.`;
}

/** Which code runs: what support asks first. */
export function buildLine(
  version: string | null,
  { embedded, updateId, createdAt }: Pick<Updates, 'embedded' | 'updateId' | 'createdAt'>,
): string {
  const name = `v${version ?? '—'}`;
  if (embedded || !updateId) return dotted(name, 'встроенная сборка');
  const made =
    createdAt &&
    formatDate(createdAt, {
      day: '2-digit',
      month: '2-digit',
      hour: '2-digit',
      minute: '2-digit',
      hour12: false,
    });
  return dotted(name, `OTA ${updateId.slice(0, 8)}`, made);
}
