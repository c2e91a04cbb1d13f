import { type PlaceOf } from './placeOf.types';

/** A browser tells of a change of size, but not of place: the view itself is asked. */
export const placeOf: PlaceOf = ({ nativeEvent }) => {
  const { target } = nativeEvent as unknown as { target: HTMLElement };
  return () => ({ x: target.offsetLeft, y: target.offsetTop });
};
