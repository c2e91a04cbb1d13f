import { mediaUrl } from '@server/world/media';

import { type Family, keepUpload, remove, rowOf } from '../ask';
import { eventFor, ORGANIZERS } from './access';

export const announcement: Family = {
  'GET /events/:id/announcement'(ask) {
    const { id } = eventFor(ask, ORGANIZERS);
    return { announcement: ask.world.tourDesk.announcements.find(({ eventId }) => eventId === id) ?? null };
  },
  async 'POST /events/:id/announcement'(ask) {
    const event = eventFor(ask, ORGANIZERS);
    const { id, path } = await keepUpload(ask, 'image');
    const row = { id, eventId: event.id, imageUrl: mediaUrl(path), caption: ask.body.caption };
    remove(ask.world.tourDesk.announcements, ({ eventId }) => eventId === event.id);
    ask.world.tourDesk.announcements.push(row);
    return { announcement: row };
  },
  'DELETE /announcements/:id'(ask) {
    const row = rowOf(ask.world.tourDesk.announcements, ask.params.id);
    eventFor(ask, ORGANIZERS, row.eventId);
    remove(ask.world.tourDesk.announcements, (one) => one === row);
    return { ok: true };
  },
};
