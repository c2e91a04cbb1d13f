/** The longer side of a frame, in pixels. */
export const FRAME_SIDE = 1280;

export type TrimmedVideo = {
  uri: string;
  /** Milliseconds; null when unknown. */
  duration: number | null;
};

/** The trimmer's screen has not come up at all. */
export class TrimmerUnopened extends Error {}

export type Compression = { result: Promise<string>; stop(): void };

/** What can be done to a video file on this device. */
export type VideoFiles = {
  /** A JPEG file of the picture at that moment. Rejects past the video's end. */
  frame(uri: string, atMs: number, quality: number): Promise<string>;
  canCompress(): boolean;
  /** To an MP4 file whose longer side has at most `maxSide` pixels. */
  compress(uri: string, maxSide: number, onProgress: (fraction: number) => void): Compression;
  canTrim(): boolean;
  /** Opens the trimmer's own screen. null when the rider leaves it without saving. */
  trim(uri: string, maxSeconds: number): Promise<TrimmedVideo | null>;
};
