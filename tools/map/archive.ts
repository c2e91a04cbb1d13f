// Writes PMTiles archives: one file with all tiles of a map, read in parts.
import { writeFileSync } from 'node:fs';
import { gzipSync } from 'node:zlib';
import { Compression, TileType, zxyToTileId } from 'pmtiles';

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

type Entry = { id: number; offset: number; length: number };
/** The header and the first list of tiles have to lie in the first 16 KB. */
const HEADER = 127;
const FIRST = 16_384 - HEADER;

export function writeArchive(file: string, tiles: Tile[], { type, packed, bounds, center, metadata }: Archive) {
  const entries: Entry[] = [];
  const parts: Uint8Array[] = [];
  let offset = 0;
  const ordered = tiles.map((tile) => ({ ...tile, id: zxyToTileId(tile.z, tile.x, tile.y) }));
  for (const { id, data } of ordered.sort((a, b) => a.id - b.id)) {
    const stored = packed ? gzipSync(data, { level: 9 }) : data;
    entries.push({ id, offset, length: stored.length });
    parts.push(stored);
    offset += stored.length;
  }

  // A long list is parted: the first one then says where the others are.
  let root = listOf(entries, 1);
  const lists: Uint8Array[] = [];
  for (let size = 1024; root.length > FIRST; size *= 2) {
    lists.length = 0;
    const leaves: Entry[] = [];
    let at = 0;
    for (let i = 0; i < entries.length; i += size) {
      const list = listOf(entries.slice(i, i + size), 1);
      leaves.push({ id: entries[i].id, offset: at, length: list.length });
      lists.push(list);
      at += list.length;
    }
    root = listOf(leaves, 0);
  }
  const about = gzipSync(JSON.stringify(metadata));

  const header = Buffer.alloc(HEADER);
  header.write('PMTiles', 0);
  header.writeUInt8(3, 7);
  const sections = [[root], [about], lists, parts].map((section) => section.reduce((sum, part) => sum + part.length, 0));
  let start = HEADER;
  sections.forEach((length, i) => {
    header.writeBigUInt64LE(BigInt(start), 8 + i * 16);
    header.writeBigUInt64LE(BigInt(length), 16 + i * 16);
    start += length;
  });
  for (const at of [72, 80, 88]) header.writeBigUInt64LE(BigInt(entries.length), at);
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

/** `run` is 1 for tiles and 0 for further lists. */
function listOf(entries: Entry[], run: number): Uint8Array {
  const bytes: number[] = [];
  const write = (value: number) => {
    for (; value > 127; value = Math.floor(value / 128)) bytes.push((value % 128) + 128);
    bytes.push(value);
  };
  write(entries.length);
  entries.forEach(({ id }, i) => write(i ? id - entries[i - 1].id : id));
  entries.forEach(() => write(run));
  entries.forEach(({ length }) => write(length));
  // 0 says: right behind the one before.
  entries.forEach(({ offset }, i) =>
    write(i && offset === entries[i - 1].offset + entries[i - 1].length ? 0 : offset + 1),
  );
  return gzipSync(Uint8Array.from(bytes), { level: 9 });
}
