import { Icon } from '@/ui/Icon';
import { Row } from '@/ui/layout';
import { IconTile, ListRow } from '@/ui/ListRow';
import { LuxCard, ShimmerList } from '@/ui/lux';
import { CountBadge } from '@/ui/Pill';
import { Spinner } from '@/ui/Spinner';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { useClubChat } from '../clubChat';
import { type ClubChatPreview } from './records';
import { chatLine } from './texts';

export function ClubChatCard({ id, preview }: { id: string; preview: ClubChatPreview | null }) {
  const [opening, openChat] = useClubChat(id, preview?.chatId);
  if (!preview) return <ShimmerList count={1} height={56} />;
  if (preview.disabled) return null;
  const { icon, by, text } = chatLine(preview);
  const { unread } = preview;
  return (
    <LuxCard>
      <ListRow
        left={opening ? <Spinner style={{ width: 36 }} /> : <IconTile icon="chatbubbles" color={C.acc} />}
        title="Чат клуба"
        spoken={`Чат клуба${unread ? `, непрочитанных: ${unread}` : ''}`}
        right={unread ? <CountBadge count={unread} /> : undefined}
        onPress={openChat}
      >
        <Row gap={4}>
          {icon ? <Icon name={icon} size={12} color={C.acc} /> : null}
          <Txt kind="note" lines={1}>
            <Txt kind="caption" weight="800" color={C.mu}>
              {by}
            </Txt>
            {text}
          </Txt>
        </Row>
      </ListRow>
    </LuxCard>
  );
}
