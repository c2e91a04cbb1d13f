import { type ReactNode } from 'react';

import { Column, Row, SectionTitle } from '@/ui/layout';
import { readable } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { WARN } from '../frame/look';

// The parts of a participant's sheet.

export const Section = ({
  title,
  right,
  children,
}: {
  title: string;
  right?: ReactNode;
  children: ReactNode;
}) => (
  <Column>
    <SectionTitle right={right}>{title}</SectionTitle>
    {children}
  </Column>
);

export const SumLine = ({ label, sum, bold }: { label: string; sum?: string; bold?: boolean }) => (
  <Row>
    <Txt grow weight={bold ? '800' : undefined}>
      {label}
    </Txt>
    {sum ? (
      <Txt weight={bold ? '800' : '600'} style={{ flexShrink: 0 }}>
        {sum}
      </Txt>
    ) : null}
  </Row>
);

export const Warning = ({ children }: { children: ReactNode }) => (
  <Txt kind="caption" color={readable(WARN)}>
    {children}
  </Txt>
);
