/** Opens the app's own page of the phone's settings, where permissions are changed. Never throws. */
export type OpenAppSettings = () => Promise<void>;
