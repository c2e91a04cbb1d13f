import { router } from 'expo-router';

import { apiPath } from '@/core/api/apiPath';
import { type ApiError } from '@/core/api/client';
import { type Id, type Sent } from '@/core/api/record';
import { write } from '@/core/api/write';
import { isHandled } from '@/ui/sheets/errorText';
import { showToast } from '@/ui/sheets/toasts';

const opening = new Set<string>();

/** Opens the direct chat with a rider, which the server makes if there is none. Tells its own failure. */
export async function openDm(userId: Id): Promise<void> {
  if (opening.has(String(userId))) return; // a second tap would put the chat on the stack twice
  opening.add(String(userId));
  try {
    const reply = await write.post<Sent<{ chat: { id: Id } }> | null>('/chats/dm', { userId });
    if (reply?.chat) router.navigate(apiPath`/chat/${reply.chat.id}`);
  } catch (error) {
    if (isHandled(error)) return;
    const { status, message } = error as ApiError;
    const text = status ? message : 'Не получилось открыть чат. Проверьте связь и попробуйте ещё раз.';
    showToast({ text, tone: 'danger' });
  } finally {
    opening.delete(String(userId));
  }
}
