/*
 * Turns what the pickers and the recorder give into one shape of draft, and says why a chat would
 * refuse it. Making a draft checks nothing, so `whyRefused` has to be asked separately. Its checks
 * count sizes in bytes and durations in seconds, and let an unknown one pass.
 */
import { type PickedDocument, type PickedMedia } from '@/media/pick';

import { type ChatAttachment, type ChatAttachmentDraft, type Recorded, type RecordingMode } from '../records';
import { fileTitle, MB } from './labels';

export const VIDEO_MAX_S = 300;
/** A camera that is told to stop at the limit runs a little over it. */
const VIDEO_GRACE_S = 5;
const VIDEO_MAX_BYTES = 3 * 1024 * MB;
const FILE_MAX_BYTES = 20 * MB;
/**
 * Lower case and without dots, as `extensionOf` returns them; the refusal also shows this list to
 * the user.
 */
export const FILE_EXT = 'pdf gpx kml kmz fit tcx zip doc docx xls xlsx txt csv'.split(' ');

/** For a file that came without a name or a type. */
export const UNNAMED = {
  image: { name: 'photo.jpg', mime: 'image/jpeg' },
  video: { name: 'video.mp4', mime: 'video/mp4' },
  file: { name: 'file', mime: 'application/octet-stream' },
};

/**
 * Keeps lids apart when several drafts are made in the same millisecond.
 */
let made = 0;
const newLid = () => `l${Date.now().toString(36)}${made++}`;

/**
 * `||` turns a missing, zero or empty value into the default or null. The picked duration is in
 * milliseconds: 305,400 becomes 305.
 */
export const mediaDraft = ({ type, uri, ...item }: PickedMedia): ChatAttachmentDraft => ({
  lid: newLid(),
  kind: type,
  uri,
  name: item.fileName || UNNAMED[type].name,
  mime: item.mimeType || UNNAMED[type].mime,
  w: item.width || null,
  h: item.height || null,
  size: item.fileSize || null,
  durationS: type === 'video' && item.duration ? Math.round(item.duration / 1000) : null,
});

/**
 * The type alone decides the kind, so a document without one is a `file` and must pass by its
 * extension. The duration stays null, so `whyRefused` cannot turn down a video picked this way for
 * its length.
 */
export function documentDraft({ uri, fileName, mimeType, fileSize }: PickedDocument): ChatAttachmentDraft {
  const mime = mimeType || UNNAMED.file.mime;
  const kind = mime.startsWith('image/') ? 'image' : mime.startsWith('video/') ? 'video' : 'file';
  const name = fileTitle(fileName) || UNNAMED.file.name;
  return { lid: newLid(), kind, uri, name, mime, size: fileSize || null, w: null, h: null, durationS: null };
}

/**
 * `recorded` is spread last, so a field it carries wins over the ones set here.
 */
export function recordedDraft(mode: RecordingMode, recorded: Recorded): ChatAttachmentDraft {
  const time = Date.now().toString(36);
  return mode === 'voice'
    ? { lid: `v${time}`, kind: 'voice', name: 'voice.m4a', mime: 'audio/m4a', ...recorded }
    : { lid: `r${time}`, kind: 'video', round: true, name: 'round.mp4', mime: 'video/mp4', ...recorded };
}

const extensionOf = (name: string) => /\.([^.]*)$/.exec(name)?.[1]?.toLowerCase() ?? '';

/** Why a chat does not take this file, if it does not. */
export function whyRefused({ kind, name, size, durationS }: ChatAttachmentDraft): string | null {
  if (kind === 'video') {
    if ((size ?? 0) > VIDEO_MAX_BYTES) return 'Видео слишком большое — обрежьте его или отправьте ссылкой.';
    if ((durationS ?? 0) > VIDEO_MAX_S + VIDEO_GRACE_S) {
      return 'Видео длиннее пяти минут — обрежьте его или отправьте ссылкой.';
    }
  }
  if (kind === 'file') {
    if (!FILE_EXT.includes(extensionOf(name))) {
      return `Такой файл отправить нельзя. Можно: ${FILE_EXT.join(', ')}.`;
    }
    if ((size ?? 0) > FILE_MAX_BYTES) return 'Файл больше 20 МБ.';
  }
  // Pictures and voice messages get here unchecked, whatever their size.
  return null;
}

/** Where the file lies: on the server, or still on the phone. */
export const addressOf = (file: ChatAttachment): string => ('lid' in file ? file.uri : file.url);
