export type PixelSize = { width: number; height: number };
export type CropArea = PixelSize & { originX: number; originY: number };

export type JpegOptions = {
  /** From 0 to 1. */
  quality: number;
  crop?: CropArea;
  /** A larger picture is shrunk until its longer side has so many pixels. */
  maxSide?: number;
};

/** As it is seen: a photo taken upright is higher than wide. */
export type PhotoSize = (uri: string) => Promise<PixelSize>;

/** A new JPEG file in the cache, without the original's EXIF data. `Picture` is one that lies in memory. */
export type SaveJpeg<Picture> = (source: string | Picture, options: JpegOptions) => Promise<string>;
