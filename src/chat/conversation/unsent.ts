import { onOwnerChange } from '@/core/api/token';
import { keptTexts } from '@/core/state/kept';
import { swallow } from '@/core/swallow';

import { type Draft, EMPTY_DRAFT, isBlank, withWaiting, worthKeeping } from '../composer/draft';
import { type ChatAttachmentDraft } from '../records';
import { type Chat, newChat } from './chat';
import { type PendingMessage } from './thread';

// What a rider has written and could not send waits for them: when they leave the chat, and when the app is killed.

type Unsent = { draft: Draft; pending: PendingMessage[] };

const kept = keptTexts<Unsent>('chats', {
  file: 'chat-unsent.json',
  textsOf: (stored: Record<string, Unsent>) =>
    Object.entries(stored).map(([key, unsent]) => {
      const [owner, chat] = key.split('/');
      return [owner!, chat!, unsent];
    }),
});

/** Without the files that are gone: a browser forgets a picked one together with the page. */
const whole = <With extends { assets: ChatAttachmentDraft[] }>(content: With): With => ({
  ...content,
  assets: content.assets.filter(({ uri, token }) => token || !uri.startsWith('blob:')),
});

function restore(chat: Chat, { draft, pending }: Unsent): void {
  const waiting = { ...EMPTY_DRAFT, ...whole(draft), aside: draft.aside && whole(draft.aside) };
  chat.draft.set((now) => withWaiting(now, waiting));
  const messages = pending.map((message) => ({ ...whole(message), failed: true }));
  chat.tell({
    type: 'restored',
    pending: messages.filter(({ text, assets }) => text || assets.length),
  });
}

/** Brings back what waits in the chat, and from then on keeps the file in step with it. */
async function keepUnsent(chat: Chat): Promise<void> {
  const file = kept(chat.id);
  const waiting = await file.read();
  if (waiting) restore(chat, waiting);

  function save() {
    const draft = { ...worthKeeping(chat.draft.get()), preview: null };
    const { pending } = chat.thread.get();
    const isEmpty = !pending.length && isBlank(draft) && !draft.editing;
    file.write(isEmpty ? null : { draft, pending });
  }
  chat.draft.subscribe(save);
  chat.thread.subscribe(save);
  save();
}

const chats = new Map<string, Chat>();
onOwnerChange(() => chats.clear());

/** The conversation of that id: one for all screens that show it, and for what is on its way when they have gone. */
export function chatOf(id: string): Chat {
  const known = chats.get(id);
  if (known) return known;
  const chat = newChat(id);
  chats.set(id, chat);
  keepUnsent(chat).catch((error) => swallow(error, 'unsent messages'));
  return chat;
}
