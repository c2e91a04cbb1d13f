import { api } from '@/core/api/client';
import { type Sent } from '@/core/api/record';

type Likeable = Sent<{ liked: boolean; likes: number }>;

/** The row itself when it is so already. */
export const withLike = <Row extends Likeable>(row: Row, liked: boolean): Row =>
  Boolean(row.liked) === liked
    ? row
    : { ...row, liked, likes: Math.max(0, (row.likes ?? 0) + (liked ? 1 : -1)) };

export const sendLike = (path: string, liked: boolean): Promise<unknown> =>
  liked ? api.post(path) : api.delete(path);

/** By path: the taps without an answer yet, and what the server is known to hold. */
const underWay = new Map<string, { taps: number; confirmed: boolean }>();

/**
 * Turns the heart at once, and silently back when the server has not heard of it. Undone one by one, two failed taps
 * would leave a like that nobody gave: so the last answer puts right whatever is shown.
 */
export async function toggleLike<Row extends Likeable>(
  path: string,
  row: Row,
  update: (change: (now: Row) => Row) => void,
): Promise<void> {
  const liked = !row.liked;
  const like = underWay.get(path) ?? { taps: 0, confirmed: !liked };
  underWay.set(path, like);
  like.taps++;
  update((now) => withLike(now, liked));
  await sendLike(path, liked).then(
    () => (like.confirmed = liked),
    () => {},
  );
  if (--like.taps > 0) return;
  underWay.delete(path);
  update((now) => withLike(now, like.confirmed));
}
