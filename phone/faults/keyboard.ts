import { act } from '@testing-library/react-native';
import { DeviceEventEmitter } from 'react-native';

import { type Box, layOut, tellSizes } from '../layout/boxes';
import { BARS, phone } from '../phone';
import { placeOf } from './views';

/** With its row of suggestions, and without the system's bar below it. */
const HEIGHT = 300;

/**
 * The fields below the keyboard's upper edge. Android brings the one that is typed into above it, but only where what
 * scrolls ends there. `end` is where that lies; without any, the window's.
 */
function coveredIn(box: Box, above: number, end: number, edge: number): string[] {
  const { view, style, height, inside } = box;
  const top = above + box.y;
  if (style.display === 'none') return [];
  if (view.type === 'TextInput') {
    const isCovered = top + height > edge + 1 && end > edge + 1 && view.props.editable !== false;
    const name = view.props['aria-label'] ?? view.props.accessibilityLabel ?? view.props.placeholder;
    return isCovered
      ? [`the keyboard covers the field "${name}" (${placeOf(view.internalInstanceHandle)})`]
      : [];
  }
  const scrolls = /ScrollView$/.test(view.type) && !view.props.horizontal;
  return inside.flatMap((one) => coveredIn(one, top, scrolls ? Math.min(end, top + height) : end, edge));
}

/** Raises the keyboard over what is shown. */
export async function keyboardFaults(): Promise<string[]> {
  const endCoordinates = { height: HEIGHT, width: phone.size.width, screenX: 0, screenY: 0 };
  await act(async () => void DeviceEventEmitter.emit('keyboardDidShow', { endCoordinates }));
  await act(async () => tellSizes(layOut()));
  const faults = layOut().flatMap((window) =>
    coveredIn(window, 0, Infinity, phone.size.height - BARS.bottom - HEIGHT),
  );
  await act(async () => void DeviceEventEmitter.emit('keyboardDidHide', {}));
  return faults;
}
