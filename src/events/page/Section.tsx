import { type ReactNode } from 'react';

import { Column, Row } from '@/ui/layout';
import { Oswald } from '@/ui/Oswald';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

type SectionProps = {
  title: string;
  /** A few words at the title's right. */
  hint?: string | false | null;
  right?: ReactNode;
  children?: ReactNode;
};

/** A block of an event's page under its title. */
export const Section = ({ title, hint, right, children }: SectionProps) => (
  <Column gap={10} style={{ marginTop: 12 }}>
    <Row wrap={!right}>
      <Oswald role="heading" size={17} caps style={{ flexGrow: 1 }}>
        {title}
      </Oswald>
      {hint ? (
        <Txt kind="caption" color={C.mu2}>
          {hint}
        </Txt>
      ) : null}
      {right}
    </Row>
    {children}
  </Column>
);
