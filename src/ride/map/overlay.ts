import { type OstraMapProps } from '@/maps/view/types';

/**
 * What a ride wants of the map below it: props of the map view, under their own names. It is another record only when
 * a field has changed, and its functions stay the same for as long as the ride's view lives.
 */
export type RideMapOverlay = Required<
  Pick<
    OstraMapProps,
    | 'checkpoints'
    | 'riders'
    | 'recenterTo'
    | 'heading'
    | 'bearing'
    | 'headingUp'
    | 'followResetKey'
    | 'followPadBottom'
    | 'bottomInset'
    | 'overviewMode'
    | 'userDrifted'
    | 'mapStyle'
    | 'controlsTop'
    | 'onTrailPress'
    | 'onCheckpointPress'
    | 'onLocatePress'
    | 'onUserDrift'
    | 'onUserResume'
  >
> & {
  /** The ride's own lines, without the trails of the area. */
  gpxTracks: NonNullable<OstraMapProps['gpxTracks']>;
  /** Pixels at the right that the panel takes in landscape: the map ends there. */
  wrapRight: number;
};
