import { router } from 'expo-router';
import { type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { useGoBack } from '@/core/links/goBack';
import { webLink } from '@/core/links/links';
import { Button } from '@/ui/controls/Button';
import { IconButton } from '@/ui/controls/IconButton';
import { Row } from '@/ui/layout';
import { shareText } from '@/ui/shareText';
import { C } from '@/ui/theme';

import { formatDate, tzOf } from '../dates';
import { type EventBrief } from '../records/event';

/** «Тур «Три хребта» 8 мая 2026 г. — https://…» */
export const shareMessageOf = (word: string, event: EventBrief): string =>
  `${word} «${event.title ?? ''}» ${formatDate(event.startDate, tzOf(event))} — ${webLink(apiPath`/e/${event.id}`)}`;

export type EventHeaderProps = {
  canEdit?: boolean;
  /** The organiser's screen. */
  editTo?: string;
  editLabel?: string;
  accent?: string;
  shareMessage?: string;
  shareLabel?: string;
  children?: ReactNode;
};

export function EventHeader(props: EventHeaderProps) {
  const { canEdit, editTo, editLabel = 'Редактировать', accent = C.mu, children } = props;
  const { shareMessage, shareLabel = 'Поделиться' } = props;
  const goBack = useGoBack();
  return (
    <Row style={styles.header}>
      <Button small look="plain" label="← Назад" spoken="Назад" onPress={goBack} style={styles.back} />
      <View style={styles.gap} />
      {children}
      {canEdit && editTo ? (
        <IconButton icon="pencil" label={editLabel} color={accent} onPress={() => router.navigate(editTo)} />
      ) : null}
      {shareMessage ? (
        <IconButton
          icon="share-outline"
          label={shareLabel}
          color={C.mu}
          onPress={() => void shareText(shareMessage)}
        />
      ) : null}
    </Row>
  );
}

const styles = StyleSheet.create({
  header: { paddingHorizontal: 16, paddingVertical: 8 },
  back: { minHeight: 40 },
  gap: { flex: 1 },
});
