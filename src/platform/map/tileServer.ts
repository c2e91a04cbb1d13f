import { documents } from '../storage/files';
import { type TileServer } from './tileServer.types';

/** The phone's renderer reads "file://" addresses itself, with or without a network: nothing listens on a port. */
export const tileServer: TileServer | null = documents.uri('')
  ? { start: async (root) => root.replace(/\/$/, '') }
  : null;
