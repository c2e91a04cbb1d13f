/*
 * Shows the bar with the pinned message and jumps to that message on a press. Everything comes
 * from the chat's thread through `usePiece`, so the bar is drawn again only when the pin, the
 * right to unpin or the service card changes. A card that is still valid turns the bar into a
 * short status of the request; otherwise the pinned text is shown.
 */
import { StyleSheet } from 'react-native';

import { dotted } from '@/core/text/names';
import { executorStatus, ownerStatus, toneColor } from '@/garage/requestTexts';
import { Pressable } from '@/platform/screen/Pressable';
import { IconButton } from '@/ui/controls/IconButton';
import { Icon } from '@/ui/Icon';
import { Column, Row } from '@/ui/layout';
import { C, readable } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { pin } from '../actions/messageActions';
import { type ChatServiceCard } from '../cardRecords';
import { type Chat, usePiece } from './chat';
import { jumpTo } from './sync';
import { findMessage } from './thread';

/**
 * The same card reads differently on each side: its owner gets the words of `ownerStatus`, anybody
 * else those of `executorStatus`. With number 12 the line starts with «Заказ-наряд № 12»; without
 * a number it starts with «Заявка на обслуживание».
 */
const requestOf = (card: ChatServiceCard) => ({
  line: dotted(card.number ? `Заказ-наряд № ${card.number}` : 'Заявка на обслуживание', card.moto),
  status: (card.owner ? ownerStatus : executorStatus)(card),
});

/** The pinned message. A pinned service request shows how it stands. */
export function PinnedBar({ chat }: { chat: Chat }) {
  // A thread marked `gone` counts as having no pin, even if its `meta` still holds one.
  const pinned = usePiece(chat.thread, ({ meta, gone }) => (gone ? null : meta?.pinned));
  const canPin = usePiece(chat.thread, ({ meta }) => meta?.canPin);
  // Depends on the `pinned` read above. If the message is not found in the thread, or carries no
  // card, the result is empty and the bar falls back to the pinned text.
  const card = usePiece(chat.thread, (thread) => pinned && findMessage(thread, pinned.id)?.service);
  // Has to stay below the hooks: React needs them called in the same order on each render.
  if (!pinned) return null;

  // A card that is `gone` has no status to tell, so its message is shown like an ordinary pinned
  // one.
  const request = card && !card.gone ? requestOf(card) : null;
  const line = request?.line ?? pinned.text ?? '';
  const color = readable(toneColor(request?.status.tone));
  return (
    <Row gap={0} style={styles.bar}>
      <Pressable
        role="button"
        aria-label={`Закреплённое сообщение: ${line}${request ? `. ${request.status.text}` : ''}. Перейти к нему`}
        onPress={() => void jumpTo(chat, pinned.id)}
        style={({ pressed }) => [styles.message, pressed && styles.pressed]}
      >
        <Icon name={request ? 'document-text-outline' : 'pin'} size={18} color={C.accTxt} />
        <Column grow gap={1}>
          {request ? null : (
            <Txt kind="caption" color={C.accTxt} weight="700" lines={1}>
              Закреплённое сообщение
            </Txt>
          )}
          <Txt kind="bodySm" weight={request ? '700' : undefined} lines={1}>
            {line}
          </Txt>
          {request ? (
            <Row gap={4}>
              <Icon name={request.status.icon} size={13} color={color} />
              <Txt kind="caption" color={color} lines={1}>
                {request.status.text}
              </Txt>
            </Row>
          ) : null}
        </Column>
        {canPin ? null : <Icon name="chevron-forward" size={16} color={C.mu2} style={styles.chevron} />}
      </Pressable>
      {canPin ? (
        <IconButton bare icon="close" label="Открепить" color={C.mu} onPress={() => void pin(chat, null)} />
      ) : null}
    </Row>
  );
}

const styles = StyleSheet.create({
  bar: {
    paddingRight: 8,
    borderBottomWidth: 1,
    borderColor: C.brd,
    backgroundColor: C.bg2,
  },
  message: { flex: 1, minHeight: 50, flexDirection: 'row', alignItems: 'center', gap: 12, paddingLeft: 18 },
  chevron: { marginRight: 10 },
  pressed: { opacity: 0.7 },
});
