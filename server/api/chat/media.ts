/*
 * Takes a file for a chat, stores it and describes it as a media item in `chats.media`, before it
 * belongs to a message.
 */
import { randomUUID } from 'node:crypto';

import { type ChatMediaItem, type ChatMediaKind } from '@/chat/records';
import { someWave } from '@server/world/chats/files';
import { mediaUrl } from '@server/world/media';

import { type Family, keepUpload } from '../ask';
import { writableChat } from './access';

const KINDS: Record<string, ChatMediaKind> = { image: 'image', video: 'video', audio: 'voice' };

// This server looks into no file: it makes no previews and measures no pictures.
export const chatMedia: Family = {
  async 'POST /chats/:id/media'(ask) {
    // Called for its refusal alone, ahead of storing the file.
    writableChat(ask);
    const { id, name, type, size, path } = await keepUpload(ask, 'file');
    // "image/png" becomes an image, "application/pdf" a file.
    const kind = KINDS[type.split('/')[0]!] ?? 'file';
    const url = mediaUrl(path);
    // The duration comes from the form; missing, zero or unreadable, it turns into null.
    const media: ChatMediaItem = {
      id: `upload-${id}`,
      token: randomUUID(),
      kind,
      url,
      name,
      size,
      thumbUrl: kind === 'image' ? url : null,
      durationS: Number(ask.body.durationS) || null,
      round: ask.body.round === '1',
      wave: kind === 'voice' ? someWave() : null,
    };
    ask.world.chats.media.push(media);
    return { media };
  },
};
