import { apiPath } from '@/core/api/apiPath';
import { api } from '@/core/api/client';
import { type Id, sameId, type Sent } from '@/core/api/record';
import { readJson, writeJson } from '@/core/state/jsonFile';
import { serial } from '@/core/state/serial';
import { swallow } from '@/core/swallow';
import { type LatLng } from '@/geo/distance';
import { documents } from '@/platform/storage/files';

export type AreaTrail = { id: Id } & Sent<{
  title: string;
  difficulty: number;
  vehicleType: string;
  lines: LatLng[][];
  /** The one line of a trail that comes without `lines`. */
  preview: LatLng[];
  /** Where its icon stands. */
  icon: LatLng;
}>;

/** The role "SERVICE" is a workshop, any other a base or a rental. */
export type AreaBase = { id: Id } & Sent<LatLng & { name: string; role: string }>;

/** What the community knows around a point. */
export type AreaLayer = Sent<{ tracks: AreaTrail[]; bases: AreaBase[] }>;

type AreaLayerCell = { ts: number; data: AreaLayer };

const CELL_DEGREES = 0.2;
const RADIUS_KM = 40;
const FRESH_MS = 14 * 86_400_000;
const STEPS = [0, 1, -1];

export const cellOf = (lat: number, lng: number): [row: number, column: number] => [
  Math.round(lat / CELL_DEGREES),
  Math.round(lng / CELL_DEGREES),
];

const FOLDER = 'areaLayer/';
const fileOf = (row: number, column: number) => `${FOLDER}c_${row}_${column}.json`;
const inOrder = serial();

const read = (path: string) => readJson<AreaLayerCell>(documents, path).catch(() => null);

async function storedAround(row: number, column: number): Promise<AreaLayer | null> {
  for (const north of STEPS) {
    for (const east of STEPS) {
      const cell = await read(fileOf(row + north, column + east));
      if (cell?.data && Date.now() - cell.ts < FRESH_MS) return cell.data;
    }
  }
  return (await read(fileOf(row, column)))?.data ?? null;
}

/** From the server; without its answer, from what the phone kept of this cell and its neighbours. Never fails. */
export async function getAreaLayer(lat: number, lng: number): Promise<AreaLayer | null> {
  const [row, column] = cellOf(lat, lng);
  const data = await api
    .get<AreaLayer | null>(apiPath`/map-layer?lat=${lat.toFixed(4)}&lng=${lng.toFixed(4)}&r=${RADIUS_KM}`)
    .catch(() => null);
  if (!data) return storedAround(row, column);
  await inOrder(() => writeJson(documents, fileOf(row, column), { ts: Date.now(), data })).catch((error) =>
    swallow(error, 'area layer'),
  );
  return data;
}

/** A trail of any area that the phone keeps: it can be followed without a network. */
export async function keptTrail(id: Id): Promise<AreaTrail | null> {
  for (const name of await documents.list(FOLDER).catch(() => [])) {
    const trail = (await read(FOLDER + name))?.data?.tracks?.find((one) => sameId(one.id, id));
    if (trail) return trail;
  }
  return null;
}
