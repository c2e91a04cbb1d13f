/*
 * Sends a post and keeps a repeated try from publishing it twice. sendPost gives attempt.arrived a
 * sender, a reader of the user's own posts and the tests that recognise this post among them. The
 * sender passes the assets to uploadPostStaged, which prepares each one through the function from
 * makePrepAsset. Results are written into the caller's asset objects, so a further try has to be
 * given the same objects to skip finished work.
 */
import { readFresh } from '@/core/api/readFresh';
import { listOf, type Sent } from '@/core/api/record';
import { type Post } from '@/feed/records';
import { prepPhoto } from '@/media/mediaPrep';

import { compressed } from '../compress';
import { afterEarlier, type Attempt, tellEarlier } from '../publication';
import { POST_LIMITS, type PostDraftAsset, type PostMeta } from './draft';
import { uploadPostStaged } from './upload';

const isReady = ({ uploadId, prepped }: PostDraftAsset) => Boolean(uploadId || prepped);

/** The preparation of one attempt. It counts only the videos that are still to be done. */
export function makePrepAsset(assets: readonly PostDraftAsset[], attempt: Attempt) {
  // Fixed when the try begins, so the numbers stay put while videos become prepped. With three
  // videos of which the first is ready, the second is shown as 1 из 2.
  const videos = assets.filter((asset) => asset.isVideo && !isReady(asset));
  const labelOf = (video: PostDraftAsset) =>
    videos.length > 1 ? `Сжатие видео ${videos.indexOf(video) + 1} из ${videos.length}` : 'Сжатие видео';

  return async (asset: PostDraftAsset): Promise<void> => {
    if (isReady(asset)) return;
    try {
      const uri = asset.isVideo
        ? await compressed(asset, POST_LIMITS, attempt, labelOf(asset))
        : await prepPhoto(asset.uri);
      asset.uri = uri || asset.uri;
      asset.prepped = true;
    } finally {
      // Also runs when compression throws: uploadPostStaged swallows that error and sends the file
      // as it is, so the label must not stay behind.
      attempt.setStatus(null);
    }
  };
}

/**
 * A null caption and an empty one give the same text, ["",2] for two files, so a row that is read
 * back can equal a noted try.
 */
const heldBy = (caption: string | null | undefined, files: readonly unknown[]) =>
  JSON.stringify([caption ?? '', files.length]);

/** Writes into the assets themselves, so that the next attempt begins where this one has ended. */
export async function sendPost(assets: PostDraftAsset[], meta: PostMeta, attempt: Attempt): Promise<void> {
  await attempt.arrived({
    what: [meta, assets.map(({ key }) => key)],
    send() {
      for (const { key } of assets) attempt.triedFiles.add(key);
      attempt.noteSent(heldBy(meta.caption, assets));
      return uploadPostStaged({
        assets,
        meta,
        prepAsset: makePrepAsset(assets, attempt),
        onProgress: attempt.onProgress,
        onTask: attempt.onTask,
      });
    },
    read: async () =>
      attempt.noted(listOf((await readFresh<Sent<{ posts: Post[] }>>('/users/me/posts')).posts)),
    isIt: (one) =>
      (one.caption ?? '') === (meta.caption ?? '') &&
      attempt.isSinceTry(one) &&
      (!attempt.isRetry || listOf(one.media).length === assets.length),
    isRetry: attempt.isRetry,
    wasIt: (one) =>
      attempt.isSinceTry(one) && attempt.earlierTries.includes(heldBy(one.caption, listOf(one.media))),
    async wantsAnother(isCorrected) {
      if (!(await afterEarlier('публикация', attempt, assets)(isCorrected))) return false;
      for (const asset of assets) asset.uploadId = null; // the server knows the first one by its files
      return true;
    },
  });
  if (assets.some(({ uploadId }) => !uploadId)) tellEarlier(); // with a file that was replaced since
}
