import { api } from '@/core/api/client';
import { type Sent } from '@/core/api/record';
import { write } from '@/core/api/write';

const POLL_MS = 4000;
const MOST_POLLS = 30;

const isRunning = () =>
  api.get<Sent<{ running: boolean }> | null>('/admin/news/status').then(
    (status) => Boolean(status?.running),
    () => false, // whatever is ready shows with the next load
  );

/** Has the server look for news, and waits for it for two minutes at most. "busy": another run is under way. */
export async function collectNews(): Promise<'busy' | 'done'> {
  const started = await write.post<Sent<{ busy: boolean }> | null>('/admin/news/fetch', { limit: 8 });
  if (started?.busy) return 'busy';
  for (let polls = 0; polls < MOST_POLLS; polls++) {
    await new Promise((resolve) => setTimeout(resolve, POLL_MS));
    if (!(await isRunning())) break;
  }
  return 'done';
}
