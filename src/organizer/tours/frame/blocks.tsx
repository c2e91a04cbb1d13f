import { type ReactNode } from 'react';
import { StyleSheet, Text } from 'react-native';

import { type EventStatus } from '@/events/records/event';
import { Button } from '@/ui/controls/Button';
import { Card, fk } from '@/ui/form';
import { Icon } from '@/ui/Icon';
import { Column, Panel, Row } from '@/ui/layout';
import { Pill } from '@/ui/Pill';
import { C, readable } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { OK } from './look';

type Status = EventStatus | null | undefined;

export const CheckList = ({ lines }: { lines: readonly string[] }) => (
  <Column gap={6}>
    {lines.map((line) => (
      <Row key={line}>
        <Icon name="checkmark" size={16} color={OK} />
        <Txt kind="bodySm">{line}</Txt>
      </Row>
    ))}
  </Column>
);

/** Small tags that wrap. Without any it takes no room. */
export const Tags = ({ labels }: { labels: readonly string[] }) =>
  labels.length > 0 ? (
    <Row wrap gap={6}>
      {labels.map((label, i) => (
        <Pill key={i} outlined label={label} />
      ))}
    </Row>
  ) : null;

type SummaryCardProps = {
  title: string;
  meta: string;
  accent: string;
  status: Status;
  isPrivate: boolean;
  words: Record<'cancelled' | 'finished' | 'private' | 'open', string> & { draft?: string };
  children?: ReactNode;
};

function statePill({ status, isPrivate, words, accent }: SummaryCardProps) {
  if (status === 'CANCELLED') return { label: words.cancelled, color: C.acc };
  if (status === 'FINISHED') return { label: words.finished, color: C.mu2 };
  if (status === 'DRAFT') return { label: words.draft ?? 'Черновик', color: C.gold };
  return { label: isPrivate ? words.private : words.open, color: accent };
}

export const SummaryCard = (props: SummaryCardProps) => (
  <Panel style={styles.block}>
    <Row style={styles.top}>
      <Column grow gap={3}>
        <Txt kind="h1" lines={2}>
          {props.title}
        </Txt>
        <Txt kind="note" color={C.mu}>
          {props.meta}
        </Txt>
      </Column>
      <Pill outlined {...statePill(props)} />
    </Row>
    {props.children}
  </Panel>
);

type PublishCardProps = {
  accent: string;
  hint: string;
  busy: boolean;
  onPublish: () => void;
  title?: string;
  label?: string;
};

export const PublishCard = ({
  accent,
  hint,
  busy,
  onPublish,
  title = 'ЧЕРНОВИК',
  label = 'Опубликовать событие',
}: PublishCardProps) => (
  <Panel style={[styles.block, { borderColor: C.gold + '88' }]}>
    <Row gap={7}>
      <Icon name="eye-off-outline" size={14} color={readable(C.gold)} />
      <Text role="heading" style={[fk.cardTitle, { color: readable(C.gold) }]}>
        {title}
      </Text>
    </Row>
    <Txt kind="note" color={C.mu}>
      {hint}
    </Txt>
    <Button icon="rocket" label={label} color={accent} busy={busy} onPress={onPublish} />
  </Panel>
);

type ManagementBlockProps = {
  accent: string;
  status: Status;
  labels: Record<'finish' | 'cancel' | 'remove' | 'hint', string>;
  onFinish: () => void;
  onCancel: () => void;
  onDelete: () => void;
};

export const ManagementBlock = ({
  accent,
  status,
  labels,
  onFinish,
  onCancel,
  onDelete,
}: ManagementBlockProps) => (
  <Card title="УПРАВЛЕНИЕ" icon="settings-outline" accent={accent}>
    <Column>
      {status === 'ACTIVE' ? (
        <Button look="tinted" color={OK} icon="flag-outline" label={labels.finish} onPress={onFinish} />
      ) : null}
      {status === 'CANCELLED' || status === 'FINISHED' ? null : (
        <Button look="tinted" color={C.gold} icon="ban-outline" label={labels.cancel} onPress={onCancel} />
      )}
      {status === 'CANCELLED' ? (
        <Button look="tinted" icon="trash-outline" label={labels.remove} onPress={onDelete} />
      ) : (
        <Txt kind="note" color={C.mu} center>
          {labels.hint}
        </Txt>
      )}
    </Column>
  </Card>
);

const styles = StyleSheet.create({ block: { marginBottom: 12 }, top: { alignItems: 'flex-start' } });
