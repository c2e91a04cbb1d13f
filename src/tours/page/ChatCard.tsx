import { type PageProps } from '@/events/context/context';
import { EventChatCard } from '@/events/page/EventChatCard';
import { openTourChat } from '@/events/page/openTourChat';
import { C } from '@/ui/theme';

export const ChatCard = ({ ctx, kind, accent }: PageProps & { kind: string; accent: string }) => (
  <EventChatCard
    chat={ctx.event.inAppChat}
    kind={kind}
    accent={accent}
    onAccent={C.bg}
    onPress={() => void openTourChat(ctx.id)}
  />
);
