export { DIFF_LIST, diffColorOf, DIFFS, SURFACES } from './difficulty';
export {
  MAP_STYLE_3D_URL,
  MAP_STYLE_DARK3D_URL,
  MAP_STYLE_DARK_URL,
  MAP_STYLE_SAT_URL,
  MAP_STYLE_URL,
} from './mapStyles';
export { default as OstraMap } from './OstraMap';
export { isBrk } from './trackLines';
export {
  type BadgeCorner,
  type LivePosition,
  type MapLine,
  type MapMarker,
  type MapPoint,
  type MapSpotBadge,
  type OstraMapProps,
  type TrailInfo,
} from './types';
