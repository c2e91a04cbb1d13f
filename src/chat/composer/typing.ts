import { useEffect } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { api } from '@/core/api/client';
import { type Sent } from '@/core/api/record';

import { type Chat } from '../conversation/chat';
import { firstUrl } from '../links/links';
import { type LinkPreview } from '../records';
import { type Draft } from './draft';

// What the server hears while the rider types. Nobody has asked for it, so its failures are silent.

const TYPING_EVERY_MS = 3000;
const PREVIEW_AFTER_MS = 600;

export function typeText(chat: Chat, text: string): void {
  chat.draft.set((draft) => ({ ...draft, text }));
  chat.refused = null;
  const now = performance.now();
  if (!text || chat.draft.get().editing || now - chat.typingToldAt <= TYPING_EVERY_MS) return;
  chat.typingToldAt = now;
  api.post(apiPath`/chats/${chat.id}/typing`).catch(() => {});
}

async function gatherPreview({ draft }: Chat, url: string): Promise<void> {
  draft.set((now) => ({ ...now, preview: { url, loading: true } }));
  const reply = await api
    .get<Sent<{ preview: LinkPreview }> | null>(apiPath`/chats/link-preview?url=${url}`)
    .catch(() => null);
  draft.set((now) =>
    now.preview?.url === url ? { ...now, preview: { url, loading: false, data: reply?.preview } } : now,
  );
}

/** Keeps the draft's preview that of its first link, asked for once the typing pauses. */
export function useLinkPreview(chat: Chat, { text, editing }: Draft): void {
  useEffect(() => {
    const link = editing ? null : firstUrl(text);
    if (!link) return chat.draft.set((now) => (now.preview ? { ...now, preview: null } : now));
    if (chat.draft.get().preview?.url === link) return;
    const timer = setTimeout(() => void gatherPreview(chat, link), PREVIEW_AFTER_MS);
    return () => clearTimeout(timer);
  }, [chat, text, editing]);
}
