import { ImageManipulator, SaveFormat } from 'expo-image-manipulator';

import { type PhotoSize, type SaveJpeg } from './photos.types';

type Source = Parameters<typeof ImageManipulator.manipulate>[0];

/** A photo's pixels take tens of megabytes that the garbage collector does not see: they are given back by hand. */
async function withPixels<T>(work: (held: <R extends { release(): void }>(object: R) => R) => Promise<T>) {
  const objects: { release(): void }[] = [];
  try {
    return await work((object) => (objects.push(object), object));
  } finally {
    for (const object of objects) object.release();
  }
}

export const photoSize: PhotoSize = (uri) =>
  withPixels(async (held) => {
    const { width, height } = held(await held(ImageManipulator.manipulate(uri)).renderAsync());
    return { width, height };
  });

export const saveJpeg: SaveJpeg<Source> = (source, { quality, crop, maxSide = Infinity }) =>
  withPixels(async (held) => {
    const context = held(ImageManipulator.manipulate(source));
    if (crop) context.crop(crop);
    let image = held(await context.renderAsync());
    const { width, height } = image;
    if (Math.max(width, height) > maxSide) {
      image = held(
        await context.resize(width > height ? { width: maxSide } : { height: maxSide }).renderAsync(),
      );
    }
    return (await image.saveAsync({ format: SaveFormat.JPEG, compress: quality })).uri;
  });
