import { type ReactNode, useState } from 'react';

import { listOf } from '@/core/api/record';
import { Section } from '@/events/page/Section';
import { type EventRecord } from '@/events/records/event';
import { Button } from '@/ui/controls/Button';
import { Panel, Row } from '@/ui/layout';
import { Pill } from '@/ui/Pill';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { Line } from './Card';

const LONG = 260;

export const Tags = ({ label, tags }: { label: string; tags: { text: string; color: string }[] }) => (
  <Row gap={16}>
    <Txt color={C.mu}>{label}</Txt>
    <Row grow wrap gap={6} style={{ justifyContent: 'flex-end' }}>
      {tags.map(({ text, color }, i) => (
        <Pill key={i} small outlined label={text.toUpperCase()} color={color} />
      ))}
    </Row>
  </Row>
);

type AboutProps = {
  title: string;
  event: EventRecord;
  accent: string;
  /** `Tags` above and below the organiser's own rows. */
  first?: ReactNode;
  last?: ReactNode;
  children?: ReactNode;
};

/** What a training or a friendly ride is about. Beside the short facts, a long description waits for a tap. */
export function About({
  title,
  event: { outingInfo, description },
  accent,
  first,
  last,
  children,
}: AboutProps) {
  const [unfolded, setUnfolded] = useState(false);
  const rows = listOf(outingInfo?.rows);
  const hasBox = Boolean(first || last || rows.length);
  if (!hasBox && !description && !children) return null;
  const folds = hasBox && (description?.length ?? 0) > LONG;
  return (
    <Section title={title}>
      {hasBox ? (
        <Panel>
          {first}
          {rows.map((row, i) => (
            <Line key={i} label={row.title} value={row.text} />
          ))}
          {last}
        </Panel>
      ) : null}
      {description && (unfolded || !folds) ? <Txt color={C.mu}>{description}</Txt> : null}
      {folds ? (
        <Button
          small
          look="link"
          color={accent}
          label={unfolded ? 'Свернуть описание' : 'Описание полностью'}
          onPress={() => setUnfolded(!unfolded)}
        />
      ) : null}
      {children}
    </Section>
  );
}
