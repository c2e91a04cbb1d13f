/*
 * Readies one draft attachment and sends it to a chat, handing back the server's media record with
 * its token. First the file to send is settled: videos go through smallVideo, still images through
 * prepPhoto, and the rest leave unchanged. Preparation and sending report to the same onProgress,
 * so the caller sees one fraction run across both.
 */
import { apiPath } from '@/core/api/apiPath';
import { type Id, type Sent } from '@/core/api/record';
import { type FormFile, sendUnlessStalled } from '@/core/upload';
import { fileSizeOf, prepPhoto, prepVideo } from '@/media/mediaPrep';

import { type ChatAttachmentDraft, type ChatMediaItem } from '../records';
import { UNNAMED } from './drafts';
import { MB } from './labels';

const PREPARED_VIDEO_MAX_BYTES = 200 * MB;

type OnProgress = (fraction: number) => void;

/** The file that the preparation has made, under the name and type that fit it. */
const remade = (file: FormFile, uri: string, extension: string, type: string): FormFile =>
  uri && uri !== file.uri ? { uri, name: `${file.name.replace(/\.[^.]*$/, '')}.${extension}`, type } : file;

/**
 * A failed compression does not stop the upload: the original goes on to the size check under its
 * own name and type.
 */
async function smallVideo(file: FormFile, draft: ChatAttachmentDraft, onProgress: OnProgress) {
  const options = { sizeBytes: draft.size, durationSec: draft.durationS, onProgress };
  // A round one was recorded small.
  const uri = draft.round ? file.uri : await prepVideo(file.uri, options).catch(() => file.uri);
  const video = remade(file, uri, 'mp4', 'video/mp4');
  // The draft's size describes the original, so it stands in only while the file is unchanged. If
  // no size is known, it counts as 0 and passes the limit.
  const size = (await fileSizeOf(video.uri)) || (video === file ? draft.size : null);
  if ((size ?? 0) > PREPARED_VIDEO_MAX_BYTES) {
    throw new Error('Видео больше 200 МБ даже после сжатия — обрежьте его или отправьте ссылкой.');
  }
  return video;
}

async function prepared(draft: ChatAttachmentDraft, onProgress: OnProgress): Promise<FormFile> {
  const file = {
    uri: draft.uri,
    name: draft.name || UNNAMED.file.name,
    type: draft.mime || UNNAMED.file.mime,
  };
  if (draft.kind === 'video') return smallVideo(file, draft, onProgress);
  // As a JPEG a GIF would stand still.
  if (draft.kind !== 'image' || /gif$/i.test(file.type)) return file;
  return remade(file, await prepPhoto(file.uri, file.type), 'jpg', 'image/jpeg');
}

/** Fails with an error whose message is meant for the rider. Half of a video's progress is its compression. */
export async function uploadChatMedia(
  chatId: Id,
  draft: ChatAttachmentDraft,
  onProgress?: OnProgress,
  token?: string | null,
): Promise<ChatMediaItem & { token: string }> {
  // Where nothing is compressed, as with a photo or a round video, sending fills the whole scale.
  // Otherwise compression at 0.4 reports 0.2, and sending at 0.5 reports 0.5 + 0.5 × 0.5 = 0.75.
  const before = draft.kind === 'video' && !draft.round ? 0.5 : 0;
  const file = await prepared(draft, (done) => onProgress?.(Math.min(1, done) * before));
  const { media } = await sendUnlessStalled<Sent<{ media: ChatMediaItem }>>(
    apiPath`/chats/${chatId}/media`,
    { durationS: draft.durationS || null, round: draft.round ? 1 : null, file },
    { token, goesNext: true, onProgress: (done) => onProgress?.(before + done * (1 - before)) },
  );
  if (!media?.token) throw new Error('Сервер не принял файл');
  return { ...media, token: media.token };
}
