/*
 * Draws the map for both browsing and riding, so the same map view stays when a ride begins.
 * Without an overlay the tab's settings hold; with one, the ride's props replace them, except
 * where the two are joined.
 */
import { memo, useMemo } from 'react';
import { StyleSheet } from 'react-native';

import { useStore } from '@/core/state/store';
import OstraMap from '@/maps/view/OstraMap';
import { type MapLine } from '@/maps/view/types';
import { T } from '@/ui/theme';

import { useCovered } from '../dockHeight';
import { type Badge } from '../layers/badges';
import { onBadge } from '../layers/onBadge';
import { type Tab, type TabState } from '../tab';
import { useCompass } from './useCompass';

type TabMapProps = {
  tab: Tab;
  lines: MapLine[];
  badges: Badge[];
  target: TabState['target'];
  riding: boolean;
};

/** One map from browsing to riding: a ride lays its wishes over the tab's own. */
export const TabMap = memo(function TabMap({ tab, lines, badges, target, riding }: TabMapProps) {
  const overlay = useStore(tab.overlay);
  const heading = useCompass(!riding);
  const covered = useCovered();
  // Taken out of the wishes because they are not passed as they stand: one becomes a style, the
  // other is appended to the tab's lines.
  const { wrapRight = 0, gpxTracks: ofRide, ...wishes } = overlay ?? {};
  const gpxTracks = useMemo(() => (ofRide ? [...lines, ...ofRide] : lines), [lines, ofRide]);
  // Order matters: wishes override the props before them, while those after, such as the badges,
  // stay the tab's.
  return (
    <OstraMap
      theme={T.mapTheme}
      noFit
      bigControls
      posMarker
      showUserLocation={!overlay}
      manualCamera={Boolean(overlay)}
      heading={heading}
      bottomInset={covered}
      onTrailPress={({ id, title, diff, vt }) => tab.openTrail({ id, title, diff, vt })}
      {...wishes}
      gpxTracks={gpxTracks}
      spotBadges={badges}
      onSpotPress={(badge) => onBadge(tab, badge)}
      initialRegion={target}
      onZoomChange={tab.onZoomChange}
      style={[StyleSheet.absoluteFill, { right: wrapRight }]}
    />
  );
});
