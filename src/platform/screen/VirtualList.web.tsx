import { LegendList } from '@legendapp/list/react-native';
import { cloneElement, type ComponentProps, type ReactElement } from 'react';
import { type RefreshControlProps, StyleSheet } from 'react-native';

type Props<Item> = ComponentProps<typeof LegendList<Item>> & {
  refreshControl?: ReactElement<RefreshControlProps> | null;
};

// Else the browser takes a drag sideways for itself, and a gesture around the list never sees it.
const UP_AND_DOWN = { touchAction: 'pan-y pinch-zoom' };

/** In a browser the list scrolls a view of its own and ignores the pull: it is put around it, as around a scroll view. */
export function VirtualList<Item>({ refreshControl, ...props }: Props<Item>) {
  const style = {
    position: 'relative', // as every view: else the glow behind the screen lies over the list's own colour
    ...(!props.horizontal && UP_AND_DOWN),
    ...StyleSheet.flatten(props.style as object),
  } as const;
  const list = <LegendList<Item> {...props} style={style} />;
  return refreshControl ? cloneElement(refreshControl, { style: { flex: 1 } }, list) : list;
}
