import { router } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { type Id, listOf, type Sent } from '@/core/api/record';
import { useApi } from '@/core/load/useApi';
import { Button } from '@/ui/controls/Button';
import { Panel, Row } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { useAction } from '@/ui/sheets';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { TRACK_FORMATS_HINT } from '../import/trackImport';
import { type MyEventRide } from '../records';
import { RIDE_LISTS } from '../rides';
import { BindEventSheet } from './BindEventSheet';
import { chooseImport, type Import, tellImported } from './eventImport';
import { boundRideRow } from './words';

const BIND = 'Привязать поездку из журнала';

/** «Мой трек» on an event's page: the rides that stand for the rider there, and two ways to add one. */
export function TrackImportCard({ eventId, onChanged }: { eventId: Id; onChanged?: () => unknown }) {
  const { data, error, loading, reload } = useApi<Sent<{ rides: MyEventRide[] }>>(
    apiPath`/events/${eventId}/my-rides`,
  );
  const [busy, run] = useAction();
  const [isBinding, setBinding] = useState(false);
  if (!data && !error) return null;
  const rides = listOf(data?.rides);
  const changed = () => {
    void reload();
    onChanged?.();
  };

  const startImport = (work: Import) =>
    run(
      async () => {
        const result = await work();
        if (!result) return;
        tellImported(result);
        changed();
      },
      { drop: RIDE_LISTS },
    );

  return (
    <Panel>
      <Txt role="heading" kind="h2">
        Мой трек
      </Txt>
      {data ? null : (
        <Row>
          <Txt kind="bodySm" color={C.mu} grow>
            Не удалось загрузить ваши поездки
          </Txt>
          <Button small look="link" label="Повторить" busy={loading} onPress={reload} />
        </Row>
      )}
      {rides.length ? (
        <View style={styles.rides}>
          {rides.map((ride, i) => (
            <ListRow
              key={ride.id}
              {...boundRideRow(ride)}
              divided={i > 0}
              spoken="Открыть поездку"
              right={
                <Txt kind="bodySm" weight="700" color={C.accTxt}>
                  Открыть
                </Txt>
              }
              onPress={() => router.navigate(apiPath`/outing?rideId=${ride.id}`)}
            />
          ))}
        </View>
      ) : null}
      <Button
        look="tinted"
        icon="link-outline"
        label={rides.length ? 'Привязать ещё поездку' : BIND}
        spoken={BIND}
        disabled={busy}
        onPress={() => setBinding(true)}
      />
      <Button
        look="plain"
        icon="cloud-upload-outline"
        label="Загрузить трек"
        spoken="Загрузить трек файлом или по ссылке"
        busy={busy}
        onPress={() => chooseImport(eventId, startImport)}
      />
      {rides.length ? null : <Txt kind="note">{TRACK_FORMATS_HINT}</Txt>}
      <BindEventSheet
        mode="ride"
        eventId={eventId}
        visible={isBinding}
        onClose={() => setBinding(false)}
        onBound={changed}
      />
    </Panel>
  );
}

const styles = StyleSheet.create({ rides: { marginHorizontal: -14, marginVertical: -4 } });
