/*
 * Takes a message from the composer to the server. `send` and `sendRecording` go through `queue`,
 * which lists the message as pending, and `deliver` then uploads its files and posts it. Uploads
 * run on their own, but posts pass one at a time through `chat.posting`. A failure either leaves
 * the message in the list, marked for `retry`, or returns it to the composer. Its `clientMsgId`
 * stays the same through all attempts, so that the server can recognize a repeat.
 */
import { apiPath } from '@/core/api/apiPath';
import { api } from '@/core/api/client';
import { type ApiError } from '@/core/api/error';
import { getToken, ownerOf } from '@/core/api/token';
import { copyToClipboard } from '@/platform/device/clipboard';
import { sent } from '@/ui/cues';
import { openActions, showToast } from '@/ui/sheets';
import { isHandled } from '@/ui/sheets/errorText';

import { recordedDraft } from '../attachments/drafts';
import { uploadChatMedia } from '../attachments/upload';
import { EMPTY_DRAFT, hasRoomFor, isBlank, TEXT_MAX, withTakenBack } from '../composer/draft';
import { firstUrl } from '../links/links';
import { type ChatAttachmentDraft, type MessageReply, type Recorded, type RecordingMode } from '../records';
import { type Chat } from './chat';
import { type PendingMessage } from './thread';

/** A broken or hanging connection, a time-out, a cancelled upload: the bubble's caption says enough. */
const QUIET_FAILURE = /Обрыв|зависла|не ответил|не уложилась|отменена/;

/**
 * The time in base 36 followed by up to eight random characters; `slice(2)` cuts off the leading
 * `0.`.
 */
const newId = () => `c${Date.now().toString(36)}${Math.random().toString(36).slice(2, 10)}`;

/**
 * Finds nothing once the message has been stored or dropped, so callers must expect undefined.
 */
const pendingOf = (chat: Chat, clientMsgId: string) =>
  chat.thread.get().pending.find((one) => one.clientMsgId === clientMsgId);

/** One after another. Each token is noted at once, so that a retry begins at the file that failed. */
async function uploadAssets(chat: Chat, { clientMsgId, assets }: PendingMessage, signedIn: string | null) {
  let uploaded = assets;
  for (const asset of assets.filter(({ token }) => !token)) {
    const show = (fraction: number) => chat.progress.set((all) => ({ ...all, [asset.lid]: fraction }));
    show(0);
    try {
      const { token } = await uploadChatMedia(chat.id, asset, show, signedIn);
      // Comparing by identity works because entries not yet uploaded are passed on as the same
      // objects.
      uploaded = uploaded.map((one) => (one === asset ? { ...one, token } : one));
      chat.tell({ type: 'pendingChanged', clientMsgId, fields: { assets: uploaded } });
    } finally {
      // Runs after a failure too; otherwise the bubble would keep showing an upload that has
      // ended.
      chat.progress.set(({ [asset.lid]: _ended, ...others }) => others);
    }
  }
  return uploaded;
}

function markFailed(chat: Chat, clientMsgId: string): void {
  chat.tell({ type: 'pendingChanged', clientMsgId, fields: { failed: true } });
  // Whoever has left the chat does not see its caption.
  if (!chat.screens) showToast({ text: 'Сообщение не отправлено — оно ждёт в чате.', tone: 'danger' });
}

/** The server will not take it as it is: it goes back into the composer, to be changed, or else waits in the list. */
function takeBack(chat: Chat, clientMsgId: string, error: ApiError): void {
  const message = pendingOf(chat, clientMsgId);
  if (!message) return; // a tick has brought it: only a gateway has given up
  // Only an open chat with a free composer takes the message back, so nothing the rider is writing
  // gets overwritten.
  if (chat.screens && hasRoomFor(chat.draft.get(), message)) {
    chat.tell({ type: 'pendingDropped', clientMsgId });
    chat.draft.set((draft) => withTakenBack(draft, message));
    // Remembered so that `queue` can give it the same id if it is sent again unchanged.
    chat.refused = message;
  } else markFailed(chat, clientMsgId);
  // With no screen open, `markFailed` has already shown its toast, and a second one would repeat
  // it.
  if (!chat.screens || isHandled(error)) return;
  const hasReason = error.message && error.message !== 'Ошибка сервера';
  showToast({
    text: hasReason ? error.message : 'Сообщение не отправлено. Попробуйте позже.',
    tone: 'danger',
  });
}

async function deliver(chat: Chat, message: PendingMessage): Promise<void> {
  const { clientMsgId, text, replyTo, linkPreview } = message;
  // Files and earlier messages may take so long that somebody else has signed in when its turn comes.
  const signedIn = await getToken();
  let assets: ChatAttachmentDraft[];
  try {
    // Runs outside `chat.posting`, so a text written later need not wait for a slow file.
    assets = await uploadAssets(chat, message, signedIn);
  } catch (error) {
    markFailed(chat, clientMsgId);
    const reason = (error as Error | null)?.message;
    if (chat.screens && reason && !QUIET_FAILURE.test(reason)) showToast({ text: reason, tone: 'danger' });
    return;
  }
  const media = assets.length ? assets.map(({ token }) => token) : undefined;
  const post = async () => {
    // Read when the message's turn comes, not when it was queued, so that `stored` can tell from
    // which state of the thread the request was made.
    const { since, generation } = chat.thread.get();
    const body = { text, media, replyToId: replyTo?.id, clientMsgId, linkPreview };
    const path = apiPath`/chats/${chat.id}/messages`;
    const reply = await api.handOver<MessageReply>(path, body, ownerOf(signedIn));
    chat.tell({ type: 'stored', asked: { since, generation }, clientMsgId, reply: reply ?? {} });
  };
  try {
    await chat.posting(post);
  } catch (error) {
    // A status means that the server has answered and refused. Without one the message may have
    // arrived or not, so it stays in the list and keeps its id for the retry.
    if ((error as ApiError).status) takeBack(chat, clientMsgId, error as ApiError);
    else markFailed(chat, clientMsgId);
  }
}

function queue(chat: Chat, content: Pick<PendingMessage, 'text' | 'replyTo' | 'assets' | 'linkPreview'>) {
  const { refused } = chat;
  // Attachments and reply are compared by identity, so replacing either makes it a new message,
  // even with equal content.
  const isSame =
    refused?.text === content.text &&
    refused.assets === content.assets &&
    refused.replyTo === content.replyTo;
  const clientMsgId = isSame ? refused.clientMsgId : newId();
  // Cleared whatever the result, so a refused id can be picked up by the very next message only.
  chat.refused = null;
  const message = { ...content, clientMsgId, createdAt: new Date().toISOString(), failed: false };
  chat.tell({ type: 'queued', message });
  return deliver(chat, message);
}

/** Sends what the composer holds. */
export async function send(chat: Chat): Promise<void> {
  const draft = chat.draft.get();
  if (isBlank(draft)) return;
  sent();
  const text = draft.text.trim();
  // Returns before the draft is cleared, so the long text stays in the composer to be shortened.
  if (text.length > TEXT_MAX) {
    const tooLong = `Сообщение длиннее ${TEXT_MAX} знаков — сократите или разбейте на два.`;
    return showToast({ text: tooLong, tone: 'danger' });
  }
  const { replyTo, assets, declinedLink } = draft;
  // Declining a preview counts only for the link that is still the first in the text; after it has
  // been replaced, `linkPreview` is left out.
  const isDeclined = declinedLink !== null && declinedLink === firstUrl(text);
  // Emptied before the waiting starts, so that the next message can be typed while this one is
  // under way.
  chat.draft.set(EMPTY_DRAFT);
  await queue(chat, { text, replyTo, assets, ...(isDeclined && { linkPreview: false }) });
}

/** A voice or round video message goes by itself: what is typed and attached stays in the composer. */
export function sendRecording(chat: Chat, mode: RecordingMode, recorded: Recorded): Promise<void> {
  // The reply has to be read before the next line clears it; it goes with the recording and must
  // not also stick to the typed text.
  const { replyTo } = chat.draft.get();
  chat.draft.set((draft) => ({ ...draft, replyTo: null }));
  return queue(chat, { text: '', replyTo, assets: [recordedDraft(mode, recorded)] });
}

export async function retry(chat: Chat, clientMsgId: string): Promise<void> {
  const message = pendingOf(chat, clientMsgId);
  // Also stops a double press: the next line clears `failed` synchronously, so a second call ends
  // here and the message is not delivered twice.
  if (!message?.failed) return;
  chat.tell({ type: 'pendingChanged', clientMsgId, fields: { failed: false } });
  // `message` was read before the flag was cleared, but it already holds the tokens noted by
  // `uploadAssets`, so finished files are skipped.
  await deliver(chat, message);
}

export function pendingMenu(chat: Chat, { clientMsgId, text }: PendingMessage): void {
  openActions({
    title: 'Не отправлено',
    items: [
      { label: 'Повторить', icon: 'refresh', onPress: () => void retry(chat, clientMsgId) },
      { label: 'Копировать', icon: 'copy-outline', onPress: () => copyToClipboard(text) },
      {
        label: 'Убрать',
        icon: 'trash-outline',
        tone: 'danger',
        // Only the local list changes; no request is made to the server.
        onPress: () => chat.tell({ type: 'pendingDropped', clientMsgId }),
      },
    ],
  });
}
