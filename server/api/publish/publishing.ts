/*
 * Publishes posts and stories from uploaded media. A post takes two steps: files are uploaded
 * first and give ids, then finalize turns a list of ids into a post. A story does both in one
 * request. Both go through slideOf, which makes an upload into a slide with its addresses and,
 * where it can be read, its size.
 */
import { type PixelSize } from '@/feed/mediaBox';
import { type PostMedia } from '@/feed/records';
import { mediaUrl } from '@server/world/media';
import { type PostRow, type StoryRow } from '@server/world/posts';
import { now } from '@server/world/time';
import { type Upload } from '@server/world/uploads';

import { type Ask, type Family, keepUpload, Refusal, rowOf } from '../ask';
import { writtenFields } from '../feed/posts';
import { idAfter, postRecord } from '../feed/records';

/** The file of the field "media", and with it a video's poster. */
async function keepMedia(ask: Ask): Promise<Upload> {
  const media = await keepUpload(ask, 'media');
  const hasPoster = ask.files.some(({ field }) => field === 'thumb');
  // The poster is an upload of its own, tied to the video by its path alone.
  if (hasPoster) media.posterPath = (await keepUpload(ask, 'thumb')).path;
  return media;
}

/** Nothing for what is no JPEG. */
function sizeOf(picture: Upload | undefined): PixelSize {
  const bytes = picture?.bytes ?? [];
  const word = (at: number) => bytes[at]! * 256 + bytes[at + 1]!;
  // From segment to segment, up to the header of the frame.
  for (let at = 2; bytes[at] === 0xff; at += 2 + word(at + 2)) {
    // These markers open a frame header. After the marker, the length and one byte of precision
    // come height and then width, two bytes each.
    if (word(at) >= 0xffc0 && word(at) <= 0xffc2) return { height: word(at + 5), width: word(at + 7) };
  }
  return {};
}

/**
 * The size is taken from the poster if there is one, since a video's own bytes are no JPEG.
 */
const slideOf = ({ world }: Ask, { id, type, path, posterPath }: Upload): PostMedia => ({
  id: `u${id}`,
  kind: type.startsWith('video/') ? 'VIDEO' : 'PHOTO',
  url: mediaUrl(path),
  thumbUrl: posterPath && mediaUrl(posterPath),
  ...sizeOf(world.uploads.find((file) => file.path === (posterPath ?? path))),
});

export const publishing: Family = {
  'POST /posts/uploads': async (ask) => ({ uploadId: (await keepMedia(ask)).id }),

  'POST /posts/finalize'(ask) {
    const { world, me, body } = ask;
    const uploads: number[] = body.uploads ?? [];
    const mine = (id: number) => world.uploads.some((file) => file.id === id && file.ownerId === me.id);
    // An empty list is refused, and so is one with a single id that is unknown or belongs to
    // another rider.
    if (!uploads.length || !uploads.every(mine)) throw new Refusal(400, 'Не все файлы загружены');
    // Published once, however often the answer gets lost.
    const known = world.posts.find((post) => post.uploads[0] === uploads[0]);
    const post: PostRow = known ?? {
      ...writtenFields(ask),
      id: idAfter(world.posts),
      ownerId: me.id,
      createdAt: now(),
      likedBy: [],
      viewedBy: [],
      placeName: body.placeName,
      eventId: body.eventId,
      uploads,
      media: uploads.map((id) => slideOf(ask, rowOf(world.uploads, id))),
    };
    if (!known) world.posts.push(post);
    return { post: postRecord(ask, post) };
  },

  'POST /stories/overlay': async (ask) => ({ overlayId: (await keepUpload(ask, 'overlay')).id }),

  async 'POST /stories'(ask) {
    const { world, me, body } = ask;
    const { url, thumbUrl } = slideOf(ask, await keepMedia(ask));
    // The body is spread first so that the fields set here win: a request cannot choose its own
    // id, owner or date.
    const story: StoryRow = {
      ...body,
      id: idAfter(world.stories),
      ownerId: me.id,
      createdAt: now(),
      seenBy: [],
      likedBy: [],
      mediaUrl: url,
      thumbUrl,
    };
    world.stories.push(story);
    return { story };
  },
};
