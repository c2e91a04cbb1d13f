/*
 * Lets the rider pick a chat for shared photos and videos and leaves them there as drafts. The
 * chats are fetched and filtered first, then the files are cut to one message's worth and turned
 * into drafts, and a sheet offers the choice. The chosen chat gets its drafts through
 * `setChatAction` before its screen is opened. The whole settles only once a chat is chosen, the
 * sheet is gone or an error has been shown, and the caller clears the share after that.
 */
import { router } from 'expo-router';

import { UNNAMED } from '@/chat/attachments/drafts';
import { setChatAction } from '@/chat/chatAction';
import { type ChatAttachmentDraft, type ChatsReply, type ChatSummary, MEDIA_PER_MSG } from '@/chat/records';
import { apiPath } from '@/core/api/apiPath';
import { api } from '@/core/api/client';
import { plural } from '@/core/text/numbers';
import { type SharedFile } from '@/platform/media/shareIntake.types';
import { openActions, showError, showToast } from '@/ui/sheets';

/**
 * Counted after the filter, so archived and read-only chats take up no places.
 */
const CHATS_OFFERED = 8;

const is = ({ mimeType, fileName, path }: SharedFile, type: string, ending: RegExp) =>
  Boolean(mimeType?.startsWith(type)) || ending.test(fileName || path);
const isVideo = (file: SharedFile) => is(file, 'video/', /\.(mov|mp4|m4v)$/i);

/**
 * Without a path there is nothing to attach, whatever the type says.
 */
export const isMedia = (file: SharedFile): boolean =>
  Boolean(file.path) && (isVideo(file) || is(file, 'image/', /\.(jpe?g|png|hei[cf]|webp|gif)$/i));

/**
 * Expects files that passed `isMedia`: whatever is not a video becomes an image. The position
 * keeps the `lid`s apart, as drafts made in the same millisecond share the time part.
 */
function draftOf(file: SharedFile, position: number): ChatAttachmentDraft {
  const kind = isVideo(file) ? 'video' : 'image';
  // A sender may name just the family: "image/*".
  const mime = file.mimeType?.startsWith(`${kind}/`) && !file.mimeType.endsWith('*') ? file.mimeType : null;
  return {
    lid: `sh${Date.now().toString(36)}${position}`,
    kind,
    uri: file.path,
    name: file.fileName || UNNAMED[kind].name,
    mime: mime ?? UNNAMED[kind].mime,
    w: null,
    h: null,
    size: null,
    durationS: null,
  };
}

/**
 * The fallbacks use `||`, so an empty title or name is replaced as well as a missing one.
 */
function rowOf({ kind, event, peer }: ChatSummary) {
  if (kind === 'event') return { icon: 'flag-outline', label: event?.title || 'Чат события' } as const;
  if (kind === 'team') return { icon: 'people-outline', label: event?.title || 'Чат' } as const;
  return { icon: 'person-outline', label: peer?.name || 'Чат' } as const;
}

/**
 * Counts the drafts after the cut: twelve photos shared with a limit of ten read as ten files. A
 * single one is named by its kind.
 */
function countOf(drafts: ChatAttachmentDraft[]): string {
  if (drafts.length > 1) return `${drafts.length} ${plural(drafts.length, 'файл', 'файла', 'файлов')}`;
  return drafts[0]?.kind === 'video' ? '1 видео' : '1 фото';
}

/**
 * A null reply or one without chats gives an empty list, which the caller answers with a toast.
 */
async function openChats(): Promise<ChatSummary[]> {
  const reply = await api.get<ChatsReply | null>('/chats');
  return (reply?.chats ?? []).filter(
    ({ archived, kind, event }) => !archived && !(kind === 'event' && event?.readOnly),
  );
}

/**
 * Both ways out settle the promise: a choice and the sheet's going. If both happen, the second
 * `done` changes nothing.
 */
function offer(chats: ChatSummary[], draft: ChatAttachmentDraft[]): Promise<void> {
  return new Promise((done) => {
    const choose = ({ id }: ChatSummary) => {
      // The drafts are set before the route is opened, so they are already there when the chat's
      // screen appears.
      setChatAction(id, { draft });
      done();
      router.push(apiPath`/chat/${id}`);
    };
    openActions({
      title: 'Отправить в чат',
      subtitle: countOf(draft),
      items: chats.map((chat) => ({ ...rowOf(chat), onPress: () => choose(chat) })),
      onGone: done,
    });
  });
}

/** Asks which chat they are for. Nothing is sent yet: they wait in its composer. */
export async function shareToChat(files: SharedFile[]): Promise<void> {
  try {
    const chats = (await openChats()).slice(0, CHATS_OFFERED);
    if (chats.length) await offer(chats, files.slice(0, MEDIA_PER_MSG).map(draftOf));
    else showToast('Пока не с кем переписываться — откройте паспорт райдера и нажмите «Написать».');
  } catch (error) {
    showError(error, 'загрузить чаты');
  }
}
