import { type ReactNode } from 'react';

import { Row } from '@/ui/layout';
import { Txt } from '@/ui/Txt';

/** A card's title; its figures stand at the right, or below when there is no room. */
export const SectionHead = ({ title, children }: { title: string; children?: ReactNode }) => (
  <Row wrap style={{ justifyContent: 'space-between', rowGap: 2 }}>
    <Txt role="heading" kind="bodySm" weight="800">
      {title}
    </Txt>
    {children}
  </Row>
);

export const Remark = ({ children }: { children?: string | false | null }) =>
  children ? <Txt kind="note">{children}</Txt> : null;
