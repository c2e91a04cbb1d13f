import { type OpenAppSettings } from './appSettings.types';

/** A page cannot open the browser's settings. */
export const openAppSettings: OpenAppSettings = async () => {};
