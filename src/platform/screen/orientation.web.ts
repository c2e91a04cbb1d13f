import { type Orientation } from './orientation.types';

/** A browser window turns as its owner likes. */
export const orientation: Orientation = { lockPortrait: async () => {}, unlock: async () => {} };
