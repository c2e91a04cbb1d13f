import { type CommentPreview, type PostComment } from '../records';

export type CommentThreadEntry = { root: PostComment; replies: PostComment[] };

/** Those that a comment answers, the nearest first. None when they answer each other in a circle. */
function ancestorsOf(comment: PostComment, byId: Map<string, PostComment>): PostComment[] {
  const chain: PostComment[] = [];
  for (let above = byId.get(comment.parentId ?? ''); above; above = byId.get(above.parentId ?? '')) {
    if (chain.includes(above)) return [];
    chain.push(above);
  }
  return chain;
}

const indexOf = (comments: readonly PostComment[]) =>
  new Map(comments.map((comment) => [comment.id, comment]));

/** One level deep: an answer to an answer stands under the thread's root, and one whose parent is gone is a root. */
export function buildThreads(comments: readonly PostComment[]): CommentThreadEntry[] {
  const byId = indexOf(comments);
  const roots = comments.map((comment) => ancestorsOf(comment, byId).at(-1) ?? comment);
  const threads = new Map<PostComment, PostComment[]>();
  comments.forEach((comment, i) => roots[i] === comment && threads.set(comment, []));
  comments.forEach((comment, i) => roots[i] !== comment && threads.get(roots[i]!)!.push(comment));
  return [...threads].map(([root, replies]) => ({ root, replies }));
}

export const ALWAYS_SHOWN = 2;

/** A line of the list: a comment, or what folds and unfolds a long thread's answers. */
export type CommentLine =
  | { key: string; comment: PostComment; isReply: boolean }
  | { key: string; rootId: string; answers: number; isOpen: boolean };

export const linesOf = (
  threads: readonly CommentThreadEntry[],
  unfolded: ReadonlyMap<string, boolean>,
): CommentLine[] =>
  threads.flatMap(({ root, replies }): CommentLine[] => {
    const isOpen = Boolean(unfolded.get(root.id));
    const shown = [root, ...(isOpen ? replies : [])];
    const lines = shown.map((comment) => ({ key: comment.id, comment, isReply: comment !== root }));
    if (replies.length <= ALWAYS_SHOWN) return lines;
    return [...lines, { key: `answers to ${root.id}`, rootId: root.id, answers: replies.length, isOpen }];
  });

/** What goes with a comment when it is deleted. */
export function answersTo(commentId: string, comments: readonly PostComment[]): PostComment[] {
  const byId = indexOf(comments);
  return comments.filter((comment) => ancestorsOf(comment, byId).some(({ id }) => id === commentId));
}

/** What a card of the feed shows of them. */
export const previewOf = (comments: readonly PostComment[]): CommentPreview[] =>
  comments
    .filter(({ parentId }) => !parentId)
    .slice(-2)
    .map(({ id, userName, text }) => ({ id, userName, text }));

export const withoutMention = (text: string): string => text.replace(/^@\S*\s?/, '');

export const withMention = (text: string, name: string): string =>
  `@${name.split(' ')[0]} ${withoutMention(text)}`;

/** The "@name" that a text begins with, or nothing. */
export const mentionOf = (text: string): string => /^@\S+/.exec(text)?.[0] ?? '';
