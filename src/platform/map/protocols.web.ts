import { addProtocol } from 'maplibre-gl';
import { PMTiles, Protocol, type Source } from 'pmtiles';

import { documents } from '../storage/files.web';

const STORE = documents.uri('');

const storedFile = (address: string) => documents.blob(address.slice(STORE.length));

function storedArchive(address: string): Source {
  const opened = storedFile(address);
  return {
    getKey: () => address,
    async getBytes(offset, length) {
      const file = await opened;
      if (!file) throw new Error(`no file ${address}`);
      return { data: await file.slice(offset, offset + length).arrayBuffer() };
    },
  };
}

/** Teaches the renderer to read archives, from the network and from the file store, and glyphs from the file store. */
export function addProtocols(): void {
  const archives = new Protocol();
  addProtocol('pmtiles', (request, abort) => {
    const address = request.url.slice('pmtiles://'.length);
    // Opened anew for each source: the file may have been downloaded again since the last map.
    if (request.type === 'json' && address.startsWith(STORE))
      archives.add(new PMTiles(storedArchive(address)));
    return archives.tilev4(request, abort);
  });
  addProtocol(STORE.replace('://', ''), async ({ url }) => {
    const glyphs = await storedFile(url);
    return { data: (await glyphs?.arrayBuffer()) ?? new ArrayBuffer(0) };
  });
}
