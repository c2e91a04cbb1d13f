/*
 * Builds the administrators' complaint queues and carries out their decisions. Complaints are
 * grouped by target, and each group is joined with the current state of the thing, so a queue
 * shows it as it is now. Decisions work on the same world arrays: they change or remove the thing,
 * close its complaints, or do both. Closing drops the complaints themselves, so no record of them
 * stays in either list.
 */
import {
  type ContentReportGroup,
  type PostReportGroup,
  type TrackReportGroup,
  type UserReportGroup,
} from '@/moderation/admin/records';
import { type World } from '@server/world';
import { type ReportKind } from '@server/world/reports';

import { type Ask, Refusal, remove, rowOf } from '../ask';
import { forAdmins } from './access';
import { CONTENT } from './content';

/**
 * Ids arrive as numbers from rows and as texts from complaints, so both sides are compared as
 * texts. An undefined id finds nobody as long as no account has that text for an id.
 */
const accountOf = (world: World, id: number | string | undefined) =>
  world.accounts.find((one) => String(one.id) === String(id));

/** The open complaints of a kind, by what they are about. */
function complaintsOf(world: World, kind: ReportKind) {
  // Complaints live in two lists, and close has to clear both, or a settled target would return to
  // the queue. The spread makes a new array, so filtering leaves the lists alone.
  const rows = [...world.moderation.backlog, ...world.reports].filter((row) => row.kind === kind);
  // One group per target, in order of first appearance: complaints about a, b, a give a with a
  // count of 2, then b with 1.
  return [...new Set(rows.map(({ targetId }) => targetId))].map((target) => {
    const reports = rows
      .filter(({ targetId }) => targetId === target)
      .map(({ id, reason, reporterId, createdAt }) => ({
        id,
        reason,
        createdAt,
        reporter: accountOf(world, reporterId)?.name,
      }));
    return [target, { reports, reportsCount: reports.length }] as const;
  });
}

function close(world: World, kind: ReportKind, targetId: unknown) {
  // targetId is stored as text, while the value from a request body may be a number.
  for (const rows of [world.moderation.backlog, world.reports])
    remove(rows, (row) => row.kind === kind && row.targetId === String(targetId));
}

const CONTENT_KINDS = Object.keys(CONTENT) as ReportKind[];

const contentGroups = (world: World) =>
  CONTENT_KINDS.flatMap((filedAs) =>
    complaintsOf(world, filedAs).map(([targetId, complaints]): ContentReportGroup => {
      // filedAs is the kind in the complaint, kind the name sent to the client: 'comment' goes out
      // as 'newsComment'. settleContent turns it back.
      const { kind, find } = CONTENT[filedAs]!;
      // Content that is gone still makes a group, marked deleted and without an author, so that
      // its complaints can be closed.
      const content = find(world, targetId);
      const author = accountOf(world, content?.ownerId);
      return {
        kind,
        targetId,
        deleted: !content,
        createdAt: content?.createdAt,
        ...content?.shown,
        ...complaints,
        author: author?.name,
        authorId: author?.id,
        authorPhone: author?.phone,
      };
    }),
  );

function settleContent({ world, body }: Ask, erase: boolean) {
  const filedAs = CONTENT_KINDS.find((one) => CONTENT[one]!.kind === body.kind);
  if (!filedAs) throw new Refusal(400, 'Неизвестный вид записи');
  // Erasing comes before closing, and content that is already gone is skipped here. Its complaints
  // are closed either way.
  if (erase) CONTENT[filedAs]!.find(world, String(body.targetId))?.erase();
  close(world, filedAs, body.targetId);
}

const postGroups = (world: World) =>
  complaintsOf(world, 'post').flatMap(([postId, complaints]): PostReportGroup[] => {
    const post = world.posts.find(({ id }) => id === postId);
    // Unlike content and tracks, a post that no longer exists drops out of the queue together with
    // its complaints.
    if (!post) return [];
    const { ownerId, isHidden, visibility, createdAt, placeName, caption } = post;
    // Counts are taken from the live lists. A video is shown by its thumbnail, other media by
    // their own url.
    const group = {
      postId,
      author: accountOf(world, ownerId)?.name,
      authorId: ownerId,
      isHidden,
      visibility,
      createdAt,
      placeName,
      caption,
      likes: post.likedBy.length,
      views: post.viewedBy.length,
      comments: world.feed.comments.filter((comment) => comment.postId === postId).length,
      media: post.media.map(({ id, kind, url, thumbUrl }) => ({
        id,
        kind,
        thumbUrl: kind === 'VIDEO' ? thumbUrl : url,
      })),
    };
    return [{ ...group, ...complaints }];
  });

/**
 * Hidden tracks are kept in a list of their own, so moderation has to look through both. The
 * result is a new array: to move or delete a track, change the two lists themselves.
 */
export const everyTrack = ({ trails, moderation }: World) => [...trails.tracks, ...moderation.hiddenTracks];

const trackGroups = (world: World) =>
  complaintsOf(world, 'track').map(([trackId, complaints]): TrackReportGroup => {
    const row = everyTrack(world).find(({ id }) => id === trackId);
    // A track in neither list is reported as REMOVED under a stock title.
    if (!row) return { trackId, title: 'Трек', status: 'REMOVED', ...complaints };
    const { title, region, difficulty, distanceM, surface } = row;
    // Status is not read from the row. It follows from the list that holds the track.
    const status = world.trails.tracks.includes(row) ? 'PUBLISHED' : 'HIDDEN';
    return {
      trackId,
      title,
      status,
      author: accountOf(world, row.authorId)?.name,
      region,
      difficulty,
      distanceM,
      surface,
      ...complaints,
    };
  });

const userGroups = (world: World) =>
  complaintsOf(world, 'user').map(([userId, complaints]): UserReportGroup => {
    // The empty object lets a missing account pass through the destructuring. All its fields are
    // then undefined, so deleted is true.
    const { name, phone, city, ostraId } = accountOf(world, userId) ?? {};
    return { userId, deleted: !phone, name, phone, city, ostraId, ...complaints };
  });

const setHidden =
  (isHidden: boolean) =>
  ({ world, params }: Ask) => {
    // Just the flag changes and close is not called, so the post stays in the queue while it has
    // complaints.
    rowOf(world.posts, params.id, 'Пост не найден').isHidden = isHidden;
  };

/** What is hidden keeps its complaints: it comes back into the queue, where it can be restored. */
export const queues = forAdmins({
  'GET /admin/content-reports': ({ world }) => ({ groups: contentGroups(world) }),
  'POST /admin/content-reports/remove': (ask) => settleContent(ask, true),
  'POST /admin/content-reports/dismiss': (ask) => settleContent(ask, false),

  'GET /admin/post-reports': ({ world }) => ({ groups: postGroups(world) }),
  'POST /admin/posts/:id/hide': setHidden(true),
  'POST /admin/posts/:id/unhide': setHidden(false),
  'POST /admin/post-reports/:id/dismiss': ({ world, params }) => close(world, 'post', params.id),

  'GET /admin/track-reports': ({ world }) => ({ groups: trackGroups(world) }),
  'POST /admin/track-reports/:id/resolve'({ world, params, body: { action } }) {
    // Dismissing leaves the track where it is and goes straight to closing.
    if (action !== 'dismiss') {
      const row = rowOf(everyTrack(world), params.id, 'Трек не найден');
      // Taken out of both lists first, so hiding a hidden track or restoring a published one
      // cannot leave it there twice.
      for (const rows of [world.trails.tracks, world.moderation.hiddenTracks])
        remove(rows, (one) => one === row);
      // Returns before close, so the complaints stay open. The void result makes forAdmins answer
      // with ok.
      if (action === 'hide') return void world.moderation.hiddenTracks.push(row);
      // An action other than hide, restore or dismiss puts the track back nowhere, which deletes
      // it. Both that and a restore go on to close the complaints.
      if (action === 'restore') world.trails.tracks.push(row);
    }
    close(world, 'track', params.id);
  },

  'GET /admin/user-reports': ({ world }) => ({ groups: userGroups(world) }),
  'POST /admin/user-reports/:id/dismiss': ({ world, params }) => close(world, 'user', params.id),
});
