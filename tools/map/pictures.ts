// Packs pictures as the browser does, and lets it draw lines on them first.
import { type Page } from '@playwright/test';

export const SIDE = 256;

/** A way on a picture: points in pixels, one after another. */
export type Stroke = { color: string; width: number; points: number[] };

/** Red, green, blue and alpha for each pixel of a tile. Quality 1 keeps every value as it is. */
export async function pack(
  page: Page,
  pixels: Uint8ClampedArray,
  quality: number,
  strokes: Stroke[] = [],
): Promise<Uint8Array> {
  const packed = await page.evaluate(drawAndPack, {
    pixels: Buffer.from(pixels.buffer).toString('base64'),
    side: SIDE,
    quality,
    strokes,
  });
  return Buffer.from(packed, 'base64');
}

type Order = { pixels: string; side: number; quality: number; strokes: Stroke[] };

/** Runs in the browser. */
async function drawAndPack({ pixels, side, quality, strokes }: Order): Promise<string> {
  const canvas = new OffscreenCanvas(side, side);
  const pen = canvas.getContext('2d')!;
  const data = Uint8ClampedArray.from(atob(pixels), (letter) => letter.charCodeAt(0));
  pen.putImageData(new ImageData(data, side, side), 0, 0);
  pen.lineJoin = pen.lineCap = 'round';
  for (const { color, width, points } of strokes) {
    pen.beginPath();
    for (let i = 0; i < points.length; i += 2) pen.lineTo(points[i], points[i + 1]);
    // Thinner than a pixel: paler.
    pen.globalAlpha = Math.min(1, width);
    pen.lineWidth = Math.max(1, width);
    pen.strokeStyle = color;
    pen.stroke();
  }
  const bytes = new Uint8Array(
    await (await canvas.convertToBlob({ type: 'image/webp', quality })).arrayBuffer(),
  );
  let text = '';
  for (const byte of bytes) text += String.fromCharCode(byte);
  return btoa(text);
}
