import { useLocalSearchParams } from 'expo-router';
import { useRef } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { api } from '@/core/api/client';
import { useGoBack } from '@/core/links/goBack';
import { useAction } from '@/ui/sheets';

import { type NewPoll, type NewRideProposal } from '../cardRecords';

/** Posts a form's card to the chat that the route names, and goes back to it: its next tick brings the message. */
export function useCardSending(kind: 'poll' | 'ride', phrase: string) {
  const { chatId = '' } = useLocalSearchParams<{ chatId?: string }>();
  const goBack = useGoBack(chatId ? apiPath`/chat/${chatId}` : '/chats');
  const [busy, run] = useAction();
  const tried = useRef({ content: '', clientMsgId: '' });

  async function send(card: NewPoll | NewRideProposal) {
    // The same card keeps its id: sent again after a lost answer, it does not stand in the chat twice.
    const content = JSON.stringify(card);
    if (tried.current.content !== content) {
      tried.current = { content, clientMsgId: `${kind}-${Date.now().toString(36)}` };
    }
    const body = { kind, clientMsgId: tried.current.clientMsgId, [kind]: card };
    if (await run(() => api.handOver(apiPath`/chats/${chatId}/messages`, body), { phrase })) goBack();
  }
  return { busy, send, goBack };
}
