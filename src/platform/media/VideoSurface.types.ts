import { type Ref } from 'react';
import { type StyleProp, type ViewStyle } from 'react-native';

export type VideoState = {
  status: 'idle' | 'loading' | 'readyToPlay' | 'error';
  /** Seconds. The duration is 0 while it is unknown. */
  position: number;
  duration: number;
  playing: boolean;
  muted: boolean;
  volume: number;
  /** null where the player cannot tell. */
  audioTracks: number | null;
};

export type VideoHandle = {
  /** Seconds. Plays on from there, also after the end, unless `paused` is set. */
  seek(position: number): void;
  /** For a video that its own controls have started: `paused` knows nothing of that. */
  pause(): void;
  /** Loads the same address anew: after an error. */
  reload(): void;
  state(): VideoState;
};

export type VideoSurfaceProps = {
  ref?: Ref<VideoHandle>;
  /** A file, an HLS stream, or nothing. Another address goes to the same player. */
  uri: string | null | undefined;
  /** It loads all the same. */
  paused?: boolean;
  /** A muted video leaves the music of other apps playing. */
  muted?: boolean;
  loop?: boolean;
  /** The system's own, with full screen. Without them touches pass through the video. */
  controls?: boolean;
  fit?: 'contain' | 'cover';
  /** Keeps a file of the server on the phone. */
  cached?: boolean;
  /** For a video that is clipped, turned or faded by the views around it: Android draws it another, dearer way. */
  clipped?: boolean;
  style?: StyleProp<ViewStyle>;
  /** Also after each wait for more data. */
  onReady?: () => void;
  onError?: (message: string) => void;
  /** Seconds, every `timeEverySec` while it plays. */
  onTime?: (position: number, duration: number) => void;
  timeEverySec?: number;
  /** Never with `loop`. */
  onEnd?: () => void;
};
