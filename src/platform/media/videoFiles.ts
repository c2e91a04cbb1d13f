/* eslint-disable @typescript-eslint/no-require-imports -- a package throws when it is loaded in a build without it */
import * as Fs from 'expo-file-system/legacy';
import { createVideoPlayer } from 'expo-video';

import { optional } from '../native/optional';
import { saveJpeg } from './photos';
import { FRAME_SIDE, type TrimmedVideo, TrimmerUnopened, type VideoFiles } from './videoFiles.types';

const compressor = optional(
  () => require('react-native-compressor') as typeof import('react-native-compressor'),
);
const trimmer = optional(
  () => require('react-native-video-trim') as typeof import('react-native-video-trim'),
);

const EDITOR = {
  saveButtonText: 'Готово',
  cancelButtonText: 'Отмена',
  cancelTrimmingButtonText: 'Отмена',
  cancelTrimmingText: 'Отмена', // the name under which Android reads the same text
  trimmingText: 'Обработка…',
  enableHapticFeedback: true,
  enableEditTools: false,
  enableSaveDialog: false,
  enableCancelDialog: false,
  enableCancelTrimmingDialog: false,
  alertOnFailTitle: 'Ошибка',
  alertOnFailMessage: 'Не удалось загрузить видео',
  alertOnFailCloseText: 'Закрыть',
};

/** Both packages fail in English, some of it a stack trace: nothing to show to a rider. */
const failure = (cause: unknown) => new Error('Не удалось обработать видео', { cause });

function edit(uri: string, maxSeconds: number): Promise<TrimmedVideo | null> {
  const { default: module, showEditor, closeEditor } = trimmer()!;
  const events = module as import('react-native-video-trim').Spec;
  let listening: { remove(): void }[] = [];
  return new Promise<TrimmedVideo | null>((resolve, reject) => {
    listening = [
      // On Android the event's own `duration` is that of the video before the cut.
      events.onFinishTrimming(({ outputPath, startTime, endTime }) =>
        resolve(outputPath ? { uri: outputPath, duration: endTime - startTime || null } : null),
      ),
      events.onError((error) => {
        reject(failure(error));
        closeEditor();
      }),
      // Not the cancel of a running trim: after that the editor stays open, and the rider may save again.
      events.onHide(() => resolve(null)),
    ];
    try {
      showEditor(uri, { ...EDITOR, maxDuration: maxSeconds * 1000 });
    } catch (error) {
      reject(new TrimmerUnopened((error as Error).message));
    }
  }).finally(() => listening.forEach((listener) => listener.remove()));
}

/** The trimmer reports a bare path among the app's documents, where nothing would ever remove the file. */
async function intoCache(path: string): Promise<string> {
  const from = path.startsWith('/') ? `file://${path}` : path;
  const to = `${Fs.cacheDirectory}trimmed-${Date.now()}.mp4`;
  return Fs.moveAsync({ from, to }).then(
    () => to,
    () => from,
  );
}

export const videoFiles: VideoFiles = {
  async frame(uri, atMs, quality) {
    const player = createVideoPlayer(uri);
    try {
      const size = { maxWidth: FRAME_SIDE, maxHeight: FRAME_SIDE };
      const [picture] = await player.generateThumbnailsAsync([atMs / 1000], size);
      try {
        // Past the end Android answers with the last picture.
        if (player.duration > 0 && atMs > player.duration * 1000)
          throw new Error('past the end of the video');
        return await saveJpeg(picture!, { quality });
      } finally {
        picture?.release();
      }
    } finally {
      player.release();
    }
  },

  canCompress: () => compressor() !== null,
  compress(uri, maxSize, onProgress) {
    const { Video } = compressor()!;
    let id = '';
    const options = { maxSize, progressDivider: 1, getCancellationId: (given: string) => (id = given) };
    const result = Video.compress(uri, options, onProgress).catch((error) => Promise.reject(failure(error)));
    return { result, stop: () => Video.cancelCompression(id) };
  },

  canTrim: () => Boolean(trimmer()?.default?.onFinishTrimming),
  async trim(uri, maxSeconds) {
    const trimmed = await edit(uri, maxSeconds);
    return trimmed && { ...trimmed, uri: await intoCache(trimmed.uri) };
  },
};
