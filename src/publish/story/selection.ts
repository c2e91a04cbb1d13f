import { createStore } from '@/core/state/store';
import { canTrimVideo, TrimmerUnopened, trimVideo } from '@/media/edit';
import { fileSizeOf, prepVideo } from '@/media/mediaPrep';
import { type MediaFile, pickMedia } from '@/media/pick';
import { openInfo } from '@/ui/sheets';

import {
  admit,
  type DraftFile,
  faultOf,
  type Limits,
  posterOf,
  tellTrimFailed,
  wholeSeconds,
} from '../draftFile';
import { type StoryEditorResult, type StoryLayersDoc } from '../storyEditor/layers';

export const STORY_LIMITS: Limits = {
  maxSec: 60,
  maxMb: 50,
  lightMb: 12,
  longest: '60 секунд',
  advice: 'Обрежьте его и попробуйте снова.',
};
export const PICTURE_QUALITY = 0.6;

export type StorySelection = DraftFile & {
  /** Stays while it is cropped and decorated; another file has another. */
  key?: number;
  /** What is drawn over a video, and its id once the server has it. A photo carries its layers in its pixels. */
  overlayUri?: string | null;
  overlayId?: string | number | null;
  layersDoc?: StoryLayersDoc;
};

/** Compressed at once, while the rider writes the caption. null when the trimmer is left without saving. */
async function trimmed(video: MediaFile): Promise<StorySelection | null> {
  const cut = await trimVideo(video.uri, STORY_LIMITS.maxSec);
  if (!cut) return null;
  const durationSec = wholeSeconds(cut.duration);
  const smaller = await fileSizeOf(cut.uri)
    .then((sizeBytes) => prepVideo(cut.uri, { sizeBytes, durationSec }))
    .catch(() => null);
  const uri = smaller || cut.uri;
  return { uri, isVideo: true, durationSec, thumbUri: await posterOf(uri, 300), prepped: true };
}

async function selectionOf(file: MediaFile): Promise<StorySelection | null> {
  if (file.type !== 'video' || !canTrimVideo()) return admit(file, STORY_LIMITS);
  try {
    return await trimmed(file);
  } catch (error) {
    if (error instanceof TrimmerUnopened) return admit(file, STORY_LIMITS);
    tellTrimFailed(error);
    return null;
  }
}

/** The one photo or video of a story. A file that is refused leaves the one before in its place. */
export function newStoryMedium() {
  const state = createStore({ selection: null as StorySelection | null, processing: false });
  const edit = (fields: Partial<StorySelection>) =>
    state.set((now) => ({ ...now, selection: now.selection && { ...now.selection, ...fields } }));

  const fill = (selection: StorySelection | null) => state.set((now) => ({ ...now, selection }));
  const setProcessing = (processing: boolean) => state.set((now) => ({ ...now, processing }));

  async function processAsset(file: MediaFile) {
    const before = state.get().selection;
    const { uri, fileSize } = file;
    const isVideo = file.type === 'video';
    const key = Date.now();
    // What was filmed here lies nowhere else: it outlives the app also while it is trimmed and compressed.
    const isFit = faultOf(file, STORY_LIMITS, true) === null;
    const raw = { uri, isVideo, fileSize, durationSec: wholeSeconds(file.duration), key };
    state.set({ selection: before ?? (isFit ? raw : null), processing: true });
    const selection = await selectionOf(file);
    state.set({ selection: selection ? { ...selection, key } : before, processing: false });
  }

  async function pickFromLibrary() {
    if (state.get().processing) return;
    // From the press on: Android goes on copying a video after its picker has closed.
    setProcessing(true);
    try {
      const [file] = await pickMedia({
        videos: true,
        quality: PICTURE_QUALITY,
        maxVideoSec: STORY_LIMITS.maxSec,
        refused: { title: 'Нужен доступ к медиатеке', body: 'Без него не выбрать кадр для истории.' },
      });
      if (file) await processAsset(file);
    } catch {
      openInfo({
        title: 'Не удалось получить файл',
        body: 'Файл не читается из галереи — возможно, он ещё не скачан из iCloud. Откройте его в «Фото», дождитесь загрузки и попробуйте снова.',
      });
    } finally {
      setProcessing(false);
    }
  }

  return {
    state,
    processAsset,
    pickFromLibrary,
    remove: () => fill(null),
    fill,
    setCropped: (uri: string) => edit({ uri, prepped: false }),
    setDecorated: ({ uri, overlayUri, layersDoc }: StoryEditorResult) =>
      edit(uri ? { uri, prepped: false, layersDoc } : { overlayUri, overlayId: null, layersDoc }),
  };
}
