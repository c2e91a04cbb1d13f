import { router } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { type Id } from '@/core/api/record';
import { eventMeta } from '@/events/vocabulary';
import { Button } from '@/ui/controls/Button';
import { Panel } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { useAction } from '@/ui/sheets';
import { C, ink } from '@/ui/theme';

import { type BoundEvent } from '../records';
import { UNBINDING, unbindRide } from '../rides';
import { BindEventSheet } from './BindEventSheet';

type RideEventBlockProps = { rideId: Id; event?: BoundEvent | null; onChange: () => void };

/** The event that a personal ride belongs to, or the way to name one. */
export function RideEventBlock({ rideId, event, onChange }: RideEventBlockProps) {
  const [isChoosing, setChoosing] = useState(false);
  const [unbinding, run] = useAction();

  if (!event) {
    return (
      <>
        <Button
          look="plain"
          icon="flag-outline"
          label="Привязать к событию"
          spoken="Привязать поездку к событию"
          onPress={() => setChoosing(true)}
          style={styles.dashed}
        />
        <BindEventSheet
          rideId={rideId}
          visible={isChoosing}
          onClose={() => setChoosing(false)}
          onBound={onChange}
        />
      </>
    );
  }

  const { icon, color } = eventMeta(event.type);
  const title = event.title || 'Событие';
  return (
    <View>
      <Panel flush>
        <ListRow
          oneLine
          icon={icon}
          color={color}
          title={title}
          sub="открыть событие"
          spoken={`Открыть событие ${title}`}
          onPress={() => router.navigate(apiPath`/event/${event.id}`)}
        />
      </Panel>
      <Button
        small
        look="link"
        color={C.mu}
        label="Отвязать"
        spoken="Отвязать поездку от события"
        disabled={unbinding}
        onPress={async () => (await run(() => unbindRide(rideId), UNBINDING)) && onChange()}
        style={styles.unbind}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  dashed: { borderStyle: 'dashed', borderColor: ink(0.25), backgroundColor: 'transparent' },
  unbind: { alignSelf: 'flex-end', marginBottom: -8 },
});
