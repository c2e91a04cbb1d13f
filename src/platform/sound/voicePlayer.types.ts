export type Playback = {
  loaded: boolean;
  playing: boolean;
  ended: boolean;
  /** Seconds. The duration is 0 while it is unknown. */
  position: number;
  duration: number;
};

/** None of its commands throws. */
export type VoicePlayer = {
  /** Asked before the file has loaded, it starts as soon as it can. */
  play(): void;
  pause(): void;
  /** Seconds. */
  seek(position: number): void;
  /** After it nothing more is told. */
  close(): void;
};

/** A file that cannot be played simply never loads. */
export type OpenVoice = (uri: string, onChange: (now: Playback) => void) => VoicePlayer;
