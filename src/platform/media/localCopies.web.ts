import { type LocalCopies, type SharedFile } from './localCopies.types';

/** Path → blob: address. They live as long as the page. */
const kept = new Map<string, string>();

function keep(path: string, content: Blob): string {
  const uri = URL.createObjectURL(content);
  kept.set(path, uri);
  return uri;
}

async function saveAs({ uri, name }: SharedFile): Promise<void> {
  Object.assign(document.createElement('a'), { href: uri, download: name }).click();
}

export const localCopies: LocalCopies = {
  async download(url, path) {
    const response = await fetch(url);
    const { status } = response;
    return { status, uri: status === 200 ? keep(path, await response.blob()) : '' };
  },
  find: async (path) => kept.get(path) ?? null,
  // Without a type the browser leaves the name's ending alone.
  writeText: async (path, text) => keep(path, new Blob([text], { type: 'application/octet-stream' })),
  readText: async (uri) => (await fetch(uri)).text(),

  canShare: async () => true,
  share: saveAs,
  askGallery: async () => true,
  addToGallery: saveAs,
  removeOlder: async () => {},
};
