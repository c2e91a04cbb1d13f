/*
 * Asks the server for an event's chat and moves to that chat's screen, with runAction wrapped
 * around both steps.
 */
import { router } from 'expo-router';

import { apiPath } from '@/core/api/apiPath';
import { api } from '@/core/api/client';
import { type Id, type Sent } from '@/core/api/record';
import { runAction } from '@/ui/sheets';

/** Opens the chat of any event. Never rejects. */
export const openTourChat = (eventId: Id): Promise<boolean> =>
  runAction(
    async () => {
      const reply = await api.get<Sent<{ chat: { id: Id } }> | null>(apiPath`/events/${eventId}/chat`);
      // A reply without a chat leaves the rider on the same page.
      if (reply?.chat) router.navigate(apiPath`/chat/${reply.chat.id}`);
    },
    { phrase: 'открыть чат' },
  );
