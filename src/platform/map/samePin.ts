import { type MapPin } from './surface.types';

const shallowEqual = (a: object, b: object) => {
  const left = Object.entries(a);
  return (
    left.length === Object.keys(b).length &&
    left.every(([key, value]) => Object.is(value, (b as Record<string, unknown>)[key]))
  );
};

/**
 * Whether a pin looks as before. Lists of pins are made anew with every position of the rider: only what has changed
 * may cost a drawing. A press looks its handler up in the newest list, so handlers do not count.
 */
export const samePin = ({ pin: a }: { pin: MapPin }, { pin: b }: { pin: MapPin }): boolean =>
  a.id === b.id &&
  a.at[0] === b.at[0] &&
  a.at[1] === b.at[1] &&
  a.anchor === b.anchor &&
  a.level === b.level &&
  a.label === b.label &&
  !a.onPress === !b.onPress &&
  a.view.type === b.view.type &&
  shallowEqual(a.view.props as object, b.view.props as object);
