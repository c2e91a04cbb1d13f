/*
 * Runs the news desk: a collection yields a draft, which can be given other pictures and is then
 * approved or rejected. Approval takes the draft out of the list and publishes it; a hand-written
 * item is published at once. publish writes two rows, one in the news and one among the posts,
 * joined by newsId.
 */
import { type NewsItem } from '@/feed/records';
import { type World } from '@server/world';
import { photo } from '@server/world/media';
import { foundNews } from '@server/world/moderation';
import { OFFICIAL } from '@server/world/posts';
import { now } from '@server/world/time';

import { type Ask, Refusal, remove, rowOf } from '../ask';
import { forAdmins } from '../moderation/access';
import { idAfter } from './records';

const COLLECTING_MS = 3000;

const newId = ({ moderation }: World) => String(++moderation.lastNewsId);
const draftOf = ({ world, params }: Ask) => rowOf(world.moderation.drafts, params.id, 'Черновик не найден');

/**
 * Removes the draft and hands it over, so the same draft cannot be approved twice.
 */
function takeDraft(ask: Ask): NewsItem {
  const draft = draftOf(ask);
  remove(ask.world.moderation.drafts, (one) => one === draft);
  return draft;
}

/** A collection whose time is over leaves its draft. */
function isCollecting(world: World): boolean {
  const { moderation } = world;
  // No timer runs: the draft appears when somebody next asks for the status or starts a fetch.
  // Clearing the time first means one collection leaves one draft.
  if (moderation.collectingUntil !== null && moderation.collectingUntil <= Date.now()) {
    moderation.collectingUntil = null;
    moderation.drafts.unshift(foundNews(newId(world)));
  }
  return moderation.collectingUntil !== null;
}

/** In the feed a news item is a post of the official account. */
function publish(world: World, { origImageUrl, useOrigImage, extraImages, ...item }: NewsItem) {
  // The choice decides alone: with useOrigImage set and no original, there is no cover, even if
  // imageUrl exists.
  const cover = useOrigImage ? origImageUrl : item.imageUrl;
  // The cover leads and the extra pictures follow. The post below carries the cover alone.
  const images = [...(cover ? [cover] : []), ...(extraImages ?? [])];
  world.feed.news.push({ ...item, images, publishedAt: now(), likedBy: [] });
  world.posts.push({
    id: idAfter(world.posts),
    ownerId: OFFICIAL,
    newsId: item.id,
    caption: item.title,
    createdAt: now(),
    media: cover ? [{ id: `n${item.id}`, kind: 'PHOTO', url: cover }] : [],
    visibility: 'ALL',
    clubTeamIds: [],
    likedBy: [],
    viewedBy: [],
    uploads: [],
  });
}

export const newsDrafts = forAdmins({
  'GET /admin/news/pending': ({ world }) => ({ news: world.moderation.drafts }),
  'GET /admin/news/status': ({ world }) => ({ running: isCollecting(world) }),
  'POST /admin/news/fetch'({ world }) {
    // A second fetch during the three seconds reports busy and does not extend them.
    if (isCollecting(world)) return { busy: true };
    world.moderation.collectingUntil = Date.now() + COLLECTING_MS;
  },
  'POST /admin/news/create'({ world, body: { title, summary, fullText, imagePrompt } }) {
    if (!title) throw new Refusal(400, 'Нужен заголовок');
    publish(world, {
      id: newId(world),
      title,
      summary,
      fullText,
      imageUrl: imagePrompt && photo('trail').url,
    });
  },
  'PATCH /admin/news/:id'(ask) {
    // Changes the waiting draft itself, so the choice takes effect when it is approved.
    draftOf(ask).useOrigImage = Boolean(ask.body.useOrigImage);
  },
  'POST /admin/news/:id/genimage': (ask) => void (draftOf(ask).extraImages ??= []).push(photo('ford').url),
  'POST /news/:id/approve': (ask) => publish(ask.world, takeDraft(ask)),
  'POST /news/:id/reject': (ask) => void takeDraft(ask),
  'DELETE /news/:id': (ask) => void takeDraft(ask),
});
