import { useFonts } from 'expo-font';
import { useEffect, useState } from 'react';

import { displayFont } from '@/ui/displayFont';
import { iconFont } from '@/ui/Icon';

const LONGEST_WAIT_MS = 700;

/**
 * True when the fonts have loaded, or when waiting for it has taken long enough: then texts change their look
 * when it comes.
 */
export function useFontOrTimeout(): boolean {
  const [loaded] = useFonts({ ...iconFont, ...displayFont });
  const [waited, setWaited] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setWaited(true), LONGEST_WAIT_MS);
    return () => clearTimeout(timer);
  }, []);
  return loaded || waited;
}
