import { getToken } from '@/core/api/token';
import { cancelled, post, UploadError, type UploadTask } from '@/core/upload/sendFiles';
import { ALL_SENT, sendUnlessStalled } from '@/core/upload/stall';

/** A photo or a video of a post. */
export type PostAsset = {
  uri: string;
  isVideo?: boolean;
  /** The video's poster, and its place in the video. */
  thumbUri?: string | null;
  thumbTime?: number | null;
  /** Written when the file has arrived: it is not sent again, also when the post is tried once more. */
  uploadId?: string | number | null;
};

export type UploadProgress = {
  /** How many files have arrived, at most the last index. */
  fileIndex: number;
  fileCount: number;
  /** 0 to 1. The publishing call counts as one more file. */
  total: number;
  /** 1 in the last report. */
  fileProgress?: number;
};

type StagedPost<Asset extends PostAsset> = {
  assets: Asset[];
  /** What is published with the files. */
  meta?: Record<string, unknown>;
  /** May replace the asset's file by a smaller one. An asset that cannot be prepared goes as it is. */
  prepAsset?: (asset: Asset, index: number) => unknown;
  onProgress?: (progress: UploadProgress) => void;
  onTask?: (task: UploadTask) => void;
};

const ATTEMPTS = 3;
const PUBLISH_MS = 120_000;

/** The server's limits, and refusals without a text: the same file would be refused again. */
const isFinal = (message: string) => /макс|лимит|код 4/.test(message.toLowerCase());

const fieldsOf = ({ uri, isVideo, thumbUri, thumbTime }: PostAsset) =>
  isVideo
    ? {
        media: { uri, name: 'media.mp4', type: 'video/mp4' },
        thumb: thumbUri ? { uri: thumbUri, name: 'thumb.jpg', type: 'image/jpeg' } : null,
        thumbTime,
      }
    : { media: { uri, name: 'media.jpg', type: 'image/jpeg' } };

/**
 * Sends the files of a post and publishes it. Files are prepared one after another and travel side by side. After a
 * failure the same list may be handed over again: only what has not arrived is sent.
 */
export async function uploadPostStaged<Reply = any, Asset extends PostAsset = PostAsset>({
  assets,
  meta = {},
  prepAsset,
  onProgress,
  onTask,
}: StagedPost<Asset>): Promise<Reply> {
  const token = await getToken();
  const fileCount = assets.length;
  const fractions = assets.map(({ uploadId }): number => (uploadId ? 1 : 0));
  const running = new Set<UploadTask>();
  let isCancelled = false;
  onTask?.({
    // Once the post is being published it cannot be taken back: then this does nothing.
    abort() {
      isCancelled = true;
      for (const task of [...running]) task.abort();
    },
  });

  const move = (index: number, fraction: number) => {
    fractions[index] = fraction;
    onProgress?.({
      fileIndex: Math.min(fractions.filter((part) => part === 1).length, fileCount - 1),
      fileCount,
      total: fractions.reduce((sum, part) => sum + part, 0) / (fileCount + 1),
    });
  };

  const sendOnce = async (asset: Asset, index: number) => {
    let task: UploadTask | undefined;
    try {
      const { uploadId } = await sendUnlessStalled<Pick<PostAsset, 'uploadId'>>(
        '/posts/uploads',
        fieldsOf(asset),
        {
          token,
          onTask: (handle) => running.add((task = handle)),
          onProgress: (fraction) => move(index, Math.min(fraction, ALL_SENT)),
        },
      );
      if (!uploadId) throw new UploadError('Сервер не сохранил файл', 200);
      asset.uploadId = uploadId;
    } finally {
      if (task) running.delete(task);
    }
  };

  const sendFile = async (asset: Asset, index: number) => {
    let failure: UploadError | undefined;
    for (let attempt = 0; !asset.uploadId && attempt < ATTEMPTS; attempt++) {
      if (isCancelled) throw cancelled();
      try {
        await sendOnce(asset, index);
      } catch (error) {
        failure = error as UploadError;
        if (failure.aborted) throw failure;
        if (isFinal(failure.message)) break;
      }
    }
    if (asset.uploadId) return move(index, 1);
    const place = fileCount > 1 ? `Файл ${index + 1} из ${fileCount}: ` : '';
    const error = new UploadError(place + failure!.message, failure!.status);
    error.fileIndex = index;
    throw error;
  };

  const ends: Promise<unknown>[] = [];
  for (const [index, asset] of assets.entries()) {
    if (isCancelled) break;
    try {
      await prepAsset?.(asset, index);
    } catch {
      // It goes as it is.
    }
    ends.push(
      sendFile(asset, index).then(
        () => null,
        (error: unknown) => error,
      ),
    );
  }
  const failure = (await Promise.all(ends)).find(Boolean);
  if (isCancelled) throw cancelled();
  if (failure) throw failure;

  const uploads = assets.map(({ uploadId }) => uploadId);
  const reply = await post<Reply>('/posts/finalize', JSON.stringify({ uploads, ...meta }), {
    token,
    timeoutMs: PUBLISH_MS,
    refusal: 'Не удалось опубликовать',
  });
  onProgress?.({ fileIndex: fileCount - 1, fileCount, fileProgress: 1, total: 1 });
  return reply;
}
