import { type ReactNode } from 'react';

import { type Query } from '@/core/load/useApi';
import { Loaded, Screen, ScreenScroll } from '@/ui/screen';

export const SHOP_HOME = '/garage?view=shop';
const FAILED = { title: 'Магазин не загрузился', sub: 'Проверьте интернет и потяните экран вниз.' };

type ShopScreenProps<T> = {
  title: string;
  sub?: string | null;
  query: Query<T>;
  /** False for a page that brings its own list, or is not to be pulled. */
  scroll?: boolean;
  children: (data: T) => ReactNode;
};

/** A page of the shop. A pull that fails leaves it as it is, without a word. */
export const ShopScreen = <T,>({ title, sub, query, scroll = true, children }: ShopScreenProps<T>) => (
  <Screen title={title} subtitle={sub} fallback={SHOP_HOME}>
    <Loaded query={query} failed={FAILED}>
      {(data) =>
        scroll ? (
          <ScreenScroll gap={8} onRefresh={query.reload}>
            {children(data)}
          </ScreenScroll>
        ) : (
          children(data)
        )
      }
    </Loaded>
  </Screen>
);
