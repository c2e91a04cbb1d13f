/*
 * Serves the feed page by page and keeps the list of who follows whom. The first page, asked for
 * without a before value, also carries three carousels set among the posts and a block of data
 * about the viewer; later pages hold posts alone. The carousels and that block are computed afresh
 * from the world on each such request. The routes that report views and ads merely acknowledge.
 */
import { placeName } from '@/events/page/placeName';
import { type Carousel, type FeedItem, type FeedMeta, type FeedPage } from '@/feed/records';
import { personOf } from '@server/world/accounts';
import { clubsOf } from '@server/world/clubs';
import { detailsOf } from '@server/world/profile';
import { now } from '@server/world/time';

import { type Ask, type Family, remove, rowOf } from '../ask';
import { ownVehicles } from '../garage/records';
import { postRecord, storyGroups, visiblePosts } from './records';

/**
 * An event without a start date fails the filter, so the sort can rely on the date being there.
 * The filter also makes a new array, which keeps the sort from reordering the world's own rows.
 * The nearest eight remain.
 */
const eventsAhead = ({ world }: Ask): Carousel => ({
  key: 'events',
  kind: 'EVENTS',
  title: 'Ближайшие события',
  items: world.events.rows
    .filter(({ status, startDate }) => status === 'PUBLISHED' && (startDate ?? '') > now())
    .sort((a, b) => a.startDate!.localeCompare(b.startDate!))
    .slice(0, 8)
    .map(({ id, type, title, startDate, address, city, classes, locationLat: lat, locationLng: lng }) => ({
      id: String(id),
      type,
      title,
      startDate,
      city: placeName(address) ?? city,
      lat,
      lng,
      classes: classes?.map(({ name }) => name),
    })),
});

const teams = ({ world }: Ask): Carousel => ({
  key: 'teams',
  kind: 'TEAMS',
  title: 'Команды и клубы',
  items: world.clubs.map(({ id, name, label, logoUrl, city, members, visibility }) => {
    const ids = Object.keys(members).map(Number);
    // Up to four members serve as faces, while the count covers the whole club.
    const faces = ids.slice(0, 4).map((userId) => personOf(world, userId));
    return { id, name, label, logoUrl, city, members: ids.length, faces, open: visibility === 'open' };
  }),
});

/**
 * Ranks the other accounts by the likes on their posts and keeps six. The viewer is left out, and
 * equal riders stay in account order.
 */
const popularRiders = ({ world, me }: Ask): Carousel => ({
  key: 'riders',
  kind: 'RIDERS',
  title: 'Райдеры сообщества',
  items: world.accounts
    .filter(({ id }) => id !== me.id)
    .map(({ id }) => {
      const posts = world.posts.filter(({ ownerId }) => ownerId === id);
      return {
        ...personOf(world, id),
        id: String(id),
        number: detailsOf(world, id).preferredNumber,
        followers: world.feed.follows.filter(({ to }) => to === id).length,
        posts: posts.length,
        likes: posts.reduce((sum, { likedBy }) => sum + likedBy.length, 0),
      };
    })
    .sort((a, b) => b.likes - a.likes)
    .slice(0, 6),
});

/** Each with its place on the first page. */
const CAROUSELS = [
  [2, eventsAhead],
  [6, teams],
  [10, popularRiders],
] as const;

function metaOf(ask: Ask): FeedMeta {
  const { world, me } = ask;
  const vehicle = ownVehicles(ask)[0];
  // The last matching row decides, so a later refusal overrides an earlier consent. With no row
  // the answer is null, which differs from a refusal.
  const consent = world.consents.findLast(({ ownerId, scope }) => ownerId === me.id && scope === 'MARKETING');
  return {
    defaultMoto: vehicle ? { id: vehicle.id } : null,
    marketingConsent: consent?.granted ?? null,
    prompts: world.config,
    teamFeed: clubsOf(world, me.id).flatMap(({ id, name, logoUrl }) =>
      world.clubLife.posts
        .filter(({ teamId }) => teamId === id)
        .map((post) => ({
          id: post.id,
          teamId: id,
          teamName: name,
          logoUrl,
          text: post.text,
          likes: post.likedBy.length,
          comments: post.comments.length,
        })),
    ),
    friendRequests: world.friendships.filter(({ to, status }) => to === me.id && status === 'PENDING').length,
    stories: storyGroups(ask),
  };
}

const counted = () => ({ ok: true });

export const feed: Family = {
  'GET /feed'(ask): FeedPage {
    const before = ask.query.get('before');
    // Strictly earlier than the cursor, so the post that ended the previous page is not repeated.
    const rows = visiblePosts(ask).filter(({ createdAt }) => !before || createdAt < before);
    // A missing, zero or unreadable limit falls back to 15.
    const page = rows.slice(0, Number(ask.query.get('limit')) || 15);
    const items = page.map((row): FeedItem => ({ type: 'post', post: postRecord(ask, row) }));
    // Null tells the app that there is nothing further to load.
    const nextBefore = page.length < rows.length ? page.at(-1)!.createdAt : null;
    if (before) return { items, nextBefore };
    // Places rise, and the length is read again after each insertion. With five posts the events
    // go in at 2, making six items, so the teams fit at the end at 6; the riders at 10 find only
    // seven items and are left out.
    for (const [place, carouselOf] of CAROUSELS) {
      if (place <= items.length) items.splice(place, 0, { type: 'carousel', carousel: carouselOf(ask) });
    }
    return { items, nextBefore, meta: metaOf(ask) };
  },
  'POST /feed/seen': counted,
  'POST /feed/watched': counted,
  'POST /ads/track': counted,
  'DELETE /follow/:id'({ world, me, params }) {
    // The route gives the id as text, hence the conversion before comparing.
    remove(world.feed.follows, ({ from, to }) => from === me.id && String(to) === params.id);
    return { ok: true };
  },
  'POST /follow/:id'({ world, me, params }) {
    const { id } = rowOf(world.accounts, params.id);
    const { follows } = world.feed;
    // Following twice leaves one row, so follower counts do not grow with repeated taps. The id
    // stored is the account's own number, not the route's text.
    if (!follows.some(({ from, to }) => from === me.id && to === id)) follows.push({ from: me.id, to: id });
    return { ok: true };
  },
};
