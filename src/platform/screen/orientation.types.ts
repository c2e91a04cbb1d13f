export type Orientation = {
  lockPortrait(): Promise<void>;
  /** Lets the screen turn with the phone. */
  unlock(): Promise<void>;
};
