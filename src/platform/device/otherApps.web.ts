import { type OpenOtherApp } from './otherApps.types';

// A browser opens an empty page for a scheme that nobody serves, and calls that a success.
export const openOtherApp: OpenOtherApp = () => Promise.reject(new Error('No other apps in a browser'));
