import { type TileServer } from './tileServer.types';

/** The file store's addresses are a protocol of the renderer: see protocols.web. */
export const tileServer: TileServer | null = globalThis.indexedDB
  ? { start: async (root) => root.replace(/\/$/, '') }
  : null;
