/** The over-the-air updates of the app's code, and the restart that loads it anew. */
export type Updates = {
  /** False in the browser and in development: there is nothing to ask. */
  enabled: boolean;
  /** The running code is the one that was installed with the app. */
  embedded: boolean;
  updateId: string | null;
  createdAt: Date | null;
  runtimeVersion: string | null;
  isNewerAvailable(): Promise<boolean>;
  download(): Promise<void>;
  /** Starts the app's code over. Rejects when it cannot. */
  restart(): Promise<void>;
};
