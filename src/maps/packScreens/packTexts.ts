/*
 * Turns a stored pack into the Russian texts of its card, and a failed top-up into a reason that
 * can be shown. The functions work on their arguments alone and do not read the store.
 */
import { dotted } from '@/core/text/names';
import { formatDate } from '@/core/time/dates';
import { errorText } from '@/ui/sheets/errorText';

import { isGridKey } from '../offline/gridKey';
import { type StoredPack } from '../offline/packs';

const KIB = 1024;
const MIB = KIB * KIB;

/**
 * Below one MIB the text has whole kilobytes, at least 1, so that an empty pack does not read as
 * 0. From there on it has one decimal: 1572864 bytes give 1.5 МБ.
 */
export const sizeText = (bytes: number): string =>
  bytes >= MIB ? `${(bytes / MIB).toFixed(1)} МБ` : `${Math.max(1, Math.round(bytes / KIB))} КБ`;

/**
 * The key decides first; `auto` makes a difference for grid keys only.
 */
export function packTitle({ eventId, auto }: StoredPack): string {
  if (!isGridKey(eventId)) return 'Карта события';
  return auto ? 'Район записи' : 'Скачанный район';
}

/**
 * A fact that does not apply comes out false or undefined, and `dotted` leaves it out.
 */
export const packFacts = ({ auto, hasSat, maxzoom, createdAt }: StoredPack): string =>
  dotted(
    auto ? 'авто-кэш записи' : 'скачан вручную',
    hasSat && 'со спутником',
    maxzoom && (maxzoom >= 14 ? 'подробная' : 'обзорная'),
    createdAt &&
      formatDate(createdAt, { day: 'numeric', month: 'short', hour: '2-digit', minute: '2-digit' }),
  );

/** The network's and the storage's own failures speak English. */
export const topUpFailure = (error: Error): string =>
  /[а-яё]/i.test(error.message) ? error.message : errorText(error);
