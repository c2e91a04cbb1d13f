import { router } from 'expo-router';

import { apiPath } from '@/core/api/apiPath';
import { api } from '@/core/api/client';
import { type Id, type Sent } from '@/core/api/record';
import { usePressLock } from '@/core/load/pressLock';
import { showError } from '@/ui/sheets';

import { teamPath } from './team';

/** Asks for the chat unless its id is known. Never rejects. */
export async function openClubChat(teamId: Id, knownId?: Id | null): Promise<void> {
  try {
    const chatId =
      knownId || (await api.get<Sent<{ chat: { id: Id } }> | null>(teamPath(teamId, '/chat')))?.chat?.id;
    if (chatId) router.navigate(apiPath`/chat/${chatId}`);
  } catch (error) {
    showError(error, 'открыть чат клуба');
  }
}

/** `const [opening, openChat] = useClubChat(id)`: one lookup at a time. */
export function useClubChat(teamId: Id, knownId?: Id | null) {
  const [opening, run] = usePressLock();
  return [opening, () => void run(() => openClubChat(teamId, knownId))] as const;
}
