import { readFresh } from '@/core/api/readFresh';
import { type Sent } from '@/core/api/record';
import { write } from '@/core/api/write';

import { editedRecord } from '../editedRecord';
import { type SocialLink } from '../records';
import { linksToSend } from './addresses';

const PATH = '/profile/socials';

export const ownLinks = editedRecord<SocialLink[]>(
  [],
  async () => (await readFresh<Sent<{ socials: SocialLink[] }>>(PATH)).socials ?? [],
);

async function commit(change: (links: SocialLink[]) => SocialLink[]): Promise<void> {
  try {
    await ownLinks.save(
      (links) => linksToSend(change(links)),
      async (socials) => {
        await write.put(PATH, { socials });
        return socials;
      },
    );
  } finally {
    ownLinks.load().catch(() => {}); // what is shown stays
  }
}

export const emptyLink = (platform: string): SocialLink => ({
  platform,
  handle: '',
  url: '',
  isPublic: true,
});

/** Changes the network's link, or adds one. */
export const setLink = (platform: string, fields: Partial<SocialLink>) =>
  commit((links) =>
    links.some((link) => link.platform === platform)
      ? links.map((link) => (link.platform === platform ? { ...link, ...fields } : link))
      : [...links, { ...emptyLink(platform), ...fields }],
  );

export const removeLink = (platform: string) =>
  commit((links) => links.filter((link) => link.platform !== platform));
