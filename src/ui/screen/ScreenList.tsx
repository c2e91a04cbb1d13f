import { type LegendListProps, type LegendListRef } from '@legendapp/list/react-native';
import { type RefObject, useRef } from 'react';

import { VirtualList } from '@/platform/screen/VirtualList';

import { type Scrolling, useScrolling } from './scrolling';

type ScreenListProps<Item> = Omit<LegendListProps<Item>, keyof Scrolling | 'children'> &
  Scrolling & {
    data: readonly Item[];
    renderItem: NonNullable<LegendListProps<Item>['renderItem']>;
    keyExtractor: (item: Item, index: number) => string;
    gap?: number;
    /** The browser's list tells of it too, though its types do not say so. */
    onScrollBeginDrag?: () => void;
    listRef?: RefObject<LegendListRef | null>;
  };

/** A screen's list, of any length: only the rows in sight are drawn. A row is drawn anew when its item or `extraData` changes. */
export function ScreenList<Item>({
  onRefresh,
  onScroll,
  inset,
  gap = 10,
  listRef,
  ...list
}: ScreenListProps<Item>) {
  const own = useRef<LegendListRef>(null);
  const ref = listRef ?? own;
  const { props, padding } = useScrolling(
    { onRefresh, onScroll, inset },
    () => void ref.current?.scrollToOffset({ offset: 0, animated: true }),
  );
  return (
    <VirtualList<Item>
      ref={ref}
      style={{ flex: 1 }}
      estimatedItemSize={80}
      recycleItems={false}
      maintainVisibleContentPosition={false}
      contentContainerStyle={{ ...padding, gap }}
      {...props}
      {...list}
    />
  );
}
