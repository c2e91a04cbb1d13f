import { useFonts } from 'expo-font';

export const DISPLAY_FONT = 'BlackOpsOne_400Regular';

/** The face that gave the name has no Russian letters; this one is its like and has them all. */
export const displayFont = {
  [DISPLAY_FONT]: require('@expo-google-fonts/russo-one/400Regular/RussoOne_400Regular.ttf'),
};

/** True once it has loaded: the first screen does not wait long for it. */
export const useDisplayFont = (): boolean => useFonts(displayFont)[0];
