import { router, useLocalSearchParams } from 'expo-router';
import { useCallback, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { apiPath } from '@/core/api/apiPath';
import { type Id } from '@/core/api/record';
import { goToTab } from '@/core/links/goBack';
import { useScreenFocus } from '@/core/load/screenFocus';
import { useUnifiedMap } from '@/core/session/unifiedMap';
import { MapTitle } from '@/maps/MapTitle';
import OstraMap from '@/maps/view/OstraMap';
import { Button } from '@/ui/controls/Button';
import { Panel } from '@/ui/layout';
import { Screen } from '@/ui/screen';
import { Spinner } from '@/ui/Spinner';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { frameOfSpots, stepped } from '../framing';
import { useMapEvents } from '../mapEvents';
import { type Badge } from './badges';
import { CARD_HEIGHT, CardRow } from './cards';
import { LayerChips, MapChip } from './chips';
import { type EventFilter } from './eventLayer';
import { useCommunityMap } from './useCommunityMap';
import { flyTo, flyToSpot, overview, reported, toggleHighlight } from './view';

type MapProps = { map: ReturnType<typeof useCommunityMap> };

const GAP = 12;
/** The title, with both rows of chips. */
const HEAD = 150;

export function TracksMapScreen() {
  const { layer } = useLocalSearchParams<{ layer?: string }>();
  const unified = useUnifiedMap();
  // Where the dock has a map of its own, that one shows all of this.
  useScreenFocus(
    useCallback(() => {
      if (unified) goToTab(layer ? apiPath`/map?layer=${layer}` : '/map');
    }, [unified, layer]),
  );
  return <Screen bare>{unified ? null : <CommunityMap withEvents={layer === 'events'} />}</Screen>;
}

function CommunityMap({ withEvents }: { withEvents: boolean }) {
  const { top, bottom } = useSafeAreaInsets();
  const { width, height } = useWindowDimensions();
  const covered = bottom + GAP + CARD_HEIGHT;
  const [isLayerOn, setLayerOn] = useState(withEvents);
  const [filter, setFilter] = useState<EventFilter>({ type: null, allDates: false });
  const { layer, loading: loadsEvents, reload: readEvents } = useMapEvents(isLayerOn);
  const map = useCommunityMap(layer, filter, { width, height, top: top + HEAD, bottom: covered });
  const { load, setView } = map;

  const pressBadge = useCallback(
    (badge: Badge) => {
      if (badge.kind === 'base') router.navigate(apiPath`/provider/${badge.id}`);
      else if (badge.kind === 'event') router.navigate(apiPath`/event/${badge.eventId!}`);
      else setView((view) => flyToSpot(view, badge));
    },
    [setView],
  );

  return (
    <>
      <OstraMap
        style={StyleSheet.absoluteFill}
        theme={T.mapTheme}
        gpxTracks={map.lines}
        spotBadges={map.badges}
        onSpotPress={pressBadge}
        onZoomChange={(zoom, centre) => setView((view) => reported(view, stepped(zoom, centre)))}
        initialRegion={map.view.target}
        bottomInset={covered}
      />
      <MapTitle
        title={map.focused?.name || 'Народная карта'}
        sub={load.data || load.error ? map.counts : null}
      >
        <LayerChips
          isOn={isLayerOn}
          loading={loadsEvents}
          onToggle={() => setLayerOn(!isLayerOn)}
          events={layer?.events}
          listed={map.events.length}
          filter={filter}
          onFilter={setFilter}
        />
        <SideChips map={map} />
      </MapTitle>
      <View style={[styles.foot, { bottom: bottom + GAP }]}>
        <Foot map={map} onRetry={() => void Promise.all([load.reload(), readEvents()])} />
      </View>
    </>
  );
}

function SideChips({ map: { focused, homeFrame, awayLabel, awaySpots, setView } }: MapProps) {
  const flyAway = () => setView((view) => flyTo({ ...view, focusedSpot: null }, frameOfSpots(awaySpots, 8)));
  return (
    <View style={styles.side}>
      {focused ? (
        <>
          <MapChip
            icon="scan-outline"
            label="Обзор"
            onPress={() => setView((view) => overview(view, homeFrame))}
          />
          <MapChip
            icon="trail-sign-outline"
            label="Локация и услуги"
            onPress={() => router.navigate(apiPath`/spot/${focused.id}`)}
          />
        </>
      ) : awayLabel ? (
        <MapChip icon="airplane" label={awayLabel} onPress={flyAway} />
      ) : null}
    </View>
  );
}

function Foot({ map: { load, cards, view, setView }, onRetry }: MapProps & { onRetry: () => void }) {
  const highlight = useCallback((id: Id) => setView((now) => toggleHighlight(now, id)), [setView]);
  if (load.data?.tracks.length || cards.some((card) => 'event' in card)) {
    return <CardRow cards={cards} highlighted={view.highlighted} onHighlight={highlight} />;
  }
  if (!load.data && !load.error) return <Spinner size="large" />;
  return (
    <Panel style={styles.status}>
      <Txt kind="bodySm" color={C.mu} grow>
        {load.error
          ? 'Не удалось загрузить треки. Проверьте связь.'
          : 'Треков пока нет. Запишите поездку и опубликуйте первый трек района.'}
      </Txt>
      {load.error ? (
        <Button
          small
          label="Повторить"
          spoken="Повторить загрузку треков"
          busy={load.loading}
          onPress={onRetry}
        />
      ) : null}
    </Panel>
  );
}

const styles = StyleSheet.create({
  side: { alignItems: 'flex-end', gap: 8, paddingHorizontal: GAP, pointerEvents: 'box-none' },
  foot: { position: 'absolute', left: 0, right: 0, pointerEvents: 'box-none' },
  status: { flexDirection: 'row', alignItems: 'center', marginHorizontal: GAP },
});
