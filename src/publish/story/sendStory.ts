/*
 * Brings a story to the server in up to three steps: prepare the file, upload the overlay, publish
 * both with the caption. The token is read once at the start and serves both uploads. The last
 * step runs through the attempt, which gets one function to send the story and others to recognise
 * it among the rider's own stories.
 */
import { readFresh } from '@/core/api/readFresh';
import { listOf, type Sent } from '@/core/api/record';
import { getToken } from '@/core/api/token';
import { type StoryGroup } from '@/feed/records';
import { prepPhoto } from '@/media/mediaPrep';

import { compressed } from '../compress';
import { afterEarlier, type Attempt } from '../publication';
import { STORY_LIMITS, type StorySelection } from './selection';
import { uploadStoryOverlay, uploadStoryX } from './upload';

function prepare(story: StorySelection, attempt: Attempt): Promise<string> {
  if (story.isVideo) return compressed(story, STORY_LIMITS, attempt, 'Сжатие видео');
  attempt.setStatus('Подготовка фото…');
  return prepPhoto(story.uri);
}

async function readOwnStories() {
  const { groups } = await readFresh<Sent<{ groups: StoryGroup[] }>>('/stories/feed');
  return listOf(listOf(groups).find(({ isMe }) => isMe)?.stories);
}

/**
 * A missing caption counts as an empty one. The text must be built the same way when a try is
 * noted and when a story read back is compared, or the two would not match.
 */
const heldBy = ({ mediaType, caption }: Sent<{ mediaType: string; caption: string }>) =>
  JSON.stringify([mediaType, caption ?? '']);

/** Writes each finished step into the selection itself, so that the next attempt does not repeat it. */
export async function sendStory(story: StorySelection, caption: string, attempt: Attempt): Promise<void> {
  // A video is compressed for minutes, also when its composer is left: somebody else may sign in meanwhile.
  const token = await getToken();
  if (!story.prepped) {
    // An empty result keeps the file as it is. The flag is set after the work and before the check
    // for cancelling: a failure is prepared again, a cancelled attempt keeps what it finished.
    story.uri = (await prepare(story, attempt)) || story.uri;
    story.prepped = true;
    attempt.stopIfCancelled();
  }
  // Decorating again resets the id to null, so a new overlay is uploaded even if an earlier one
  // already was.
  if (story.overlayUri && !story.overlayId) {
    attempt.setStatus('Оформление…');
    story.overlayId = await uploadStoryOverlay({ fileUri: story.overlayUri, token });
    attempt.stopIfCancelled();
  }
  attempt.setStatus(null);
  const fields = {
    fileUri: story.uri,
    mimeType: story.isVideo ? 'video/mp4' : 'image/jpeg',
    mediaType: story.isVideo ? 'VIDEO' : 'IMAGE',
    caption: caption.trim(),
    durationSec: story.durationSec,
    thumbUri: story.thumbUri,
    layers: story.layersDoc && JSON.stringify(story.layersDoc),
    overlayId: story.overlayId,
  } as const;
  await attempt.arrived({
    what: [story.key, fields],
    send() {
      // Both notes are made before the upload starts, so they also cover a request whose answer
      // gets lost.
      attempt.triedFiles.add(story.key);
      attempt.noteSent(heldBy(fields));
      return uploadStoryX({
        ...fields,
        token,
        onProgress: (total) => attempt.onProgress({ fileIndex: 0, fileCount: 1, total }),
        onTask: attempt.onTask,
      });
    },
    read: async () => attempt.noted(await readOwnStories()),
    isIt: (one) =>
      one.mediaType === fields.mediaType && (one.caption ?? '') === fields.caption && attempt.isSinceTry(one),
    isRetry: attempt.isRetry,
    // Looks for a story from an earlier try, whose type or caption may differ from the present
    // fields.
    wasIt: (one) => attempt.isSinceTry(one) && attempt.earlierTries.includes(heldBy(one)),
    wantsAnother: afterEarlier('история', attempt, [story]),
  });
}
