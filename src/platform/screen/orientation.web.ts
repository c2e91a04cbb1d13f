import { type Orientation } from './orientation.types';

/** A browser window turns as its owner likes. */
export const orientation: Orientation = {
  lockPortrait: async () => {},
  lockCurrent: async () => {},
  unlock: async () => {},
};
