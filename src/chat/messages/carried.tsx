/*
 * Connects a row's attachments and cards with the stores and rights of its chat, and hands them to
 * the components that draw them.
 */
import { use } from 'react';

import { PollCard } from '../cards/PollCard';
import { RideCard } from '../cards/RideCard';
import { ServiceCard } from '../cards/ServiceCard';
import { type Chat, usePiece } from '../conversation/chat';
import { ChatMedia } from '../gallery/ChatMedia';
import { RowsInSight } from './inSight';
import { attachmentsOf, keyOf, type MessageRowData } from './rows';

// What a bubble carries besides its text, tied to the conversation that it stands in.

type CarriedProps = { chat: Chat; row: MessageRowData };

export function Attached({
  chat,
  row,
  filled,
  onLongPress,
}: CarriedProps & { filled: boolean; onLongPress?: () => void }) {
  // Rows already sent select null, so the progress of an upload does not redraw them.
  const progress = usePiece(chat.progress, (all) => (row.pending ? all : null));
  const media = attachmentsOf(row);
  const hasRound = media.some(({ round }) => round);
  // Only a row with a round video depends on the keys in sight; the others select a constant true
  // and stay still while the list scrolls.
  const isSeen = usePiece(use(RowsInSight), (keys) => !hasRound || !keys || keys.has(keyOf(row)));
  if (!media.length) return null;
  return (
    <ChatMedia
      media={media}
      mine={filled}
      isSeen={isSeen}
      progress={progress}
      onOpen={(index) => chat.overlay.set({ kind: 'viewer', media, index })}
      onLongPress={row.pending ? undefined : onLongPress}
    />
  );
}

/**
 * A service request comes first and needs no `card`. Of the rest, a poll has its own card and any
 * other kind gets the ride card. Closing a poll is for its author or whoever runs the chat.
 */
export function Card({ chat, row: { message, canWrite, runsChat } }: CarriedProps) {
  if (message.service) return <ServiceCard m={message} />;
  if (!message.card) return null;
  const card = { m: message, chat, canAct: canWrite };
  return message.kind === 'poll' ? (
    <PollCard {...card} canClose={Boolean(message.mine) || runsChat} />
  ) : (
    <RideCard {...card} />
  );
}
