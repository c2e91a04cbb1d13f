import { nativeApplicationVersion } from 'expo-application';

/** The version that was installed, whatever code an update has brought since. None in the browser. */
export const nativeVersion: string | null = nativeApplicationVersion;
