import { useWindowDimensions } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

/** The header; the typed number with the large button; the line that starts next. */
const [HEADER, PAD, LINE] = [56, 130, 176];
/** So much the journal gets before the keys grow beyond what a glove needs. */
const JOURNAL = 120;
const [LEAST_KEY, LARGEST_KEY] = [42, 62];

/** On the lowest screen all keys and both buttons stand, and below them the first of the marks that wait. */
export function useRoom(hasLines: boolean): { keyHeight: number; isLow: boolean } {
  const { height } = useWindowDimensions();
  const { top, bottom } = useSafeAreaInsets();
  const room = height - top - bottom - HEADER - PAD - (hasLines ? LINE : 0);
  const keyHeight = Math.min(LARGEST_KEY, Math.max(LEAST_KEY, Math.floor((room - JOURNAL) / 4)));
  return { keyHeight, isLow: keyHeight === LEAST_KEY };
}
