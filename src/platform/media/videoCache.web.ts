import { type ClearVideoCache } from './videoCache.types';

/** A browser minds its cache itself. */
export const clearVideoCache: ClearVideoCache = () => {};
