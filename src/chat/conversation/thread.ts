import { type Id, sameId } from '@/core/api/record';
import { keepingSame } from '@/core/state/same';

import {
  type ChatAttachmentDraft,
  type ChatMessage,
  type ChatMeta,
  type ChatUsers,
  type MessageReply,
  type MessagesReply,
  type Quote,
} from '../records';
import { applyMeta } from './meta';

// The first page, the ticks, the history, a jump and the answers to the rider's own messages all write to one list,
// in whatever order the network lets them. They meet here and nowhere else.

/** The rider's message until the server has confirmed it. */
export type PendingMessage = {
  /** A retry sends the same one, by which the server knows a message that it has already. */
  clientMsgId: string;
  text: string;
  replyTo: Quote | null;
  assets: ChatAttachmentDraft[];
  createdAt: string;
  failed: boolean;
  /** The rider has closed the preview of the text's link. */
  linkPreview?: false;
};

/** A message that the rider has changed and the server has not confirmed. */
type Unconfirmed = {
  requests: number;
  /** What the server is known to have. It shows again when no request is left. */
  stored: ChatMessage;
  /** As it was when the first request left. */
  since: string | null;
};

export type Thread = {
  /** Ordered by `seq`. Up to `lastSeq` none is missing between them. */
  messages: ChatMessage[];
  pending: PendingMessage[];
  /** Shown as deleted while the server is being asked. Kept apart, so that a refusal has nothing to revive. */
  deleting: Id[];
  /** By the message's id. */
  changing: Record<string, Unconfirmed>;
  meta: ChatMeta | null;
  users: ChatUsers;
  loading: boolean;
  loadFailed: boolean;
  gone: boolean;
  hasMore: boolean;
  /** The next tick asks for what has come after `lastSeq`, and for what has changed `since`. */
  lastSeq: number;
  since: string | null;
  /** How many first pages have replaced the list. */
  generation: number;
};

/** Where the list stood when a request left. */
export type Asked = Pick<Thread, 'generation' | 'since'>;

export type ThreadEvent =
  | { type: 'loading' }
  | { type: 'closed' }
  | { type: 'redrawn' }
  | { type: 'restored'; pending: PendingMessage[] }
  | { type: 'firstPage'; reply: MessagesReply }
  | { type: 'loadFailed' }
  | { type: 'gone' }
  | { type: 'tick'; asked: Asked; reply: MessagesReply }
  | {
      type: 'history';
      asked: Asked;
      before: number;
      messages: ChatMessage[];
      users: ChatUsers;
      full: boolean;
    }
  | { type: 'queued'; message: PendingMessage }
  | { type: 'pendingChanged'; clientMsgId: string; fields: Partial<PendingMessage> }
  | { type: 'pendingDropped'; clientMsgId: string }
  | { type: 'stored'; asked: Asked; clientMsgId: string; reply: MessageReply }
  | { type: 'changing'; id: Id; fields: Partial<ChatMessage> }
  | { type: 'changeEnded'; id: Id; fields?: Partial<ChatMessage> | null }
  | { type: 'deleting'; id: Id }
  | { type: 'deletionEnded'; id: Id; done: boolean }
  | { type: 'meta'; change: (meta: ChatMeta) => Partial<ChatMeta> };

export const NEW_THREAD: Thread = {
  messages: [],
  pending: [],
  deleting: [],
  changing: {},
  meta: null,
  users: {},
  loading: true,
  loadFailed: false,
  gone: false,
  hasMore: false,
  lastSeq: 0,
  since: null,
  generation: 0,
};

export const findMessage = ({ messages }: Thread, id: Id | null | undefined) =>
  messages.find((message) => sameId(message.id, id));

export const asDeleted = (message: ChatMessage): ChatMessage =>
  message.deleted ? message : { ...message, deleted: true, text: null, media: null };

const byId = (messages: ChatMessage[]) => new Map(messages.map((message) => [String(message.id), message]));

/** Deleted is final: no late copy and no roll-back changes that. */
function rewritten(list: ChatMessage[], change: (message: ChatMessage) => ChatMessage): ChatMessage[] {
  const next = list.map((message) => (message.deleted ? message : change(message)));
  return next.some((message, i) => message !== list[i]) ? next : list;
}

function withUnlisted(list: ChatMessage[], arrived: ChatMessage[]): ChatMessage[] {
  if (!arrived.length) return list;
  const unlisted = byId(arrived);
  for (const { id } of list) unlisted.delete(String(id));
  return unlisted.size ? [...list, ...unlisted.values()].sort((a, b) => a.seq - b.seq) : list;
}

/** A message whose answer was lost has arrived all the same. */
function unconfirmed(pending: PendingMessage[], page: ChatMessage[]): PendingMessage[] {
  const stored = new Set(page.filter(({ mine }) => mine).map(({ clientMsgId }) => clientMsgId));
  const left = pending.filter(({ clientMsgId }) => !stored.has(clientMsgId));
  return left.length < pending.length ? left : pending;
}

/**
 * While an answer was under way, ticks may have passed over changes of its messages, which were not listed yet. The
 * next tick asks for those once more.
 */
const rewound = ({ since }: Pick<Thread, 'since'>, asked: Pick<Thread, 'since'>) =>
  since && asked.since && asked.since < since ? asked.since : since;

const heardOf = (thread: Thread, reply: MessagesReply) => ({
  meta: keepingSame(thread.meta, applyMeta(thread.meta, reply)),
  users: keepingSame(thread.users, { ...thread.users, ...reply.users }),
  pending: unconfirmed(thread.pending, reply.messages ?? []),
  loadFailed: false,
});

function firstPage(thread: Thread, reply: MessagesReply): Thread {
  const known = byId(thread.messages);
  const page = (reply.messages ?? []).map((message) =>
    newest(thread, known.get(String(message.id)), message),
  );
  const lastSeq = page.at(-1)?.seq ?? 0;
  // What was sent while a slow page was under way would vanish until the next tick.
  const younger = thread.messages.filter(
    ({ seq, createdAt }) => seq > lastSeq && Date.parse(createdAt) >= Date.parse(reply.now ?? ''),
  );
  // Whoever comes back from another screen finds the history that they were reading, when the page continues it.
  const begin = page[0]?.seq ?? 0;
  const isContinued = Boolean(reply.hasMore) && begin <= thread.lastSeq;
  const older = isContinued ? thread.messages.filter(({ seq }) => seq < begin) : [];
  const since = reply.now ?? null;
  return {
    ...thread,
    ...heardOf(thread, reply),
    messages: withUnlisted([...older, ...page], younger),
    hasMore: older.length ? thread.hasMore : Boolean(reply.hasMore),
    loading: false,
    lastSeq,
    since: older.length ? rewound({ since }, thread) : since,
    generation: thread.generation + 1,
  };
}

function tick(thread: Thread, asked: Asked, reply: MessagesReply): Thread {
  // It continues a list that a first page has replaced meanwhile.
  if (asked.generation !== thread.generation) return thread;
  const fresh = reply.messages ?? [];
  const deleted = new Set(reply.deleted?.map(String));
  const copies = byId([...fresh, ...(reply.changed ?? [])]);
  let messages = withUnlisted(thread.messages, fresh);
  if (deleted.size || copies.size) {
    messages = rewritten(messages, (message) => {
      if (deleted.has(String(message.id))) return asDeleted(message);
      const copy = copies.get(String(message.id));
      return copy ? newest(thread, message, copy) : message;
    });
  }
  return {
    ...thread,
    ...heardOf(thread, reply),
    messages,
    lastSeq: Math.max(thread.lastSeq, fresh.at(-1)?.seq ?? 0),
    since: asked.since === thread.since ? (reply.now ?? null) : thread.since,
  };
}

/** What the rider has changed stays as it is shown: the end of the last request has the next tick bring the rest. */
const newest = ({ changing }: Thread, shown: ChatMessage | undefined, copy: ChatMessage): ChatMessage =>
  shown && !copy.deleted && changing[String(copy.id)] ? shown : keepingSame(shown, copy);

function stored(thread: Thread, asked: Asked, { message, accepted }: MessageReply): Thread {
  if (!thread.meta) return thread; // the chat was opened anew: alone, the message would look like all of its history
  const meta = accepted ? { ...thread.meta, request: null } : thread.meta;
  // So late that the list begins after it: the history will bring it, together with its neighbours.
  const isHistory = message && thread.hasMore && message.seq < (thread.messages[0]?.seq ?? 0);
  if (!message || isHistory || findMessage(thread, message.id)) return { ...thread, meta };
  return {
    ...thread,
    meta,
    messages: withUnlisted(thread.messages, [message]),
    // Beyond a gap lies somebody else's message, which the next tick has to bring.
    lastSeq: message.seq === thread.lastSeq + 1 ? message.seq : thread.lastSeq,
    since: rewound(thread, asked),
  };
}

const without = (thread: Thread, clientMsgId: string): Thread => ({
  ...thread,
  pending: thread.pending.filter((one) => one.clientMsgId !== clientMsgId),
});

const replaced = (thread: Thread, id: Id, change: (message: ChatMessage) => ChatMessage): Thread => ({
  ...thread,
  messages: rewritten(thread.messages, (message) => (sameId(message.id, id) ? change(message) : message)),
});

function changing(thread: Thread, id: Id, fields: Partial<ChatMessage>): Thread {
  const stored = findMessage(thread, id);
  if (!stored) return thread;
  const before = thread.changing[String(id)] ?? { requests: 0, stored, since: thread.since };
  return {
    ...replaced(thread, id, (message) => ({ ...message, ...fields })),
    changing: { ...thread.changing, [String(id)]: { ...before, requests: before.requests + 1 } },
  };
}

function changeEnded(thread: Thread, id: Id, fields: Partial<ChatMessage> | null | undefined): Thread {
  const { [String(id)]: before, ...others } = thread.changing;
  if (!before) return thread;
  const requests = before.requests - 1;
  const stored = { ...before.stored, ...fields };
  if (requests) return { ...thread, changing: { ...others, [String(id)]: { ...before, requests, stored } } };
  return { ...replaced(thread, id, () => stored), changing: others, since: rewound(thread, before) };
}

export function nextThread(thread: Thread, event: ThreadEvent): Thread {
  switch (event.type) {
    case 'loading':
      return { ...thread, loading: true };
    case 'closed':
      // What has not gone yet waits for the rider's return. All else is loaded anew.
      return { ...NEW_THREAD, pending: thread.pending, generation: thread.generation + 1 };
    case 'redrawn':
      return { ...thread, messages: thread.messages.map((message) => ({ ...message })) };
    case 'restored':
      return {
        ...thread,
        pending: unconfirmed([...event.pending, ...thread.pending], thread.messages),
      };
    case 'firstPage':
      return firstPage(thread, event.reply);
    case 'loadFailed':
      return { ...thread, loading: false, loadFailed: true };
    case 'gone':
      return { ...thread, loading: false, gone: true };
    case 'tick':
      return tick(thread, event.asked, event.reply);
    case 'history':
      // Before a list that begins elsewhere by now, the page would leave a hole.
      if (thread.messages[0]?.seq !== event.before) return thread;
      return {
        ...thread,
        messages: withUnlisted(thread.messages, event.messages),
        pending: unconfirmed(thread.pending, event.messages),
        users: keepingSame(thread.users, { ...thread.users, ...event.users }),
        hasMore: event.full,
        since: rewound(thread, event.asked),
      };
    case 'queued':
      return { ...thread, pending: [...thread.pending, event.message] };
    case 'pendingChanged':
      return {
        ...thread,
        pending: thread.pending.map((one) =>
          one.clientMsgId === event.clientMsgId ? { ...one, ...event.fields } : one,
        ),
      };
    case 'pendingDropped':
      return without(thread, event.clientMsgId);
    case 'stored':
      return stored(without(thread, event.clientMsgId), event.asked, event.reply);
    case 'changing':
      return changing(thread, event.id, event.fields);
    case 'changeEnded':
      return changeEnded(thread, event.id, event.fields);
    case 'deleting':
      return { ...thread, deleting: [...thread.deleting, event.id] };
    case 'deletionEnded':
      return {
        ...(event.done ? replaced(thread, event.id, asDeleted) : thread),
        deleting: thread.deleting.filter((id) => !sameId(id, event.id)),
      };
    case 'meta':
      return thread.meta ? { ...thread, meta: { ...thread.meta, ...event.change(thread.meta) } } : thread;
  }
}
