/** Spoken Russian prompts. Never throws and never fails: where nothing can be said, silence is the answer. */
export type Speech = {
  /** Whether there is a text-to-speech service at all. */
  available: boolean;
  /** Cuts off what is being said. */
  say(text: string): void;
  stop(): void;
};
