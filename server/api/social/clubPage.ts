/*
 * Serves what a club's page shows: its feed, chat preview, rides and barriers. Most handlers begin
 * with clubFor, which refuses outsiders before any row is read; the chat preview and the rides use
 * clubOf and so answer non-members too. Feed posts live in clubLife, apart from the general posts
 * that merely name the club. Posts are changed in place, and deleting one is also written into the
 * club's journal.
 */
import { placeName } from '@/events/page/placeName';
import { firstName } from '@/people/names';
import { type ClubChatPreview, type ClubRide, type TeamPost } from '@/social/club/records';
import { type World } from '@server/world';
import { personOf } from '@server/world/accounts';
import { type Club, clubsOf, isRideOf, memberIds } from '@server/world/clubs';
import { now } from '@server/world/time';

import { type Ask, type Family, Refusal, remove, rowOf } from '../ask';
import { summaryOf } from '../chat/records';
import { likesOf, postRecord, setLike, visiblePosts } from '../feed/records';
import { clubFor, clubOf, DONE, nextId, noted, ofClub } from './clubAccess';

/**
 * The post is searched only among those of the club in the path, so rights in one club give no
 * hold on a post of another. Pinning and deleting pass 'moderate'; reading, liking and commenting
 * need membership alone.
 */
function postOf(ask: Ask, who: 'member' | 'moderate' = 'member') {
  return rowOf(ofClub(ask.world.clubLife.posts, clubFor(ask, who)), ask.params.postId, 'Пост не найден');
}

function authorOf(world: World, userId: number) {
  const { name, avatarUrl } = personOf(world, userId);
  return { author: name, avatarUrl };
}

function previewOf(ask: Ask, club: Club): ClubChatPreview {
  const { world, me } = ask;
  // The replies differ on purpose: disabled for someone outside the club, an empty object for a
  // member whose club has no chat, and the full preview otherwise.
  if (!club.members[me.id]) return { disabled: true };
  const chat = world.chats.rows.find(({ kind, subjectId }) => kind === 'team' && subjectId === club.id);
  if (!chat) return {};
  const { unread, last } = summaryOf(ask, chat);
  const standing = chat.messages.filter(({ deleted }) => !deleted);
  // The latest poll still open is taken, even if a closed one was posted after it. Deleted
  // messages have already been left out.
  const poll = standing.findLast((message) => message.poll && !message.poll.closed)?.poll;
  // A ride that has started is passed over, so an older message about a later ride can be the one
  // shown.
  const ride = standing.findLast((message) => message.ride && message.ride.startsAt > now())?.ride;
  // A deleted last message is sent as null, so its text is not shown. An empty list of votes, as
  // after a withdrawn vote, counts as not voted.
  return {
    chatId: chat.id,
    unread,
    last: last?.deleted ? null : last,
    poll: poll && { question: poll.question, voted: Boolean(poll.votes[me.id]?.length) },
    ride: ride && { title: ride.title, startsAt: ride.startsAt },
  };
}

function ridesOf({ world, me }: Ask, club: Club): ClubRide[] {
  return world.events.rows
    .filter((event) => isRideOf(club, event) && !['DRAFT', 'CANCELLED'].includes(event.status ?? ''))
    .sort((a, b) => String(b.startDate).localeCompare(String(a.startDate)))
    .map(({ id, title, startDate, address, city, invites }) => {
      // Only club members are counted, though others may be invited to the same event. With six
      // going, goingCount is 6 and goingNames holds the first four.
      const going = memberIds(club).filter((userId) => invites[userId] === 'GOING');
      const answer = invites[me.id];
      return {
        id,
        title,
        startDate,
        city: placeName(address) ?? city,
        myRsvp: answer === 'MAYBE' ? 'PENDING' : answer,
        goingCount: going.length,
        goingNames: going.slice(0, 4).map((userId) => firstName(personOf(world, userId).name)),
      };
    });
}

export const clubPage: Family = {
  'POST /teams/:id/seen'(ask) {
    for (const { seenBy } of ofClub(ask.world.clubLife.posts, clubFor(ask, 'member'))) {
      // The check keeps each reader in the list once, however often the page is opened.
      if (!seenBy.includes(ask.me.id)) seenBy.push(ask.me.id);
    }
    return DONE;
  },
  'GET /teams/:id/chat-preview': (ask) => previewOf(ask, clubOf(ask)),
  'GET /teams/:id/rides': (ask) => ({ rides: ridesOf(ask, clubOf(ask)) }),

  'GET /teams/:id/barriers': (ask) => ({ barriers: clubFor(ask, 'member').barriers ?? [] }),
  'POST /club/barriers/:uid/open'({ world, me, params }) {
    // The barrier is sought among the clubs the caller belongs to, since the path names no club.
    // An unknown uid and one of a foreign club therefore get the same refusal.
    const gate = clubsOf(world, me.id)
      .flatMap(({ barriers = [] }) => barriers)
      .find(({ uid }) => uid === params.uid);
    if (!gate) throw new Refusal(403, 'Шлагбаум открывают только участники клуба');
    world.clubLife.openings.push({ uid: gate.uid, userId: me.id });
    return DONE;
  },

  'GET /teams/:id/club-posts'(ask) {
    const { id } = clubFor(ask, 'member');
    // These come from the general feed, through its own visibility filter, and are then narrowed
    // to the ones that name this club.
    const rows = visiblePosts(ask).filter(({ clubTeamIds }) => clubTeamIds.includes(id));
    return { posts: rows.map((row) => postRecord(ask, row)) };
  },
  'GET /teams/:id/feed': (ask): { posts: TeamPost[] } => ({
    posts: ofClub(ask.world.clubLife.posts, clubFor(ask, 'member'))
      .sort((a, b) => Number(b.pinned ?? 0) - Number(a.pinned ?? 0) || b.createdAt.localeCompare(a.createdAt))
      .map((row) => {
        // The lists of who liked and who saw the post are kept out of the reply. Likes are worked
        // out from the full row, because the stripped copy no longer has them, and comments are
        // reduced to their number.
        const { teamId, ownerId, likedBy, seenBy, comments, ...post } = row;
        return { ...post, ...authorOf(ask.world, ownerId), ...likesOf(ask, row), comments: comments.length };
      }),
  }),
  'POST /teams/:id/posts/:postId/like': (ask) => setLike(ask, postOf(ask), true),
  'DELETE /teams/:id/posts/:postId/like': (ask) => setLike(ask, postOf(ask), false),
  'GET /teams/:id/posts/:postId/comments': (ask) => ({
    comments: postOf(ask).comments.map(({ id, ownerId, text }) => ({
      id,
      text,
      ...authorOf(ask.world, ownerId),
    })),
  }),
  'POST /teams/:id/posts/:postId/comments'(ask) {
    postOf(ask).comments.push({ id: nextId(ask.world), ownerId: ask.me.id, text: ask.body.text });
    return DONE;
  },
  'POST /teams/:id/posts/:postId/pin'(ask) {
    postOf(ask, 'moderate').pinned = Boolean(ask.body.pinned);
    return DONE;
  },
  'DELETE /teams/:id/posts/:postId'(ask) {
    const post = postOf(ask, 'moderate');
    remove(ask.world.clubLife.posts, (row) => row === post);
    // The text is still at hand after the removal because post holds the row. clubOf is enough
    // here, as postOf has already checked the right.
    return noted(ask, clubOf(ask), 'post_delete', post.text);
  },
};
