import { memo } from 'react';

import { type RideRequest } from '@/core/dock/rideRequest';
import { RideScreenCore } from '@/ride/RideScreen';

import { type Tab } from '../tab';

/** Both props stay for the whole ride: a drag of the map or a sheet never draws it anew. */
export const EmbeddedRide = memo(function EmbeddedRide({ tab, request }: { tab: Tab; request: RideRequest }) {
  return (
    <RideScreenCore
      embedded
      embedParams={request}
      onMapProps={tab.overlay.set}
      onOpenLayers={tab.openLayers}
      onExit={tab.exitRide}
    />
  );
});
