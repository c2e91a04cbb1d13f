import { type ReactNode } from 'react';

import { Panel, SectionTitle } from '@/ui/layout';

type RowsProps<Item> = {
  /** Left out where the rows stand under a heading of their own. */
  title?: string;
  right?: ReactNode;
  items: readonly Item[];
  children: (item: Item, divided: boolean) => ReactNode;
};

/** A section of people. Without anybody it shows nothing, not even its title. */
export const Rows = <Item,>({ title, right, items, children }: RowsProps<Item>) =>
  items.length === 0 ? null : (
    <>
      {title ? <SectionTitle right={right}>{title}</SectionTitle> : null}
      <Panel flush>{items.map((item, i) => children(item, i > 0))}</Panel>
    </>
  );
