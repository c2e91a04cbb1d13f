/** Opens a link in another app's own scheme. Rejects when that app is not there. */
export type OpenOtherApp = (link: string) => Promise<unknown>;
