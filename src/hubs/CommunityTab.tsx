/*
 * Builds the community tab from three segments: chats, clubs and friends. Unread and waiting
 * counts are read on each render and become the badges in the title, while useSegment remembers
 * the choice and supplies the pane to draw. A press in the title goes to choose, and the next
 * render shows that segment's pane through faded.
 */
import { ChatsHub } from '@/chat/list/ChatsHub';
import { refreshAttention, refreshChatUnread, useAttention, useChatBadge } from '@/core/dock/counters';
import { useFocusReading } from '@/core/load/screenFocus';
import { TeamsHubScreen } from '@/social/hub/TeamsHubScreen';
import { TitleSegs } from '@/ui/controls/TitleSegs';
import { Screen } from '@/ui/screen';

import { useSegment } from './segments';

/**
 * Declared outside the component so that useFocusReading gets the same function on each render.
 */
const refreshCounts = () => Promise.all([refreshChatUnread(), refreshAttention()]);

export function CommunityTab() {
  const { enabled, unread } = useChatBadge();
  const waiting = useAttention();
  const segments = [
    {
      key: 'chats',
      label: 'Чаты',
      badge: enabled ? unread : 0,
      counted: 'непрочитанных',
      pane: <ChatsHub embedded />,
    },
    {
      key: 'clubs',
      label: 'Клубы',
      badge: waiting.teams,
      pane: <TeamsHubScreen key="clubs" embedded segment="clubs" />,
    },
    {
      key: 'friends',
      label: 'Друзья',
      badge: waiting.friends,
      pane: <TeamsHubScreen key="friends" embedded segment="friends" />,
    },
  ] as const;
  const { segment, choose, faded } = useSegment('community_segment', segments, 'chats');
  useFocusReading(refreshCounts);
  return (
    <Screen tab="community" title={<TitleSegs items={segments} value={segment.key} onChange={choose} />}>
      {faded(segment.pane)}
    </Screen>
  );
}
