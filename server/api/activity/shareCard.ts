/*
 * Draws a track and its height profile as a PNG, keeps it as an upload and answers with its
 * address. The picture is one byte array of palette indices: `drawCard` fills it, `png` compresses
 * and wraps it. Shapes are painted straight over each other, so the later one wins.
 */
import { crc32, deflateSync } from 'node:zlib';

import { type ShareCardRequest } from '@/activity/outing/sharing';
import { planeAround } from '@/geo/place';
import { mediaUrl } from '@server/world/media';

import { type Family, keepUpload } from '../ask';

// The card with the track and its profile. It has no words: this server has no fonts.

const [WIDTH, HEIGHT] = [540, 960];
/**
 * Red, green and blue of three colours in turn; a pixel holds the index of its triple. Index 0 is
 * the background, because a new array is filled with zeros.
 */
const PALETTE = [16, 18, 22, 255, 106, 43, 110, 52, 30];
const [LINE, GROUND] = [1, 2];

type Dot = { x: number; y: number };

/**
 * The length counts the data alone, while the checksum covers name and data. An empty IEND thus
 * takes 12 bytes and has length 0.
 */
function chunk(name: string, data: Uint8Array): Buffer {
  const framed = Buffer.concat([Buffer.alloc(4), Buffer.from(name), data, Buffer.alloc(4)]);
  framed.writeUInt32BE(data.length);
  framed.writeUInt32BE(crc32(framed.subarray(4, -4)), framed.length - 4);
  return framed;
}

function png(rows: Uint8Array): Buffer<ArrayBuffer> {
  // Sizes are big-endian: 540 is written as 2 and 28, for 2 * 256 + 28. The 8 and 3 after them
  // mean eight bits a pixel and colours from a palette.
  const header = Buffer.from([0, 0, WIDTH >> 8, WIDTH & 255, 0, 0, HEIGHT >> 8, HEIGHT & 255, 8, 3, 0, 0, 0]);
  return Buffer.concat([
    Buffer.from('89504e470d0a1a0a', 'hex'),
    chunk('IHDR', header),
    chunk('PLTE', Buffer.from(PALETTE)),
    chunk('IDAT', deflateSync(rows)),
    chunk('IEND', Buffer.alloc(0)),
  ]);
}

function trackDots(points: ShareCardRequest['points']): Dot[] {
  const [lats, lngs] = [points.map(([lat]) => lat), points.map(([, lng]) => lng)];
  const middle = (values: number[]) => (Math.min(...values) + Math.max(...values)) / 2;
  const plane = planeAround({ lat: middle(lats), lng: middle(lngs) });
  const places = points.map(([lat, lng]) => plane.to({ lat, lng }));
  // The furthest coordinate lands 220 pixels from the centre at 270, 360. The floor of 1 keeps a
  // track of a single place from dividing by zero.
  const scale = 220 / Math.max(1, ...places.flatMap(({ x, y }) => [Math.abs(x), Math.abs(y)]));
  return places.map(({ x, y }) => ({ x: WIDTH / 2 + x * scale, y: 360 - y * scale }));
}

function drawCard({ points, elevs, breaks = [] }: ShareCardRequest): Uint8Array {
  // Every row begins with one byte that names its filter: none.
  const rows = new Uint8Array((WIDTH + 1) * HEIGHT);
  function block({ x, y }: Dot, height: number, color: number) {
    for (let row = Math.round(y); row < y + height; row++) {
      // The row is one byte longer than the picture is wide, and painting must stay off that first
      // byte. `Math.round(x)` of 0 would touch it, but both callers keep x well inside.
      const start = row * (WIDTH + 1) + Math.round(x);
      rows.fill(color, start, start + 4);
    }
  }
  function stroke(dots: Dot[], paint: (dot: Dot) => void, gaps: number[] = []) {
    dots.forEach((to, i) => {
      const from = gaps.includes(i) ? to : (dots[i - 1] ?? to);
      const steps = Math.ceil(Math.hypot(to.x - from.x, to.y - from.y));
      // With no distance, `steps` is 0 and the increment is Infinity, so one dot is painted and
      // the loop ends. The first point and those after a gap rely on this.
      for (let part = 0; part < 1; part += 1 / steps) {
        paint({ x: from.x + (to.x - from.x) * part, y: from.y + (to.y - from.y) * part });
      }
    });
  }

  // The lowest height sits at y 860 and the highest at 700. A level ride would divide by zero,
  // hence the 1.
  const [lowest, highest] = [Math.min(...elevs), Math.max(...elevs)];
  const profile = elevs.map((ele, i) => ({
    x: 50 + (440 * i) / elevs.length,
    y: 860 - (160 * (ele - lowest)) / (highest - lowest || 1),
  }));
  // The ground goes first, down to row 880, or it would cover the profile line.
  stroke(profile, (dot) => block(dot, 880 - dot.y, GROUND));
  stroke(profile, (dot) => block(dot, 3, LINE));
  stroke(
    trackDots(points),
    (dot) => block(dot, 4, LINE),
    breaks.map(([index]) => index),
  );
  return rows;
}

export const shareCard: Family = {
  async 'POST /share-card'(ask) {
    const picture = new File([png(drawCard(ask.body as ShareCardRequest))], 'card.png', {
      type: 'image/png',
    });
    const { path } = await keepUpload({ ...ask, files: [Object.assign(picture, { field: 'card' })] }, 'card');
    return { url: mediaUrl(path) };
  },
};
