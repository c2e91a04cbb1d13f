import { LegendList } from '@legendapp/list/react-native';
import { cloneElement, type ComponentProps, type ReactElement } from 'react';
import { type RefreshControlProps } from 'react-native';

type Props<Item> = ComponentProps<typeof LegendList<Item>> & {
  refreshControl?: ReactElement<RefreshControlProps> | null;
};

/** In a browser the list scrolls a view of its own and ignores the pull: it is put around it, as around a scroll view. */
export function VirtualList<Item>({ refreshControl, ...props }: Props<Item>) {
  const list = <LegendList<Item> {...props} />;
  return refreshControl ? cloneElement(refreshControl, { style: { flex: 1 } }, list) : list;
}
