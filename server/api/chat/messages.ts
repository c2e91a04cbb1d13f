/*
 * Handles the messages of a chat: paging and polling, sending, editing, deleting, reacting,
 * pinning, forwarding and searching. A handler first resolves the chat, then checks what the rider
 * may do, changes rows through addMessage or changeMessage, and answers with records made for that
 * rider. Polling rests on two marks: seq finds new rows and changedAt finds rows altered since the
 * last call. Changes to a message therefore go through changeMessage, not by plain assignment.
 */
import { firstUrl } from '@/chat/links/links';
import { type ForwardReply, type MessageReply, type MessagesReply, type SearchReply } from '@/chat/records';
import { matches } from '@/core/text/names';
import { personOf } from '@server/world/accounts';
import { previewOf } from '@server/world/chats/files';
import { addMessage, changeMessage, type ChatRow, type MessageRow, seatOf } from '@server/world/chats/rows';
import { minutesAgo, now } from '@server/world/time';

import { type Ask, type Family, Refusal } from '../ask';
import { chatOf, messageOf, runsChat, visibleMessages, whyNotWrite, writableChat } from './access';
import { messageRecord, reactionsOf } from './messageRecord';
import { canPin, EDIT_HOURS, metaOf, REACTIONS, usersOf } from './records';

const PAGE = 50;
const TEXT_MAX = 2000;

/**
 * Adds the names needed to draw the rows: their authors, the authors of quoted messages and any
 * others passed in, such as those typing. Missing ids and repeats may be passed; usersOf sorts
 * them out.
 */
function withAuthors(ask: Ask, chat: ChatRow, rows: MessageRow[], others: (number | string)[] = []) {
  const messages = rows.map((row) => messageRecord(ask, chat, row));
  const authors = messages.flatMap(({ userId, replyTo }) => [userId, replyTo?.userId]);
  return { messages, users: usersOf(ask.world, [...authors, ...others]) };
}

function textOf({ body }: Ask): string {
  // Trimming comes before the length check, so outer spaces do not count and exactly 2000
  // characters pass. A missing text becomes an empty string, which contentOf refuses unless there
  // is an attachment.
  const text = String(body.text ?? '').trim();
  if (text.length > TEXT_MAX) throw new Refusal(400, 'Сообщение слишком длинное');
  return text;
}

function contentOf(ask: Ask): Partial<MessageRow> {
  const { body, world } = ask;
  // The empty votes come after the spread, so a new poll starts without votes whatever the body
  // holds; a ride does the same with answers. Both return before the check for empty text.
  if (body.kind === 'poll') return { poll: { ...body.poll, votes: {} } };
  if (body.kind === 'ride') return { ride: { ...body.ride, answers: {} } };
  const text = textOf(ask);
  const media = ((body.media ?? []) as string[]).map((token) => {
    // Attachments arrive as tokens of files already stored. One unknown token refuses the whole
    // message, before anything is added to the chat.
    const file = world.chats.media.find((one) => one.token === token);
    if (!file) throw new Refusal(400, 'Вложение не найдено');
    return file;
  });
  if (!text && !media.length) throw new Refusal(400, 'Пустое сообщение');
  // Just an explicit false turns the link preview off; leaving the field out asks for one.
  const linkPreview = body.linkPreview === false ? undefined : previewOf(firstUrl(text));
  return { text, media, linkPreview, replyToId: body.replyToId };
}

/** A quote shows the quoted text as it is now: the answers change with it. */
function rewrite(chat: ChatRow, message: MessageRow, fields: Partial<MessageRow>) {
  // The answers are touched without new fields, so that a poll by changedAt sends them again with
  // the fresh quote.
  for (const answer of chat.messages) if (answer.replyToId === message.id) changeMessage(answer);
  return changeMessage(message, fields);
}

export const messages: Family = {
  'GET /chats/:id/messages'(ask): MessagesReply {
    const { world, me, query } = ask;
    const chat = chatOf(ask);
    seatOf(chat, me.id);
    // Loading or polling messages counts as being seen; presenceOf reads this time to tell whether
    // a rider is online.
    world.chats.seenAt[me.id] = now();
    const all = visibleMessages(chat, me.id);
    const meta = { ...metaOf(ask, chat), now: now() };
    if (!query.has('after')) {
      // Without before the bound is Infinity, which gives the newest page. With seq 1 to 120, the
      // first call returns 71 to 120 and hasMore true, before=71 returns 21 to 70, and before=21
      // returns 1 to 20 with hasMore false.
      const older = all.filter(({ seq }) => seq < Number(query.get('before') ?? Infinity));
      return {
        ...meta,
        ...withAuthors(ask, chat, older.slice(-PAGE), meta.typing),
        hasMore: older.length > PAGE,
      };
    }
    // New rows are cut from the oldest end, so a client far behind catches up 50 at a time without
    // skipping any.
    const fresh = all.filter(({ seq }) => seq > Number(query.get('after'))).slice(0, PAGE);
    const since = query.get('since');
    // The comparison includes the instant of since itself: a change at that moment may be sent
    // twice, but is not lost. Without since nothing counts as touched.
    const touched = all.filter(({ changedAt }) => since && changedAt && changedAt >= since);
    return {
      ...meta,
      ...withAuthors(ask, chat, fresh, meta.typing),
      deleted: touched.filter(({ deleted }) => deleted).map(({ id }) => id),
      changed: touched.filter(({ deleted }) => !deleted).map((row) => messageRecord(ask, chat, row)),
    };
  },

  'POST /chats/:id/messages'(ask): MessageReply {
    const { world, me, body } = ask;
    const chat = chatOf(ask);
    const { clientMsgId } = body;
    // A client may repeat a send with the same clientMsgId. The stored message is then returned
    // instead of a second copy, and this comes before the right to write is checked, so a repeat
    // succeeds even if writing has been closed meanwhile.
    const stored =
      clientMsgId && chat.messages.find((m) => m.userId === me.id && m.clientMsgId === clientMsgId);
    if (stored) return { message: messageRecord(ask, chat, stored) };
    const refused = whyNotWrite(world, chat, me.id);
    if (refused) throw new Refusal(403, refused);
    const message = addMessage(world.chats, chat, me.id, { ...contentOf(ask), clientMsgId });
    // Writing back to somebody's chat request accepts it. The flag must be worked out before
    // requestBy is deleted, while the requester's own further messages leave the request open.
    const accepted = Boolean(chat.requestBy) && chat.requestBy !== me.id;
    if (accepted) delete chat.requestBy;
    return { message: messageRecord(ask, chat, message), accepted };
  },

  'PATCH /chats/:id/messages/:mid'(ask): MessageReply {
    const chat = writableChat(ask);
    const message = messageOf(ask, chat);
    if (message.userId !== ask.me.id || message.createdAt < minutesAgo(EDIT_HOURS * 60)) {
      throw new Refusal(403, 'Это сообщение изменить нельзя');
    }
    const text = textOf(ask);
    // An edit refreshes a preview the message already has; one sent without a preview does not
    // gain it, even if the new text holds a link.
    const linkPreview = message.linkPreview && previewOf(firstUrl(text));
    return { message: messageRecord(ask, chat, rewrite(chat, message, { text, linkPreview, edited: true })) };
  },

  'DELETE /chats/:id/messages/:mid'(ask) {
    const chat = chatOf(ask);
    const message = messageOf(ask, chat);
    if (message.userId !== ask.me.id && !runsChat(ask.world, chat, ask.me.id)) {
      throw new Refusal(403, 'Удалить можно только своё сообщение');
    }
    // The row stays in the chat with its seq and a deleted mark, which lets pollers learn of the
    // removal and quotes of it lose their text.
    rewrite(chat, message, { deleted: true, text: '', media: [] });
    return { ok: true };
  },

  'POST /chats/:id/messages/:mid/reaction'(ask) {
    const { me, body } = ask;
    const message = messageOf(ask, chatOf(ask));
    if (!REACTIONS.includes(body.emoji)) throw new Refusal(400, 'Такой реакции нет');
    // Splitting off the rider's own entry leaves one reaction per person. If rider 7 had 👍,
    // sending 👍 again removes it, and sending 🔥 replaces it.
    const { [me.id]: had, ...others } = message.reactions ?? {};
    changeMessage(message, { reactions: had === body.emoji ? others : { ...others, [me.id]: body.emoji } });
    return { reactions: reactionsOf(message, me.id) };
  },

  'POST /chats/:id/pin'(ask) {
    const chat = chatOf(ask);
    if (!canPin(ask, chat)) throw new Refusal(403, 'Закреплять может только организатор');
    // A null or absent messageId unpins; otherwise the message is looked up in this chat first, so
    // an id from elsewhere is not stored blindly.
    chat.pinnedId = ask.body.messageId == null ? null : messageOf(ask, chat, ask.body.messageId).id;
    return { ok: true };
  },

  'POST /chats/:id/forward'(ask): ForwardReply {
    const { world, me, body } = ask;
    const { text, media, linkPreview, userId, ...source } = messageOf(ask, chatOf(ask), body.messageId ?? '');
    // A message forwarded again keeps the name it already carries, so the first author stays
    // credited along the chain.
    const forwardedFrom = source.forwardedFrom ?? personOf(world, userId).name;
    const reply = { sent: [] as string[], failed: [] as { error: string }[] };
    // All targets are resolved before the loop starts, so if chatOf throws for one of them nothing
    // has been sent yet. A target that merely may not be written to goes to failed, and the rest
    // still receive the message.
    for (const target of (body.to as string[]).map((id) => chatOf(ask, id))) {
      const isCard = source.poll || source.ride || source.cardOfRequest;
      const error = isCard ? 'Карточку переслать нельзя' : whyNotWrite(world, target, me.id);
      if (error) reply.failed.push({ error });
      else {
        addMessage(world.chats, target, me.id, { text, media, linkPreview, forwardedFrom });
        reply.sent.push(target.id);
      }
    }
    return reply;
  },

  'GET /chats/:id/search'(ask): SearchReply {
    const chat = chatOf(ask);
    const hits = visibleMessages(chat, ask.me.id).filter(({ text }) =>
      matches(ask.query.get('q') ?? '', text),
    );
    // Takes the last 50 hits and turns them round, newest first, unlike the message pages, which
    // run oldest first.
    return withAuthors(ask, chat, hits.slice(-PAGE).reverse());
  },

  'GET /chats/link-preview': ({ query }) => ({ preview: previewOf(query.get('url')) ?? null }),
};
