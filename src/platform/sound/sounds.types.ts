export type Sound = 'chat-out' | 'chat-in';

/** Plays a short cue from its start. Never throws and never fails: where there is no sound, the app is silent. */
export type PlaySound = (sound: Sound) => void;
