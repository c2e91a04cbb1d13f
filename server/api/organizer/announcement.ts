/*
 * Keeps one announcement per event together with the feed post that shows it. The two are tied by
 * postId, and are created and removed together. Publishing again replaces the earlier pair.
 */
import { type World } from '@server/world';
import { mediaUrl } from '@server/world/media';
import { now } from '@server/world/time';

import { type Family, keepUpload, remove, rowOf } from '../ask';
import { idAfter } from '../feed/records';
import { eventFor, ORGANIZERS } from './access';

function withdraw({ posts, tourDesk }: World, eventId: string): void {
  // The row is looked up first because its postId leads to the post. Without an announcement it is
  // undefined, and neither removal matches anything.
  const row = tourDesk.announcements.find((one) => one.eventId === eventId);
  remove(posts, ({ id }) => id === row?.postId);
  remove(tourDesk.announcements, (one) => one === row);
}

export const announcement: Family = {
  'GET /events/:id/announcement'(ask) {
    const { id } = eventFor(ask, ORGANIZERS);
    return { announcement: ask.world.tourDesk.announcements.find(({ eventId }) => eventId === id) ?? null };
  },
  async 'POST /events/:id/announcement'(ask) {
    const event = eventFor(ask, ORGANIZERS);
    // The upload is awaited before anything changes, so if it fails the earlier announcement stays
    // up.
    const { id, path } = await keepUpload(ask, 'image');
    const { world, me, body } = ask;
    const postId = idAfter(world.posts);
    const row = { id, postId, eventId: event.id, imageUrl: mediaUrl(path), caption: body.caption };
    withdraw(world, event.id);
    world.tourDesk.announcements.push(row);
    world.posts.push({
      id: postId,
      ownerId: me.id,
      eventId: event.id,
      caption: row.caption,
      createdAt: now(),
      visibility: 'ALL',
      clubTeamIds: [],
      likedBy: [],
      viewedBy: [],
      uploads: [],
      media: [{ id: `${postId}-1`, kind: 'PHOTO', url: row.imageUrl, width: 1200, height: 900 }],
    });
    return { announcement: row };
  },
  'DELETE /announcements/:id'(ask) {
    // The path names the announcement, so its row must be found before the role can be checked
    // against its event.
    const row = rowOf(ask.world.tourDesk.announcements, ask.params.id);
    eventFor(ask, ORGANIZERS, row.eventId);
    withdraw(ask.world, row.eventId);
    return { ok: true };
  },
};
