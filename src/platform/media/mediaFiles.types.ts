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
