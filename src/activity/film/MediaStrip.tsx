/*
 * Draws a sideways scrolling row of square tiles, one for each photo or video of a film, with a
 * tile at the end that asks for more. It keeps no state: the items and the busy flag come in as
 * props, and a tap goes out through a callback. The add tile is drawn only while the count is
 * below RIDE_MEDIA_MAX, so a full strip offers no way past the limit.
 */
import { ScrollView, StyleSheet, View } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { Icon } from '@/ui/Icon';
import { Row } from '@/ui/layout';
import { SmartImage } from '@/ui/media/SmartImage';
import { Spinner } from '@/ui/Spinner';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { isVideo, RIDE_MEDIA_MAX, type RideMediaItem } from './records';

type MediaStripProps = {
  items: RideMediaItem[];
  /**
   * Disables the add tile and puts a spinner in it; opening and removing stay possible meanwhile.
   */
  busy: boolean;
  onOpen: (item: RideMediaItem) => void;
  onRemove: (item: RideMediaItem) => void;
  onAdd: () => void;
};

/**
 * The cross is a sibling of the tile's Pressable, not its child, so a tap on it does not open the
 * item as well. An empty thumbUrl falls back to url, just as a missing one does.
 */
export const MediaStrip = ({ items, busy, onOpen, onRemove, onAdd }: MediaStripProps) => (
  <ScrollView
    horizontal
    showsHorizontalScrollIndicator={false}
    style={styles.strip}
    contentContainerStyle={styles.row}
  >
    {items.map((item, i) => (
      <View key={item.id}>
        <Pressable
          role="button"
          aria-label={`${isVideo(item) ? 'Видео' : 'Фото'} ${i + 1}`}
          onPress={() => onOpen(item)}
        >
          <SmartImage uri={item.thumbUrl || item.url} style={styles.tile} />
          <Marks item={item} />
        </Pressable>
        <Pressable
          role="button"
          aria-label="Убрать из фильма"
          hitSlop={4}
          onPress={() => onRemove(item)}
          style={[styles.mark, styles.remove]}
        >
          <Icon name="close" size={14} color={T.color.onPhoto} />
        </Pressable>
      </View>
    ))}
    {items.length < RIDE_MEDIA_MAX ? (
      <Pressable
        role="button"
        aria-label="Добавить фото и видео в фильм"
        disabled={busy}
        onPress={onAdd}
        style={({ pressed }) => [styles.tile, styles.add, pressed && styles.pressed]}
      >
        {busy ? <Spinner /> : <Icon name="add" size={22} color={C.accTxt} />}
        <Txt kind="micro" color={C.mu} center maxFontSizeMultiplier={1.3}>
          {'Фото\nи видео'}
        </Txt>
      </Pressable>
    ) : null}
  </ScrollView>
);

/**
 * A clipDur that is missing, zero or not a number leaves the play icon without a length; '4.6' is
 * shown as 5 с.
 */
const Marks = ({ item }: { item: RideMediaItem }) => (
  <Row gap={3} style={styles.marks}>
    {isVideo(item) ? (
      <View style={styles.mark}>
        <Icon name="play" size={10} color={T.color.onPhoto} />
        {Number(item.clipDur) ? (
          <Txt kind="micro" color={T.color.onPhoto} allowFontScaling={false}>
            {Math.round(Number(item.clipDur))} с
          </Txt>
        ) : null}
      </View>
    ) : null}
    {item.caption ? (
      <View style={styles.mark}>
        <Icon name="text" size={10} color={T.color.onPhoto} />
      </View>
    ) : null}
  </Row>
);

/**
 * The strip reaches 14 beyond its parent on both sides and pads its content by the same 14, so the
 * first tile starts level with the parent while scrolled tiles run past it.
 */
const styles = StyleSheet.create({
  strip: { marginHorizontal: -14 },
  row: { gap: 8, paddingHorizontal: 14 },
  tile: { width: 80, height: 80, borderRadius: T.radius.md, backgroundColor: C.bg3 },
  add: {
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: C.brd2,
  },
  pressed: { opacity: 0.6 },
  marks: { position: 'absolute', left: 4, bottom: 4 },
  mark: {
    height: 18,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 2,
    paddingHorizontal: 5,
    borderRadius: 12,
    backgroundColor: 'rgba(0,0,0,0.62)',
  },
  remove: { position: 'absolute', top: 3, right: 3, height: 24 },
});
