import { type Sent } from '@/core/api/record';
import { onOwnerChange } from '@/core/api/token';
import { write } from '@/core/api/write';
import { newestWriter } from '@/core/state/serial';

type Likeable = Sent<{ liked: boolean; likes: number }>;

/** The row itself when it is so already. */
export const withLike = <Row extends Likeable>(row: Row, liked: boolean): Row =>
  Boolean(row.liked) === liked
    ? row
    : { ...row, liked, likes: Math.max(0, (row.likes ?? 0) + (liked ? 1 : -1)) };

type Heart = {
  taps: number;
  /** What the server has last said. */
  confirmed: boolean;
  /** False once an answer was lost: it may hold either. */
  isKnown: boolean;
  send(liked: boolean): Promise<void>;
};

function heartAt(path: string, confirmed: boolean): Heart {
  const heart: Heart = { taps: 0, confirmed, isKnown: true, send: async () => {} };
  heart.send = newestWriter(async (liked) => {
    if (underWay.get(path) !== heart) return; // it has waited until somebody else signed in
    if (heart.isKnown && liked === heart.confirmed) return;
    heart.isKnown = false;
    await (liked ? write.post(path) : write.delete(path));
    Object.assign(heart, { confirmed: liked, isKnown: true });
  });
  return heart;
}
/** By path, while taps are without an answer. */
const underWay = new Map<string, Heart>();
onOwnerChange(() => underWay.clear());

/**
 * One request is under way at a time, and the last tap decides what the server holds in the end. Resolves with what it
 * has confirmed, or with null while a later tap is without an answer. Tells no failure.
 */
export async function sendLike(path: string, liked: boolean): Promise<boolean | null> {
  const heart = underWay.get(path) ?? heartAt(path, !liked);
  underWay.set(path, heart);
  heart.taps++;
  await heart.send(liked).catch(() => {});
  if (--heart.taps > 0) return null;
  if (underWay.get(path) === heart) underWay.delete(path);
  return heart.confirmed;
}

/**
 * Turns the heart at once; the last answer puts right whatever is shown. `read` looks what the server holds when that
 * answer was lost, for a long list of which only the beginning is read again.
 */
export async function toggleLike<Row extends Likeable>(
  path: string,
  row: Row,
  update: (change: (now: Row) => Row) => void,
  read?: () => Promise<Row | null>,
): Promise<void> {
  const liked = !row.liked;
  update((now) => withLike(now, liked));
  const confirmed = await sendLike(path, liked);
  if (confirmed === null) return;
  update((now) => withLike(now, confirmed));
  const held = confirmed === liked ? null : await read?.();
  if (held && !underWay.has(path)) update((now) => withLike(now, Boolean(held.liked)));
}
