// The package's browser part encodes a full-size PNG at every step: seconds for one photo.
import { type PhotoSize, type SaveJpeg } from './photos.types';

async function decoded(src: string): Promise<HTMLImageElement> {
  const image = Object.assign(new Image(), { crossOrigin: 'anonymous', src });
  await image.decode();
  return image;
}

const sizeOf = (picture: HTMLImageElement | HTMLVideoElement) =>
  picture instanceof HTMLVideoElement
    ? { width: picture.videoWidth, height: picture.videoHeight }
    : { width: picture.naturalWidth, height: picture.naturalHeight };

export const photoSize: PhotoSize = async (uri) => sizeOf(await decoded(uri));

export const saveJpeg: SaveJpeg<HTMLVideoElement> = async (source, { quality, crop, maxSide = Infinity }) => {
  const picture = typeof source === 'string' ? await decoded(source) : source;
  const area = crop ?? { originX: 0, originY: 0, ...sizeOf(picture) };
  const scale = Math.min(1, maxSide / Math.max(area.width, area.height));
  const [width, height] = [Math.round(area.width * scale), Math.round(area.height * scale)];
  const canvas = Object.assign(document.createElement('canvas'), { width, height });
  const context = Object.assign(canvas.getContext('2d')!, { imageSmoothingQuality: 'high' });
  context.drawImage(picture, area.originX, area.originY, area.width, area.height, 0, 0, width, height);
  const jpeg = await new Promise<Blob | null>((done) => canvas.toBlob(done, 'image/jpeg', quality));
  if (!jpeg) throw new Error('the picture is empty');
  return URL.createObjectURL(jpeg);
};
