import { type LegendListRef } from '@legendapp/list/react-native';

// The list's own animated way to a row never ends in a browser when rows are measured on the way (seen in 3.7.2): it
// holds the list short of the row, frame after frame. So it glides to a plain offset, and then lands on the row.

/** Farther than so many screens, a glide is only a blur that draws every row in between. */
const GLIDE_SCREENS = 3;

async function glide(list: LegendListRef, offset: number): Promise<void> {
  const { scroll, scrollLength } = list.getState();
  if (Math.abs(offset - scroll) > GLIDE_SCREENS * scrollLength) return;
  await list.scrollToOffset({ offset: Math.max(0, offset), animated: true });
}

export async function scrollToNewest(list: LegendListRef | null): Promise<void> {
  if (!list) return;
  const { contentLength, scrollLength } = list.getState();
  await glide(list, contentLength - scrollLength);
  await list.scrollToEnd({ animated: false });
}

export async function scrollToMiddle(list: LegendListRef | null, key: string): Promise<void> {
  if (!list) return;
  // Asked anew after the glide: a page of the history may have come meanwhile.
  const indexNow = () => list.getState().indexByKey(key);
  const index = indexNow();
  if (index === undefined) return;
  const { positionAtIndex, sizeAtIndex, scrollLength } = list.getState();
  await glide(list, positionAtIndex(index) + ((sizeAtIndex(index) || 0) - scrollLength) / 2);
  await list.scrollToIndex({ index: indexNow() ?? index, viewPosition: 0.5, animated: false });
}
