import { type ComponentType, type Ref } from 'react';

export type CameraSide = 'back' | 'front';
export type Flash = 'off' | 'on' | 'auto';

export type Video = {
  /** An address, or a bare path. */
  path: string;
  /** 0 when unknown. */
  seconds: number;
};

/** Bits a second. */
export const SMALL_VIDEO_BITRATE = 1_500_000;

export type CameraHandle = {
  /** An address, or a bare path. */
  takePhoto(): Promise<string | null>;
  /** Settles when the recording has ended, by `stop` or by itself. */
  record(): Promise<Video | null>;
  stop(): void;
};

export type CameraPaneProps = {
  ref?: Ref<CameraHandle>;
  side: CameraSide;
  mode: 'photo' | 'video';
  /** For photos. */
  flash: Flash;
  /** The same lamp, burning on: for videos. */
  torch: boolean;
  sound: boolean;
  /** From 0 to 1, the farthest that the camera reaches. */
  zoom: number;
  /** About 960 × 540, at `SMALL_VIDEO_BITRATE`: for a video that is sent as it was recorded. */
  smallVideo?: boolean;
  /** The camera has opened: at first, after a change of `side`, and on a phone at each return to the app. */
  onReady?: () => void;
  onError?: () => void;
  /** The texts of the QR codes in view, again and again while they stay there. Android reads one at a time. */
  onCodes?: (texts: string[]) => void;
};

export type BackCamera = { hasTorch: boolean };

export type CameraService = {
  /** False where callers use the phone's own camera app instead. */
  isThere(): boolean;
  /** What the camera sees. Only where there is one. */
  Pane: ComponentType<CameraPaneProps>;
  /** null when there is none. Only once the camera is allowed; never rejects. */
  backCamera(): Promise<BackCamera | null>;
  /** Does not ask. */
  hasCameraAccess(): Promise<boolean>;
  /** Both ask the rider, unless it is already settled. */
  askCamera(): Promise<boolean>;
  askMicrophone(): Promise<boolean>;
};
