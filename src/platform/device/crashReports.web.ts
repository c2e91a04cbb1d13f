import { type CrashReports } from './crashReports.types';

/** The browser build is for trying the app out: it reports nowhere. */
export const crashReports: CrashReports | null = null;
