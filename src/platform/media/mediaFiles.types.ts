/** A photo or a video: from the library, the phone's own camera or the one inside the app. */
export type MediaFile = {
  type: 'image' | 'video';
  uri: string;
  /** Milliseconds, of a video only; null when unknown. */
  duration?: number | null;
  /** Bytes; null when unknown. */
  fileSize: number | null;
};

/** Bytes; null when the file cannot tell. */
export type FileSizeOf = (uri: string) => Promise<number | null>;

/** What the photo library or the phone's camera app tells about a file besides. */
export type PickedMedia = MediaFile & {
  fileName: string | null;
  mimeType: string | null;
  /** Pixels; null when unknown. */
  width: number | null;
  height: number | null;
  /** Only when asked for, and never in a browser. */
  exif: Record<string, unknown> | null;
};

export type PickedDocument = {
  uri: string;
  fileName: string;
  mimeType: string | null;
  fileSize: number | null;
};
