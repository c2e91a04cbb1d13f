/*
 * Draws the preview of a link inside a message bubble, as one pressable that opens the address
 * outside the chat. `cardOf` decides which lines are worth showing, while the description, the
 * picture and the spoken label are read from the preview itself. The label therefore names the
 * title even when the card leaves it out as a repeat of the site.
 */
import { StyleSheet } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { SmartImage } from '@/ui/media/SmartImage';
import { openExternal } from '@/ui/openExternal';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { LONG_PRESS_MS, ON_OWN, ON_OWN_MUTED } from '../bubbleLook';
import { type LinkPreview } from '../records';
import { cardOf } from './preview';

type LinkCardProps = { lp: LinkPreview; mine: boolean; onLongPress?: () => void };

export function LinkCard({ lp, mine, onLongPress }: LinkCardProps) {
  // `title` and `host` are null when they would repeat the site. `ratio` is height to width, from
  // 0.4 to 1, while `aspectRatio` wants width to height, hence the inversion below: a 2000 by 400
  // picture gives 0.4 and is laid out at 2.5.
  const { site, title, host, ratio } = cardOf(lp);
  // The theme's colours are for other people's bubbles; on one's own bubble the `ON_OWN` pair
  // replaces them.
  const muted = mine ? ON_OWN_MUTED : C.mu;
  return (
    <Pressable
      role="link"
      aria-label={`Ссылка: ${lp.title || lp.host}. Сайт ${lp.host}`}
      onPress={() => openExternal(lp.url)}
      onLongPress={onLongPress}
      delayLongPress={LONG_PRESS_MS}
      style={({ pressed }) => [styles.card, mine && styles.own, pressed && styles.pressed]}
    >
      <Txt kind="bodySm" weight="700" color={mine ? ON_OWN : C.accTxt} lines={1}>
        {site}
      </Txt>
      {title ? (
        <Txt weight="700" color={mine ? ON_OWN : C.text} lines={2}>
          {title}
        </Txt>
      ) : null}
      {lp.description ? (
        <Txt kind="bodySm" color={muted} lines={3}>
          {lp.description}
        </Txt>
      ) : null}
      {lp.image?.url ? (
        <SmartImage uri={lp.image.url} style={[styles.picture, { aspectRatio: 1 / ratio }]} />
      ) : null}
      {host ? (
        <Txt kind="note" color={muted} lines={1}>
          {host}
        </Txt>
      ) : null}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  card: { minWidth: 200, gap: 2, marginTop: 4, paddingLeft: 9, borderLeftWidth: 3, borderLeftColor: C.acc },
  own: { borderLeftColor: ON_OWN_MUTED },
  picture: { width: '100%', marginVertical: 4, borderRadius: 8, backgroundColor: C.bg4 },
  pressed: { opacity: 0.7 },
});
