import { useFonts } from 'expo-font';
import { useEffect, useState } from 'react';

import { iconFont } from '@/ui/Icon';

const LONGEST_WAIT_MS = 700;

/**
 * True when the fonts have loaded, or when waiting for it has taken long enough: then texts change their look
 * when it comes. The face that gave the name has no Russian letters; this one is its like and has them all.
 */
export function useFontOrTimeout(): boolean {
  const [loaded] = useFonts({
    ...iconFont,
    BlackOpsOne_400Regular: require('@expo-google-fonts/russo-one/400Regular/RussoOne_400Regular.ttf'),
  });
  const [waited, setWaited] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setWaited(true), LONGEST_WAIT_MS);
    return () => clearTimeout(timer);
  }, []);
  return loaded || waited;
}
