/*
 * Shows what is known about a race as titled rows followed by its description. A long description
 * starts folded when there are rows above it, and a button opens and closes it.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { listOf } from '@/core/api/record';
import { Section } from '@/events/page/Section';
import { type EventRecord } from '@/events/records/event';
import { Button } from '@/ui/controls/Button';
import { Panel, Row } from '@/ui/layout';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

/** A longer description is folded where the rows have said the main things. */
const LONG_CHARS = 260;

export function About({ event: { outingInfo, description } }: { event: EventRecord }) {
  const [isOpen, setOpen] = useState(false);
  // Rows are optional; with neither rows nor a description the whole section disappears.
  const rows = listOf(outingInfo?.rows);
  if (!rows.length && !description) return null;
  // Without rows nothing folds, since the description is then all there is to read. With rows, 260
  // characters still show in full and 261 fold.
  const folds = rows.length > 0 && (description?.length ?? 0) > LONG_CHARS;
  return (
    <Section title="О гонке">
      {rows.length ? (
        <Panel>
          {rows.map(({ title, text }, i) => (
            <Row key={i} gap={12} style={styles.row}>
              <Txt kind="bodySm" color={C.mu2} style={styles.title}>
                {title}
              </Txt>
              <Txt kind="bodySm" grow>
                {text}
              </Txt>
            </Row>
          ))}
        </Panel>
      ) : null}
      {description && (isOpen || !folds) ? <Txt color={C.mu}>{description}</Txt> : null}
      {folds ? (
        <Button
          small
          look="link"
          label={isOpen ? 'Свернуть описание' : 'Описание полностью'}
          style={styles.link}
          onPress={() => setOpen(!isOpen)}
        />
      ) : null}
    </Section>
  );
}

/**
 * The fixed width of the titles lines up the texts beside them in one column.
 */
const styles = StyleSheet.create({
  row: { alignItems: 'flex-start' },
  title: { width: 96 },
  link: { alignSelf: 'flex-start' },
});
