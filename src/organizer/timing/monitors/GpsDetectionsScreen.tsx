import { View } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { listOf, type Sent } from '@/core/api/record';
import { dotted } from '@/core/text/names';
import { fmtClock } from '@/core/time/clock';
import { Icon } from '@/ui/Icon';
import { Column, Panel, Row } from '@/ui/layout';
import { LuxEmpty } from '@/ui/lux';
import { Note } from '@/ui/Note';
import { Pill } from '@/ui/Pill';
import { Screen, ScreenList } from '@/ui/screen';
import { C, HUE, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { NumberBox, Waiting } from '../parts';
import { PollFailure, useMonitor } from './monitor';
import { type GpsDetection } from './records';

const EVERY_MS = 5000;
const pathOf = (eventId: string) => apiPath`/events/${eventId}/gps-detections?limit=300`;

const keyOf = ({ id }: GpsDetection) => String(id);
function renderRow({ item }: { item: GpsDetection }) {
  const { cp_type, cp_name, cp_order, distance_m } = item;
  return (
    <Panel>
      <Row gap={12}>
        <NumberBox number={item.start_number} />
        <Column grow gap={2}>
          <Txt kind="h2" lines={1}>
            {item.rider_name || 'Участник'}
          </Txt>
          <Row gap={4}>
            <Icon
              name={cp_type === 'START' ? 'play' : cp_type === 'FINISH' ? 'flag' : 'location'}
              size={13}
              color={C.mu}
            />
            <Txt kind="caption" color={C.mu} lines={1}>
              {dotted(
                cp_name || `КП ${cp_order ?? ''}`,
                distance_m != null && `~${Math.round(distance_m)} м`,
              )}
            </Txt>
          </Row>
        </Column>
        <Txt kind="h2" color={HUE.green} style={T.text.num}>
          {fmtClock(item.detected_at)}
        </Txt>
      </Row>
    </Panel>
  );
}

/** Who has passed which checkpoint, by the positions that their phones send. */
export function GpsDetectionsScreen() {
  const { event, data, error, isFirst } = useMonitor<Sent<{ detections: GpsDetection[] }>>(pathOf, EVERY_MS);
  const detections = listOf(data?.detections);
  return (
    <Screen
      title="GPS-ЗАСЕЧКИ КП"
      subtitle={event?.title ?? '...'}
      right={<Pill label={String(detections.length)} color={C.blu} outlined />}
    >
      <View style={{ paddingHorizontal: 16, paddingVertical: 6 }}>
        <Note>
          Автоматические засечки прохождения КП по геопозиции участников. Совещательно — официальный протокол
          по-прежнему ведут маршалы.
        </Note>
      </View>
      <PollFailure error={error} />
      {isFirst ? (
        <Waiting />
      ) : detections.length ? (
        <ScreenList data={detections} keyExtractor={keyOf} renderItem={renderRow} gap={8} />
      ) : data ? (
        <LuxEmpty
          icon="radio-outline"
          tone="blue"
          title="Засечек пока нет"
          sub="Появятся, когда участники с включённой трансляцией пройдут мимо КП"
        />
      ) : null}
    </Screen>
  );
}
