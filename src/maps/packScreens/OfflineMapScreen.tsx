/*
 * Shows one offline pack on a full-screen map. The `id` of the route goes to openPack, whose
 * answer is either a style with what belongs to it, which is drawn, or a message, which takes the
 * place of the map. While neither is there, a spinner stands in the middle.
 */
import { useLocalSearchParams } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useLoad } from '@/core/load/load';
import { LuxEmpty } from '@/ui/lux';
import { Screen } from '@/ui/screen';
import { Spinner } from '@/ui/Spinner';

import { MapTitle } from '../MapTitle';
import OstraMap from '../view/OstraMap';
import { type OpenedPack, openPack } from './openPack';

export function OfflineMapScreen() {
  const { id = '' } = useLocalSearchParams<{ id?: string }>();
  const { data: pack, error } = useLoad<OpenedPack>(id, async (show) => show(await openPack(id)));
  const { bottom } = useSafeAreaInsets();
  // The text of a failed load goes before the pack's own message. With no pack loaded yet and no
  // error this is undefined, which is what keeps the spinner up instead of an empty state.
  const message = error
    ? 'Не удалось открыть офлайн-карту. Попробуйте ещё раз.'
    : !pack?.style && pack?.message;
  return (
    <Screen bare open>
      {pack?.style ? (
        <OstraMap
          style={StyleSheet.absoluteFill}
          mapStyle={pack.style}
          satUrl={pack.satUrl}
          gpxPoints={pack.outline}
          bottomInset={bottom}
        />
      ) : (
        <View style={styles.centre}>
          {message ? <LuxEmpty icon="map-outline" title={message} /> : <Spinner size="large" />}
        </View>
      )}
      <MapTitle title="Офлайн-карта" fallback="/offline-packs" />
    </Screen>
  );
}

const styles = StyleSheet.create({ centre: { flex: 1, alignItems: 'center', justifyContent: 'center' } });
