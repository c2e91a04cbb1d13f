import { StyleSheet, Text, View } from 'react-native';

import { Icon, type IconName } from '@/ui/Icon';
import { C, T, tone } from '@/ui/theme';

import { ON_OWN_MUTED } from '../bubbleLook';
import { type ChatMessage } from '../records';
import { chatClock } from '../times';
import { type MessageRowData, metaPlace } from './rows';

const READ = '#9be7ff';
/** On a white surface the light blue cannot be seen. */
export const READ_ON_SURFACE = tone(READ, C.blu);

const NBSP = '\u00a0';
const timeOf = ({ edited, createdAt }: ChatMessage) =>
  (edited ? `изменено${NBSP}` : '') + chatClock(createdAt);

function markOf({ message, pending, read }: MessageRowData): IconName | null {
  if (!message.mine || message.deleted || pending?.failed) return null;
  if (pending) return 'time-outline';
  return read ? 'checkmark-done' : 'checkmark';
}

/** Ends a text invisibly, and so keeps the corner of its last line free for the time. */
export const MetaRoom = ({ message }: { message: ChatMessage }) => (
  <Text aria-hidden style={[styles.time, styles.room]}>
    {NBSP + NBSP + timeOf(message) + (message.mine ? `${NBSP}MM` : '')}
  </Text>
);

/** The time of a message, and how far an own one has come. `filled`: it stands on the own bubble's colour. */
export function MetaLine({ row, filled }: { row: MessageRowData; filled: boolean }) {
  const place = metaPlace(row);
  const mark = markOf(row);
  const onDark = filled || place === 'picture';
  const color = onDark ? ON_OWN_MUTED : C.mu2;
  return (
    <View style={[styles.meta, styles[place]]}>
      <Text style={[styles.time, { color }]}>{timeOf(row.message)}</Text>
      {mark ? (
        <Icon name={mark} size={14} color={row.read ? (onDark ? READ : READ_ON_SURFACE) : color} />
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  meta: { flexDirection: 'row', alignItems: 'center', gap: 3, pointerEvents: 'none' },
  corner: { position: 'absolute', right: 9, bottom: 5 },
  line: { alignSelf: 'flex-end' },
  picture: {
    position: 'absolute',
    right: 6,
    bottom: 10,
    paddingHorizontal: 7,
    paddingVertical: 2,
    borderRadius: 10,
    backgroundColor: 'rgba(0,0,0,0.55)',
  },
  time: { fontSize: 11, fontWeight: '500', ...T.text.num },
  // Android draws a span whose colour is wholly transparent in the colour around it.
  room: { color: 'rgba(0,0,0,0.004)' },
});
