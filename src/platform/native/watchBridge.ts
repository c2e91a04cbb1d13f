/** `paired`: a watch is there and can take a token. */
export type WatchState = { supported: boolean; paired?: boolean };

type WatchBridge = {
  isWatchLinkAvailable(): boolean;
  getWatchState(): WatchState;
  addWatchStateListener(listener: (state: WatchState) => void): { remove(): void };
  /** True when the watch has taken the token; false when it waits on the phone until the watch asks. */
  sendWatchToken(token: string, apiBase: string, text: string, heartRate: boolean): Promise<boolean>;
  clearWatchToken(): Promise<boolean>;
};

/** The channel to the app on an Apple Watch. Neither Android nor a browser has one. */
export const watchBridge: WatchBridge = {
  isWatchLinkAvailable: () => false,
  getWatchState: () => ({ supported: false }),
  addWatchStateListener: () => ({ remove() {} }),
  sendWatchToken: async () => false,
  clearWatchToken: async () => false,
};
