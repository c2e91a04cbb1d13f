import { type Sent } from '@/core/api/record';
import { write } from '@/core/api/write';
import { newestWriter } from '@/core/state/serial';

type Likeable = Sent<{ liked: boolean; likes: number }>;

/** The row itself when it is so already. */
export const withLike = <Row extends Likeable>(row: Row, liked: boolean): Row =>
  Boolean(row.liked) === liked
    ? row
    : { ...row, liked, likes: Math.max(0, (row.likes ?? 0) + (liked ? 1 : -1)) };

export const sendLike = (path: string, liked: boolean): Promise<unknown> =>
  liked ? write.post(path) : write.delete(path);

function heartAt(path: string, confirmed: boolean) {
  const heart = { taps: 0, confirmed, send: async (_liked: boolean) => {} };
  heart.send = newestWriter(async (liked: boolean) => {
    if (liked === heart.confirmed) return;
    await sendLike(path, liked);
    heart.confirmed = liked;
  });
  return heart;
}
/** By path, while taps are without an answer. */
const underWay = new Map<string, ReturnType<typeof heartAt>>();

/**
 * Turns the heart at once. One request is under way at a time, and the last tap decides what is sent next; the last
 * answer puts right whatever is shown.
 */
export async function toggleLike<Row extends Likeable>(
  path: string,
  row: Row,
  update: (change: (now: Row) => Row) => void,
): Promise<void> {
  const liked = !row.liked;
  const heart = underWay.get(path) ?? heartAt(path, !liked);
  underWay.set(path, heart);
  heart.taps++;
  update((now) => withLike(now, liked));
  await heart.send(liked).catch(() => {});
  if (--heart.taps > 0) return;
  underWay.delete(path);
  update((now) => withLike(now, heart.confirmed));
}
