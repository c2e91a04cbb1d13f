import { type ReactNode } from 'react';

import { type IconName } from '@/ui/Icon';
import { Column, Panel, Row } from '@/ui/layout';
import { IconTile } from '@/ui/ListRow';
import { Oswald } from '@/ui/Oswald';
import { C, readable } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

/** Where the rider answers or books: the one card of a page that stands out. */
export const ActionCard = ({
  title,
  accent,
  children,
}: {
  title: string;
  accent: string;
  children: ReactNode;
}) => (
  <Panel gap={12} style={{ padding: 16, borderColor: accent + '55' }}>
    <Oswald role="heading" size={14} caps color={readable(accent)}>
      {title}
    </Oswald>
    {children}
  </Panel>
);

type StandingProps = { icon: IconName; color: string; title: string; sub?: string; children?: ReactNode };

/** How the rider stands: «Вы записаны». */
export const Standing = ({ icon, color, title, sub, children }: StandingProps) => (
  <Row gap={12}>
    <IconTile icon={icon} color={color} size={42} />
    <Column grow gap={1}>
      <Txt kind="h2">{title}</Txt>
      {sub ? (
        <Txt kind="bodySm" color={C.mu}>
          {sub}
        </Txt>
      ) : null}
    </Column>
    {children}
  </Row>
);

type LineProps = { label: string; value: string; color?: string; strong?: boolean };

/** A label at the left, its value at the right. */
export const Line = ({ label, value, color = C.text, strong }: LineProps) => (
  <Row gap={16} style={{ alignItems: 'flex-start', justifyContent: 'space-between' }}>
    <Txt color={strong ? C.text : C.mu} weight={strong ? '800' : undefined}>
      {label}
    </Txt>
    <Txt
      color={readable(color)}
      weight={strong ? '800' : '700'}
      style={{ maxWidth: '68%', flexShrink: 0, textAlign: 'right' }}
    >
      {value}
    </Txt>
  </Row>
);

export const Subheading = ({ children }: { children: string }) => (
  <Txt role="heading" kind="label" color={C.mu2}>
    {children}
  </Txt>
);
