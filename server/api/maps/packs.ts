/*
 * Tells a client which map archives to download for a box, with their sizes. Both routes go
 * through the same cut, which refuses a box that is off the map or too wide. The box decides
 * whether there is a pack, not what is in it.
 */
import { statSync } from 'node:fs';
import { join } from 'node:path';

import { getBounds, widened } from '@/geo/bounds';
import { gridKeyFor } from '@/maps/offline/gridKey';
import { type PackReply } from '@/maps/offline/packRequests';
import { type Box } from '@/platform/map/surface.types';
import { ORIGIN } from '@server/http/api';
import { MAP_FOLDER } from '@server/http/mapFiles';

import { type Family, Refusal, rowOf } from '../ask';

/** What the map's archives cover. */
const [WEST, SOUTH, EAST, NORTH] = [56.25, 53.33, 63.28, 56.56];
const WIDEST_DEGREES = 2;
/**
 * Archive name in the reply against file name on disk; the two differ for sat.
 */
const FILES = Object.entries({ map: 'map', contours: 'contours', terrain: 'terrain', sat: 'satellite5' });

/** The valley is small: every pack is the whole of its archives, and so no tile is ever missing. */
function cut([west, south, east, north]: Box): PackReply {
  // A box that overlaps the coverage in part, or just touches its edge, passes.
  if (east < WEST || west > EAST || north < SOUTH || south > NORTH) throw new Refusal(400, 'out_of_coverage');
  // The longer side decides: 57 to 59 degrees is exactly 2 and passes, 57 to 59.5 is refused.
  if (Math.max(east - west, north - south) > WIDEST_DEGREES) throw new Refusal(400, 'too_large');
  // Builds one object keyed by archive, so files and sizes have the same keys.
  const each = <T>(of: (file: string) => T) =>
    Object.fromEntries(FILES.map(([archive, name]) => [archive, of(`${name}.pmtiles`)]));
  return {
    files: each((file) => `${ORIGIN}/mapcdn/maptiles/${file}`),
    sizes: each((file) => statSync(join(MAP_FOLDER, file)).size),
  };
}

export const packs: Family = {
  'POST /map-pack': ({ body: { bbox, maxzoom } }): PackReply => ({
    ...cut(bbox),
    key: gridKeyFor(bbox, maxzoom),
    bbox: widened(bbox, 0.03),
  }),

  'POST /events/:id/offline-pack'({ world, params, body }): PackReply {
    const { locationLat, locationLng } = rowOf(world.events.rows, params.id, 'Событие не найдено');
    const place = locationLat ? [{ lat: Number(locationLat), lng: Number(locationLng) }] : [];
    // A box sent by the client wins over the event's own location. With neither there is nothing
    // to cut, and the request is refused.
    const bbox = (body.bbox as Box | undefined) ?? getBounds(place);
    if (!bbox) throw new Refusal(400, 'no_route');
    return cut(bbox);
  },
};
