/*
 * Chooses a stored pack and gathers what the map screen draws: the style, the satellite address
 * and the outline of the pack's box. Where there is no pack, or none of its styles can be had, the
 * answer is a message without a `style`, and that is how callers tell the two apart.
 */
import { type LatLng } from '@/geo/distance';
import { type Box } from '@/platform/map/surface.types';

import { newestFirst, readPacks } from '../offline/packs';
import { offlineSatUrl, styleViaLocalServer } from '../offline/packStyles';
import { type StyleDocument } from '../offline/styleDocument';

export type OpenedPack =
  { style: StyleDocument; satUrl: string | null; outline: LatLng[] } | { style?: undefined; message: string };

/**
 * The first corner comes again at the end, so that a line through the points closes. The box [60,
 * 54, 61, 55] starts and ends at lat 54, lng 60.
 */
const ringOf = ([west, south, east, north]: Box): LatLng[] => [
  { lat: south, lng: west },
  { lat: south, lng: east },
  { lat: north, lng: east },
  { lat: north, lng: west },
  { lat: south, lng: west },
];

/** What the map needs of the pack with this key, or else of the newest one. */
export async function openPack(key?: string): Promise<OpenedPack> {
  const packs = newestFirst(await readPacks());
  const pack = packs.find(({ eventId }) => eventId === key) ?? packs[0];
  if (!pack) return { message: 'Нет скачанных районов. Скачайте карту события сначала.' };
  // The stored style serves only where the local server gives none.
  const style = (await styleViaLocalServer(pack.eventId)) ?? pack.style;
  if (!style) return { message: 'Этот район повреждён. Удалите его и скачайте заново.' };
  // Without a box of four numbers there is no outline, and the map is still opened.
  const outline = pack.bbox?.length === 4 ? ringOf(pack.bbox) : [];
  return { style, satUrl: await offlineSatUrl(pack.eventId), outline };
}
