import { type ComponentType, type Ref } from 'react';

export type CameraSide = 'back' | 'front';
export type Flash = 'off' | 'on' | 'auto';

export type Video = {
  /** An address, or a bare path. */
  path: string;
  /** 0 when unknown. */
  seconds: number;
};

export type CameraHandle = {
  /** An address, or a bare path. */
  takePhoto(): Promise<string | null>;
  /** Settles when the recording has ended, by `stop` or by itself. */
  record(): Promise<Video | null>;
  stop(): void;
};

export type CameraPaneProps = {
  ref: Ref<CameraHandle>;
  side: CameraSide;
  mode: 'photo' | 'video';
  /** For photos. */
  flash: Flash;
  /** The same lamp, burning on: for videos. */
  torch: boolean;
  sound: boolean;
  /** From 0 to 1, the farthest that the camera reaches. */
  zoom: number;
};

export type CameraService = {
  /** False where callers use the phone's own camera app instead. */
  isThere(): boolean;
  /** What the camera sees. Only where there is one. */
  Pane: ComponentType<CameraPaneProps>;
  /** Both ask the rider, unless it is already settled. */
  askCamera(): Promise<boolean>;
  askMicrophone(): Promise<boolean>;
};
