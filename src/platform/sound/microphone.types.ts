/** One recording, which holds the microphone until it is stopped. */
export type Take = {
  start(): void;
  /** Gives the microphone back, started or not. The address of an MPEG-4 file, or null. Never rejects. */
  stop(): Promise<string | null>;
};

export type Microphone = {
  /** Asks the rider, unless it is already settled. */
  ask(): Promise<boolean>;
  /** May take long, or for ever, while another app records. */
  open(): Promise<Take>;
};
