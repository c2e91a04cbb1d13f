import { type PlaceOf } from './placeOf.types';

/** The phone tells of every move. */
export const placeOf: PlaceOf =
  ({ nativeEvent: { layout } }) =>
  () =>
    layout;
