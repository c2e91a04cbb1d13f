/*
 * Draws one chat message from its row data. Bubble first settles three traits, bare, card and
 * filled, which choose the frame and the colours, and then lays out the parts from the author's
 * name down to the MetaLine. The parts inside that take presses of their own get the same long
 * press, so the message answers to it wherever it is held.
 */
import { router } from 'expo-router';
import { type Ref } from 'react';
import { StyleSheet, Text, type View } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { Pressable } from '@/platform/screen/Pressable';
import { Icon } from '@/ui/Icon';
import { C, ink, tone } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { LONG_PRESS_MS, ON_OWN, ON_OWN_MUTED, OWN_BUBBLE } from '../bubbleLook';
import { type Chat } from '../conversation/chat';
import { jumpTo } from '../conversation/sync';
import { LinkCard } from '../links/LinkCard';
import { LinkedText } from '../links/LinkedText';
import { type ChatMessage } from '../records';
import { Attached, Card } from './carried';
import { MetaLine, MetaRoom } from './MetaLine';
import { colorIndex, isBare, isCard, type MessageRowData, spokenRow } from './rows';

/** On a white bubble the same hues are deeper, to be read in the sun. */
const AUTHOR_COLORS = tone(
  ['#ff8a4c', '#5ec2ff', '#7ddc8a', '#f2c14e', '#c79bff', '#ff7aa8', '#4fd1c5', C.acc],
  ['#b5500f', '#136fa8', '#1f7a33', '#8a6400', '#7442c2', '#bd2a64', '#0d7a70', C.accTxt],
);

/**
 * The presses are optional, so the same component can be drawn as a still copy.
 */
type BubbleProps = {
  chat: Chat;
  row: MessageRowData;
  onPress?: () => void;
  onLongPress?: () => void;
  ref?: Ref<View>;
};

/** One message with all that it carries. The menu shows a copy of it, without the presses. */
export function Bubble({ chat, row, onPress, onLongPress, ref }: BubbleProps) {
  const { message, pending } = row;
  const { text, deleted, fwd, linkPreview } = message;
  const bare = isBare(row);
  // Deletion wins over the card, so a deleted card turns into the plain line saying so.
  const card = !deleted && isCard(message);
  // Only the rider's own message with an ordinary bubble is filled. Their own card stays on the
  // common background and must therefore take the common text colours; that is why the colours
  // below follow `filled` and not `message.mine`.
  const filled = Boolean(message.mine) && !card && !bare;
  const muted = filled ? ON_OWN_MUTED : C.mu;
  const parts = { chat, row, filled, onLongPress };
  // Later styles override earlier ones, so a failed message stays at 0.6 even while pressed. A
  // deleted message keeps its name, forwarding line, quote and MetaLine, but loses the service
  // note, attachments, card, text and link card. A card shows no separate text, as Card draws the
  // message instead. MetaRoom goes at the end of the text only when no link preview stands between
  // the text and the MetaLine.
  return (
    <Pressable
      ref={ref}
      role="group"
      aria-label={spokenRow(row)}
      onPress={onPress}
      onLongPress={onLongPress}
      delayLongPress={LONG_PRESS_MS}
      style={({ pressed }) => [
        !bare && [styles.bubble, message.mine ? styles.atRight : styles.atLeft],
        filled && styles.filled,
        card && styles.card,
        pressed && !deleted && styles.pressed,
        pending?.failed && styles.failed,
      ]}
    >
      {row.showsName ? (
        <Txt
          kind="bodySm"
          weight="700"
          lines={1}
          color={AUTHOR_COLORS[colorIndex(message.userId, AUTHOR_COLORS.length)]}
        >
          {row.author}
        </Txt>
      ) : null}
      {fwd ? (
        <Txt kind="note" color={muted} lines={1} style={styles.italic}>
          {`Переслано от ${fwd.name ?? ''}`}
        </Txt>
      ) : null}
      {message.serviceNote && !deleted ? (
        <ServiceNote
          note={message.serviceNote}
          color={filled ? ON_OWN : C.accTxt}
          onLongPress={onLongPress}
        />
      ) : null}
      <QuotedReply {...parts} />
      {deleted ? null : <Attached {...parts} />}
      {card ? <Card chat={chat} row={row} /> : null}
      {deleted ? <Text style={[styles.text, styles.italic, { color: muted }]}>Сообщение удалено</Text> : null}
      {text && !deleted && !card ? (
        <Text style={[styles.text, { color: filled ? ON_OWN : C.text }]}>
          <LinkedText
            text={text}
            linkStyle={[styles.link, !filled && styles.accent]}
            onLongPress={onLongPress}
          />
          {linkPreview ? null : <MetaRoom message={message} />}
        </Text>
      ) : null}
      {linkPreview && !deleted ? <LinkCard lp={linkPreview} mine={filled} onLongPress={onLongPress} /> : null}
      <MetaLine row={row} filled={filled} />
    </Pressable>
  );
}

type ServiceNoteProps = {
  note: NonNullable<ChatMessage['serviceNote']>;
  color: string;
  onLongPress?: () => void;
};

/**
 * This inner Pressable takes the touch from the bubble around it, so the long press has to be
 * handed on with the same delay. The number is optional and is left out of both the label and the
 * text; without a requestId a press leads nowhere.
 */
const ServiceNote = ({ note: { number, requestId }, color, onLongPress }: ServiceNoteProps) => (
  <Pressable
    role="button"
    aria-label={`Служебное сообщение${number ? `, заказ-наряд № ${number}` : ''}. Открыть заказ-наряд`}
    hitSlop={{ top: 8, bottom: 8 }}
    onPress={() => requestId && router.navigate(apiPath`/service/requests/${requestId}`)}
    onLongPress={onLongPress}
    delayLongPress={LONG_PRESS_MS}
    style={styles.note}
  >
    <Icon name="information-circle" size={14} color={color} />
    <Txt kind="caption" color={color}>
      {`Служебное сообщение${number ? ` · Заказ-наряд №\u00a0${number}` : ''}`}
    </Txt>
  </Pressable>
);

/**
 * `filled` is passed down rather than worked out again, so the parts can't disagree with the
 * bubble about its background.
 */
type PartProps = Pick<BubbleProps, 'chat' | 'row' | 'onLongPress'> & { filled: boolean };

/**
 * The quote above an answer; a press jumps to the original message. The author's name comes ready
 * in the row, while the text comes from `replyTo`. A null or absent text is shown as a deleted
 * message, but an empty string stays empty, because `??` lets it through.
 */
function QuotedReply({ chat, row, filled, onLongPress }: PartProps) {
  const { replyTo } = row.message;
  if (!replyTo) return null;
  return (
    <Pressable
      role="button"
      aria-label="Перейти к сообщению, на которое это ответ"
      onPress={() => void jumpTo(chat, replyTo.id)}
      onLongPress={onLongPress}
      delayLongPress={LONG_PRESS_MS}
      style={[styles.quote, filled && styles.filledQuote]}
    >
      <Txt kind="caption" weight="700" color={filled ? ON_OWN : C.accTxt} lines={1}>
        {row.quotedAuthor}
      </Txt>
      <Txt kind="bodySm" color={filled ? ON_OWN_MUTED : C.mu} lines={2}>
        {replyTo.text ?? 'Сообщение удалено'}
      </Txt>
    </Pressable>
  );
}

/**
 * The corner made smaller is at the bottom on the sender's side, right for own messages and left
 * for the others. `filled` and `card` replace only colours of `bubble`, so its sizes hold for them
 * all. In `card` the '77' is an opacity of 119 out of 255, about 47%, which again needs `C.acc` to
 * be a six-digit hex colour.
 */
const styles = StyleSheet.create({
  bubble: {
    gap: 2,
    paddingHorizontal: 11,
    paddingVertical: 7,
    borderRadius: 17,
    borderWidth: 1,
    borderColor: C.brd,
    backgroundColor: C.bg2,
  },
  atLeft: { borderBottomLeftRadius: 5 },
  atRight: { borderBottomRightRadius: 5 },
  filled: { borderColor: OWN_BUBBLE, backgroundColor: OWN_BUBBLE },
  card: { borderColor: C.acc + '77' },
  pressed: { opacity: 0.78 },
  failed: { opacity: 0.6 },
  text: { fontSize: 15, lineHeight: 21 },
  italic: { fontStyle: 'italic' },
  link: { textDecorationLine: 'underline' },
  accent: { color: C.accTxt },
  note: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  quote: {
    marginVertical: 3,
    paddingHorizontal: 8,
    paddingVertical: 4,
    borderRadius: 6,
    borderLeftWidth: 3,
    borderLeftColor: C.acc,
    backgroundColor: ink(0.06),
  },
  filledQuote: { borderLeftColor: ON_OWN_MUTED, backgroundColor: 'rgba(0,0,0,0.16)' },
});
