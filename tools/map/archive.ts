// Writes PMTiles archives: one file with all tiles of a map, read in parts.
import { writeFileSync } from 'node:fs';
import { gzipSync } from 'node:zlib';
import { Compression, type TileType, zxyToTileId } from 'pmtiles';

/** Tiles with the very same `data` are stored once. */
export type Tile = { z: number; x: number; y: number; data: Uint8Array };
export type Archive = {
  type: TileType;
  /** Vector tiles are packed, pictures already are. */
  packed: boolean;
  /** West, south, east, north. */
  bounds: [number, number, number, number];
  center: [lng: number, lat: number, zoom: number];
  metadata: object;
};

/** `run` tiles in a row that are the same; 0 for a further list. */
type Entry = { id: number; offset: number; length: number; run: number };
/** The header and the first list of tiles have to lie in the first 16 KB. */
const HEADER = 127;
const FIRST = 16_384 - HEADER;

export function writeArchive(
  file: string,
  tiles: Tile[],
  { type, packed, bounds, center, metadata }: Archive,
) {
  const entries: Entry[] = [];
  const parts: Uint8Array[] = [];
  const known = new Map<Uint8Array, Entry>();
  let offset = 0;
  const ordered = tiles.map((tile) => ({ ...tile, id: zxyToTileId(tile.z, tile.x, tile.y) }));
  for (const { id, data } of ordered.sort((a, b) => a.id - b.id)) {
    const same = known.get(data);
    const last = entries[entries.length - 1];
    if (same && last.offset === same.offset && last.id + last.run === id) last.run++;
    else if (same) entries.push({ ...same, id, run: 1 });
    else {
      const stored = packed ? gzipSync(data, { level: 9 }) : data;
      const entry = { id, offset, length: stored.length, run: 1 };
      entries.push(entry);
      known.set(data, { ...entry });
      parts.push(stored);
      offset += stored.length;
    }
  }

  // A long list is parted: the first one then says where the others are.
  let root = listOf(entries);
  const lists: Uint8Array[] = [];
  for (let size = 1024; root.length > FIRST; size *= 2) {
    lists.length = 0;
    const leaves: Entry[] = [];
    let at = 0;
    for (let i = 0; i < entries.length; i += size) {
      const list = listOf(entries.slice(i, i + size));
      leaves.push({ id: entries[i].id, offset: at, length: list.length, run: 0 });
      lists.push(list);
      at += list.length;
    }
    root = listOf(leaves);
  }
  const about = gzipSync(JSON.stringify(metadata));

  const header = Buffer.alloc(HEADER);
  header.write('PMTiles', 0);
  header.writeUInt8(3, 7);
  const sections = [[root], [about], lists, parts].map((section) =>
    section.reduce((sum, part) => sum + part.length, 0),
  );
  let start = HEADER;
  sections.forEach((length, i) => {
    header.writeBigUInt64LE(BigInt(start), 8 + i * 16);
    header.writeBigUInt64LE(BigInt(length), 16 + i * 16);
    start += length;
  });
  [tiles.length, entries.length, parts.length].forEach((count, i) =>
    header.writeBigUInt64LE(BigInt(count), 72 + i * 8),
  );
  header.writeUInt8(1, 96); // the tiles lie in the order of the lists
  header.writeUInt8(Compression.Gzip, 97);
  header.writeUInt8(packed ? Compression.Gzip : Compression.None, 98);
  header.writeUInt8(type, 99);
  const zooms = tiles.map(({ z }) => z);
  header.writeUInt8(Math.min(...zooms), 100);
  header.writeUInt8(Math.max(...zooms), 101);
  bounds.forEach((degrees, i) => header.writeInt32LE(Math.round(degrees * 1e7), 102 + i * 4));
  header.writeUInt8(center[2], 118);
  header.writeInt32LE(Math.round(center[0] * 1e7), 119);
  header.writeInt32LE(Math.round(center[1] * 1e7), 123);
  writeFileSync(file, Buffer.concat([header, root, about, ...lists, ...parts]));
}

function listOf(entries: Entry[]): Uint8Array {
  const bytes: number[] = [];
  const write = (value: number) => {
    for (; value > 127; value = Math.floor(value / 128)) bytes.push((value % 128) + 128);
    bytes.push(value);
  };
  write(entries.length);
  entries.forEach(({ id }, i) => write(i ? id - entries[i - 1].id : id));
  entries.forEach(({ run }) => write(run));
  entries.forEach(({ length }) => write(length));
  // 0 says: right behind the one before.
  entries.forEach(({ offset }, i) =>
    write(i && offset === entries[i - 1].offset + entries[i - 1].length ? 0 : offset + 1),
  );
  return gzipSync(Uint8Array.from(bytes), { level: 9 });
}
