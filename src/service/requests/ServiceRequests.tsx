import { router, useLocalSearchParams } from 'expo-router';
import { memo, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { type Sent } from '@/core/api/record';
import { useLastDefined } from '@/core/load/previous';
import { useApi } from '@/core/load/useApi';
import { dotted } from '@/core/text/names';
import { dateTimeRu, toneColor } from '@/garage/requestTexts';
import { type ServiceRequest } from '@/garage/serviceRequest';
import { VehicleIcon } from '@/garage/VehicleIcon';
import { vehicleColor } from '@/garage/vehicleTypes';
import { Pressable } from '@/platform/screen/Pressable';
import { Icon } from '@/ui/Icon';
import { Column, Row } from '@/ui/layout';
import { LuxEmpty, LuxTabs } from '@/ui/lux';
import { Loaded, Screen, ScreenList } from '@/ui/screen';
import { C, readable, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { statusLineOf } from './statusLine';

type Box = 'mine' | 'incoming';
export type ServiceRequestList = Sent<{
  requests: ServiceRequest[];
  /** `isExecutor`: the user serves requests, as a mechanic or a workshop. */
  counts: Sent<{ answers: number; incoming: number; isExecutor: boolean }>;
}>;

const FAILED = { title: 'Заявки не загрузились', sub: 'Проверьте интернет и потяните экран вниз.' };
const EMPTY = {
  mine: {
    title: 'Заявок пока нет',
    sub: 'Отправьте заявку из гаража, когда подойдёт срок ТО или что-то сломается.',
  },
  incoming: { title: 'Входящих заявок нет', sub: 'Здесь появятся заявки от участников ваших клубов.' },
};
const keyOf = ({ id }: ServiceRequest) => String(id);

export function ServiceRequests() {
  const opened = useLocalSearchParams<{ box?: string }>().box;
  const [box, switchBox] = useState<Box>(opened === 'incoming' ? 'incoming' : 'mine');
  const list = useApi<ServiceRequestList>(apiPath`/service/requests?box=${box}`);
  // The tabs stay while the other box loads.
  const counts = useLastDefined(list.data?.counts ?? undefined);
  const tabs = [
    ['mine', dotted('Мои', counts?.answers)],
    ['incoming', dotted('Входящие', counts?.incoming)],
  ] as const;
  return (
    <Screen title="Заявки на обслуживание">
      {box === 'incoming' || opened === 'incoming' || counts?.isExecutor || counts?.incoming ? (
        <View style={styles.tabs}>
          <LuxTabs items={tabs} value={box} onChange={switchBox} />
        </View>
      ) : null}
      <Loaded query={list} failed={FAILED}>
        {({ requests }) => (
          <ScreenList
            key={box}
            data={requests ?? []}
            keyExtractor={keyOf}
            renderItem={({ item }) => <RequestRow request={item} box={box} />}
            onRefresh={list.reload}
            ListEmptyComponent={<LuxEmpty icon="construct-outline" {...EMPTY[box]} />}
          />
        )}
      </Loaded>
    </Screen>
  );
}

const RequestRow = memo(function RequestRow({ request, box }: { request: ServiceRequest; box: Box }) {
  const { id, moto, reasonTitle, works, comment } = request;
  const { text, tone, icon } = statusLineOf(request, box === 'mine' ? 'owner' : 'executor');
  const color = vehicleColor(moto?.type);
  const other = box === 'mine' ? request.executor : request.owner;
  const summary = works?.map(({ title }) => title).join(', ') || comment;
  return (
    <Pressable
      role="button"
      aria-label={[moto?.title, reasonTitle, text].filter(Boolean).join('. ')}
      onPress={() => router.navigate(apiPath`/service/requests/${id}`)}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <View style={[styles.tile, { backgroundColor: color + '1a' }]}>
        <VehicleIcon type={moto?.type} size={22} color={color} />
      </View>
      <Column grow gap={3}>
        <Row>
          <Txt kind="h2" grow lines={1}>
            {moto?.title}
          </Txt>
          <Txt kind="note">{dateTimeRu(request.createdAt)}</Txt>
        </Row>
        <Txt kind="bodySm" color={C.mu} lines={2}>
          {dotted(other?.name, reasonTitle) + (summary ? `: ${summary}` : '')}
        </Txt>
        <Row gap={5}>
          <Icon name={icon} size={14} color={toneColor(tone)} />
          <Txt kind="caption" color={readable(toneColor(tone))}>
            {text}
          </Txt>
          {request.unseen ? <View role="img" aria-label="Новое" style={styles.unseen} /> : null}
        </Row>
      </Column>
    </Pressable>
  );
});

const styles = StyleSheet.create({
  tabs: { paddingHorizontal: 16, paddingBottom: 6 },
  row: {
    flexDirection: 'row',
    gap: 12,
    padding: 12,
    borderRadius: T.radius.lg,
    borderWidth: 1,
    borderColor: C.brd,
    backgroundColor: C.bg2,
  },
  pressed: { opacity: 0.8 },
  tile: { width: 44, height: 44, borderRadius: T.radius.md, alignItems: 'center', justifyContent: 'center' },
  unseen: { width: 7, height: 7, borderRadius: 4, backgroundColor: C.acc },
});
