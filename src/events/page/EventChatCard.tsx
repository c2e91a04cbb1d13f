import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';

import { FaceStack } from '@/people/FaceStack';
import { Icon } from '@/ui/Icon';
import { Column, Panel, Row } from '@/ui/layout';
import { IconTile } from '@/ui/ListRow';
import { PressScale } from '@/ui/lux';
import { C, readable, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type EventChatSummary } from '../records/links';
import { chatTeaser } from './chatTeaser';

type EventChatCardProps = {
  chat: EventChatSummary | null | undefined;
  /** «гонки», «тура», «тренировки», «выезда». */
  kind?: string;
  onPress: () => void;
  /** Six-digit hex. */
  accent?: string;
  accentInk?: string;
  onAccent?: string;
  style?: StyleProp<ViewStyle>;
};

/** Who is in the event's chat, and what was said last. */
export function EventChatCard({ chat, kind = 'тура', onPress, accent = C.acc, ...look }: EventChatCardProps) {
  if (!chat) return null;
  const { accentInk = readable(accent), onAccent = '#fff', style } = look;
  const { meta, news, time, note, action, spoken } = chatTeaser(chat, kind);
  return (
    <PressScale role="button" aria-label={spoken} scale={0.98} onPress={() => onPress()}>
      <Panel style={style}>
        <Row>
          {chat.faces?.length ? (
            <FaceStack people={chat.faces} size={26} overlap={8} max={5} circle firstOnTop />
          ) : (
            <IconTile
              icon={chat.mode === 'ANNOUNCE' ? 'megaphone' : 'chatbubbles'}
              color={accent}
              size={28}
            />
          )}
          <Txt kind="caption" color={C.mu} lines={1} grow>
            {meta}
          </Txt>
          <Column style={news ? [styles.news, { backgroundColor: accent }] : null}>
            <Txt kind="caption" color={news ? onAccent : C.mu2}>
              {news || time}
            </Txt>
          </Column>
        </Row>
        {note ? (
          <Txt kind="bodySm" color={C.mu}>
            {note}
          </Txt>
        ) : (
          <Column gap={2} style={[styles.bubble, { backgroundColor: accent + '1a' }]}>
            <Txt kind="caption" color={accentInk} lines={1}>
              {chat.last?.mine ? 'Вы' : chat.last?.by}
            </Txt>
            <Txt lines={2}>{chat.last?.text}</Txt>
          </Column>
        )}
        <Row gap={6}>
          <Txt weight="700" color={accentInk}>
            {action}
          </Txt>
          <Icon name="arrow-forward" size={15} color={accentInk} />
        </Row>
      </Panel>
    </PressScale>
  );
}

const styles = StyleSheet.create({
  news: { paddingHorizontal: 9, paddingVertical: 3, borderRadius: T.radius.pill },
  bubble: {
    alignSelf: 'flex-start',
    maxWidth: '100%',
    paddingHorizontal: 12,
    paddingVertical: 8,
    borderRadius: 14,
    borderTopLeftRadius: 4,
  },
});
