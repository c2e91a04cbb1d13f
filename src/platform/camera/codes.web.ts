// Most browsers have no reader of codes. This one is a megabyte, fetched from the app's own site when the scanner opens.
import { Asset } from 'expo-asset';

const PAUSE_MS = 150;
/** Enough for a code that fills a fifth of the picture; more only takes longer. */
const LONGER_SIDE = 1280;

let loading: Promise<typeof import('zxing-wasm/reader')> | undefined;

async function loadReader() {
  const reader = await import('zxing-wasm/reader');
  // eslint-disable-next-line @typescript-eslint/no-require-imports -- an asset
  const { uri } = Asset.fromModule(require('zxing-wasm/reader/zxing_reader.wasm'));
  await reader.prepareZXingModule({ overrides: { locateFile: () => uri }, fireImmediately: true });
  return reader;
}

/** Tells the QR codes in the video's picture, several times a second. Returns the function that ends it. */
export function watchCodes(video: HTMLVideoElement, onCodes: (texts: string[]) => void): () => void {
  const context = document.createElement('canvas').getContext('2d', { willReadFrequently: true })!;
  let isOver = false;

  async function look() {
    const reader = await (loading ??= loadReader());
    if (video.readyState < HTMLMediaElement.HAVE_CURRENT_DATA) return;
    const scale = Math.min(1, LONGER_SIDE / Math.max(video.videoWidth, video.videoHeight));
    const [width, height] = [Math.round(video.videoWidth * scale), Math.round(video.videoHeight * scale)];
    Object.assign(context.canvas, { width, height });
    context.drawImage(video, 0, 0, width, height);
    const codes = await reader.readBarcodes(context.getImageData(0, 0, width, height), {
      formats: ['QRCode'],
    });
    if (codes.length > 0 && !isOver) onCodes(codes.map(({ text }) => text));
  }

  void (async () => {
    while (!isOver) {
      const pause = await look().then(
        () => PAUSE_MS,
        () => {
          loading = undefined; // the reader has not come: the network may return
          return 20 * PAUSE_MS;
        },
      );
      await new Promise((resolve) => setTimeout(resolve, pause));
    }
  })();
  return () => void (isOver = true);
}
