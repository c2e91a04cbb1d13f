/*
 * Shows avatars and pictures at several sizes, then a row of buttons that fire the interface cues.
 * Most pictures are generated as data URIs and need no network, while two samples point at a path
 * meant not to exist, to bring out the failed state. The page keeps no state.
 */
import { ScrollView } from 'react-native';

import { incoming, press, sent, tap } from '@/ui/cues';
import { LuxButton } from '@/ui/lux';
import { Avatar } from '@/ui/media/Avatar';
import { SmartImage } from '@/ui/media/SmartImage';
import { T } from '@/ui/theme';

import { Show } from '../Show';

/**
 * The hue colours the background and the hills, and the sun stays the same. Encoding is needed
 * because the `%` signs in the colours would otherwise be read as URL escapes.
 */
const photo = (hue: number) =>
  `data:image/svg+xml,${encodeURIComponent(
    `<svg xmlns="http://www.w3.org/2000/svg" width="320" height="200"><rect width="320" height="200" fill="hsl(${hue} 35% 62%)"/><circle cx="240" cy="52" r="24" fill="hsl(40 90% 80%)"/><path d="M0 150 90 70l60 60 60-50 110 90v40H0z" fill="hsl(${hue} 40% 28%)"/></svg>`,
  )}`;

/**
 * `as const` makes these tuples, so `cue` keeps its function type; in a plain array it would be a
 * string or a function and not fit `onPress`.
 */
const CUES = [
  ['tap', 'Коснулись', tap],
  ['press', 'Нажали', press],
  ['sent', 'Отправили', sent],
  ['incoming', 'Получили', incoming],
] as const;
/**
 * Avatars of different sizes stand on a common bottom line. Without `as const` the direction would
 * widen to string, which the style type doesn't accept.
 */
const row = { flexDirection: 'row', alignItems: 'flex-end' } as const;

/**
 * The names include one with leading spaces in lowercase and an empty one. Sizes double as hues:
 * 24 to 64 times 5 gives 120 to 320, so the pictures are easy to tell apart.
 */
export default function Media() {
  return (
    <ScrollView contentContainerStyle={{ padding: T.space.lg, gap: T.space.xl }}>
      <Show name="Avatar" style={row}>
        {[24, 36, 48, 64].map((size) => (
          <Avatar key={size} name="  анна" size={size} />
        ))}
        <Avatar name="" size={48} />
        <Avatar name="Олег" size={48} circle />
      </Show>
      <Show name="Avatar uri" style={row}>
        {[24, 36, 48, 64].map((size) => (
          <Avatar key={size} uri={photo(size * 5)} size={size} />
        ))}
        <Avatar uri="/no-such-picture.jpg" size={48} />
        <Avatar uri={photo(20)} size={48} circle />
      </Show>
      <Show name="SmartImage">
        <SmartImage uri={photo(140)} style={{ height: 190, borderRadius: T.radius.lg }} />
      </Show>
      <Show name="SmartImage thumbhash">
        <SmartImage
          uri="/no-such-picture.jpg"
          thumbhash="1QcSHQRnh493V4dIh4eXh1h4kJUI"
          style={{ height: 120, borderRadius: T.radius.lg }}
        />
      </Show>
      <Show name="tap, press, sent, incoming" style={{ flexDirection: 'row', flexWrap: 'wrap' }}>
        {CUES.map(([name, label, cue]) => (
          <LuxButton key={name} label={label} ghost onPress={cue} style={{ width: '48%', flexGrow: 1 }} />
        ))}
      </Show>
    </ScrollView>
  );
}
