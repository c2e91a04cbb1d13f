export type Orientation = {
  lockPortrait(): Promise<void>;
  /** Keeps the screen as it is turned now. */
  lockCurrent(): Promise<void>;
  /** Lets the screen turn with the phone. */
  unlock(): Promise<void>;
};
