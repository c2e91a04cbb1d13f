import { type Family, keepUpload, Refusal } from '../ask';

export const publishing: Family = {
  'POST /posts/uploads': async (ask) => ({ uploadId: (await keepUpload(ask, 'media')).id }),

  'POST /posts/finalize'({ world, me, body }) {
    const mine = (id: number) => world.uploads.some((file) => file.id === id && file.ownerId === me.id);
    if (!body.uploads?.length || !body.uploads.every(mine)) throw new Refusal(400, 'Не все файлы загружены');
    // Published once, however often the answer gets lost.
    const known = world.posts.find((post) => post.uploads[0] === body.uploads[0]);
    if (known) return { post: known };
    const post = { ...body, id: world.posts.length + 1, ownerId: me.id, uploads: body.uploads };
    world.posts.push(post);
    return { post };
  },

  'POST /stories/overlay': async (ask) => ({ overlayId: (await keepUpload(ask, 'overlay')).id }),

  async 'POST /stories'(ask) {
    const { world, me, body } = ask;
    const media = (await keepUpload(ask, 'media')).id;
    const story = { ...body, id: world.stories.length + 1, ownerId: me.id, media };
    world.stories.push(story);
    return { story };
  },
};
