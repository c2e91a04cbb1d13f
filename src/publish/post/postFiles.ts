import { createStore } from '@/core/state/store';
import { TrimmerUnopened, trimVideo } from '@/media/edit';
import { type MediaFile, pickMedia } from '@/media/pick';
import { openInfo, showError } from '@/ui/sheets';

import { admit, posterOf, tellTrimFailed, wholeSeconds } from '../draftFile';
import { type Cover } from './covers';
import { MAX_FILES, POST_LIMITS, type PostDraftAsset } from './draft';

export const PICTURE_QUALITY = 0.75;

type State = {
  assets: PostDraftAsset[];
  adding: boolean;
  /** The key of the video that is in the trimmer. */
  trimming: number | null;
};

/** A new file in an asset's place has been neither prepared nor sent. */
const ANEW = { fileSize: null, prepped: false, uploadId: null };

export type PostFiles = ReturnType<typeof newPostFiles>;

/** The files of a post that is being written, and all that can be done to them. */
export function newPostFiles() {
  const state = createStore<State>({ assets: [], adding: false, trimming: null });
  const change = (part: Partial<State>) => state.set((now) => ({ ...now, ...part }));
  const room = () => MAX_FILES - state.get().assets.length;
  let lastKey = 0;

  const edit = ({ key }: PostDraftAsset, fields: Partial<PostDraftAsset>) =>
    change({ assets: state.get().assets.map((one) => (one.key === key ? { ...one, ...fields } : one)) });

  async function addAssets(picked: readonly MediaFile[]) {
    change({ adding: true });
    for (const file of picked) {
      if (room() === 0) break;
      const admitted = await admit(file, POST_LIMITS);
      if (admitted)
        change({ assets: [...state.get().assets, { ...admitted, key: ++lastKey }].slice(0, MAX_FILES) });
    }
    change({ adding: false });
  }

  async function pickLibrary() {
    if (state.get().adding) return;
    // From the press on: Android goes on copying the files after its picker has closed, twenty of them for seconds.
    change({ adding: true });
    try {
      const picked = await pickMedia({
        videos: true,
        quality: PICTURE_QUALITY,
        limit: room(),
        maxVideoSec: POST_LIMITS.maxSec,
        refused: { title: 'Нужен доступ к медиатеке', body: 'Без него не приложить фото и видео.' },
      });
      await addAssets(picked);
    } catch {
      openInfo({
        title: 'Не удалось получить файлы',
        body: 'Один из выбранных файлов не читается из галереи — возможно, он ещё не скачан из iCloud. Откройте его в «Фото», дождитесь загрузки и попробуйте снова, либо добавляйте файлы по одному.',
      });
    } finally {
      change({ adding: false });
    }
  }

  async function openTrim(video: PostDraftAsset) {
    if (state.get().trimming !== null) return;
    change({ trimming: video.key });
    try {
      const trimmed = await trimVideo(video.uri, POST_LIMITS.maxSec);
      if (!trimmed) return;
      const { uri, duration } = trimmed;
      edit(video, {
        ...ANEW,
        uri,
        durationSec: wholeSeconds(duration),
        thumbUri: await posterOf(uri),
        thumbTime: null,
      });
    } catch (error) {
      if (error instanceof TrimmerUnopened) showError(error, 'открыть обрезку видео');
      else tellTrimFailed(error);
    } finally {
      change({ trimming: null });
    }
  }

  return {
    state,
    /** In place of all that is there. */
    fill(assets: PostDraftAsset[]) {
      lastKey = Math.max(0, ...assets.map(({ key }) => key));
      change({ assets });
    },
    addAssets,
    pickLibrary,
    openTrim,
    setCropped: (photo: PostDraftAsset, uri: string) => edit(photo, { ...ANEW, uri }),
    // The cover travels with the video, so that has to be sent again.
    setCover: (video: PostDraftAsset, cover: Cover) => edit(video, { ...cover, uploadId: null }),
    remove: ({ key }: PostDraftAsset) =>
      change({ assets: state.get().assets.filter((one) => one.key !== key) }),
  };
}
