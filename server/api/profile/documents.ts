/*
 * Stores a rider's documents, at most one of each type once uploaded: a new file takes the place
 * of the earlier one and starts as PENDING.
 */
import { mediaUrl } from '@server/world/media';

import { type Family, keepUpload, Refusal, remove } from '../ask';

export const documents: Family = {
  'GET /documents/my': ({ world, me }) => ({
    documents: world.documents.filter(({ ownerId }) => ownerId === me.id),
  }),
  async 'POST /documents/upload'(ask) {
    const { world, me, body, files } = ask;
    // Checked before the upload is kept, so a refused file is not stored. A request without a file
    // has an empty type and is refused as well.
    if (!/^image\/|^application\/pdf$/.test(files[0]?.type ?? ''))
      throw new Refusal(415, 'Подойдёт снимок или PDF');
    const upload = await keepUpload(ask, 'file');
    const document = {
      id: 100 + upload.id,
      ownerId: me.id,
      type: body.type,
      status: 'PENDING',
      fileUrl: mediaUrl(upload.path),
    };
    // Runs after the upload has succeeded, so a failed one leaves the old document in place.
    remove(world.documents, ({ ownerId, type }) => ownerId === me.id && type === body.type);
    world.documents.push(document);
    return { document };
  },
};
