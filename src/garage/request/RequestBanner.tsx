import { router } from 'expo-router';
import { StyleSheet } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { Pressable } from '@/platform/screen/Pressable';
import { Icon } from '@/ui/Icon';
import { Column, Panel, Row } from '@/ui/layout';
import { IconTile } from '@/ui/ListRow';
import { C, readable } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { ownerStatus, toneColor } from '../requestTexts';
import { type ServiceRequest } from '../serviceRequest';

/** Where a vehicle's request stands, and the way to it. */
export function RequestBanner({ request }: { request: ServiceRequest }) {
  const title = request.number ? `Заказ-наряд № ${request.number}` : 'Заказ-наряд';
  const { text, tone, icon } = ownerStatus(request);
  const color = readable(toneColor(tone));
  return (
    <Pressable
      role="button"
      aria-label={`${title}. ${text}`}
      onPress={() => router.navigate(apiPath`/service/requests/${request.id}`)}
      style={({ pressed }) => pressed && styles.pressed}
    >
      <Panel gap={12} style={[styles.card, { borderColor: color + '55' }]}>
        <IconTile icon="document-text-outline" color={color} />
        <Column grow gap={3}>
          <Txt kind="h2">{title}</Txt>
          <Row gap={5} style={styles.status}>
            <Icon name={icon} size={14} color={color} />
            <Txt kind="caption" color={color} grow>
              {text}
            </Txt>
          </Row>
          <Txt kind="note" lines={1}>
            Исполнитель: {request.executor?.name}
          </Txt>
        </Column>
        <Icon name="chevron-forward" size={16} color={C.mu2} />
      </Panel>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  pressed: { opacity: 0.75 },
  card: { flexDirection: 'row', alignItems: 'center' },
  status: { alignItems: 'flex-start' },
});
