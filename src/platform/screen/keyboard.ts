import { Platform } from 'react-native';

/** Since Android 11 the system gives the keyboard's height without the bar below it. */
export const KEYBOARD_LEAVES_OUT_BAR = Platform.OS === 'android' && Number(Platform.Version) >= 30;
