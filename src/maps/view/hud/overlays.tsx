/*
 * Views laid over the map, without state of their own: the loading plate, the info card, the
 * banner for picking a point, the scale bar, the attribution and the wordmark. The ones anchored
 * to the bottom add `bottomInset` to their offset, so they rise together when something covers the
 * lower part of the map. Only the card takes touches; the others pass them through with
 * `pointerEvents="none"`. Plates follow the app's theme, while the attribution and the wordmark
 * take their ink from the map's own theme, or white over satellite pictures.
 */
import { StyleSheet, Text, View } from 'react-native';
import Svg, { Path } from 'react-native-svg';

import { Pressable } from '@/platform/screen/Pressable';
import { Icon } from '@/ui/Icon';
import { Spinner } from '@/ui/Spinner';
import { C, DARK, ink, LIGHT, T, tone } from '@/ui/theme';

import { type Card } from '../riders';
import { type Scale, SCALE_WIDTH } from '../scale';
import { type OstraMapProps } from '../types';

// What lies over the map, apart from its buttons.

const PLATE = tone('rgba(22,24,30,0.92)', 'rgba(255,255,255,0.94)');

/**
 * `bottom` comes after `absoluteFill` and overrides its zero, so the plate is centred in the part
 * of the map left free above the inset.
 */
export const Loading = ({ bottomInset }: { bottomInset: number }) => (
  <View style={[StyleSheet.absoluteFill, styles.loading, { bottom: bottomInset }]} pointerEvents="none">
    <View style={styles.loadingPlate}>
      <Spinner color={C.acc} size="small" />
      <Text style={styles.loadingText}>Загрузка карты…</Text>
    </View>
  </View>
);

type InfoCardProps = { card: Card; bottomInset: number; onClose: () => void };

/**
 * The whole card is the close button. Lines without text are left out instead of taking up an
 * empty row. Its right margin of 60 is the room of a big control button: 48 wide and 12 from the
 * edge.
 */
export const InfoCard = ({ card: { title, sub, coords }, bottomInset, onClose }: InfoCardProps) => (
  <Pressable
    accessibilityRole="button"
    accessibilityHint="Закрыть"
    onPress={onClose}
    style={[styles.card, { bottom: 40 + bottomInset }]}
  >
    <Text style={styles.title}>{title}</Text>
    {sub ? <Text style={styles.sub}>{sub}</Text> : null}
    {coords ? <Text style={styles.coords}>{coords}</Text> : null}
  </Pressable>
);

/**
 * Touches must pass through here: the banner asks for a tap on the map, and one that lands on the
 * banner itself has to reach the map too.
 */
export const SelectBanner = () => (
  <View style={styles.banner} pointerEvents="none">
    <Icon name="finger-print-outline" size={16} color={C.gold} />
    <Text style={styles.bannerText}>Нажмите на карту чтобы указать точку</Text>
  </View>
);

/**
 * The filled part is `scale.width` pixels long and stands for the distance in the label. The track
 * behind it has the fixed width `SCALE_WIDTH` and does not clip, so a longer fill would stick out.
 */
export const ScaleBar = ({ scale, bottomInset }: { scale: Scale; bottomInset: number }) => (
  <View style={[styles.scale, { bottom: 24 + bottomInset }]} pointerEvents="none">
    <View style={styles.track}>
      <View style={[styles.fill, { width: scale.width }]} />
    </View>
    <Text style={styles.scaleText} allowFontScaling={false}>
      {scale.label}
    </Text>
  </View>
);

type OnMapProps = Pick<OstraMapProps, 'theme'> & { satellite: boolean; bottomInset: number };

/** Of the map's own appearance: an offline pack is light at night too. */
const inksOn = (theme: OstraMapProps['theme']) => (theme === 'dark' ? DARK : LIGHT);

/**
 * The order of styles matters: `overPictures` comes last, so its white replaces the theme's muted
 * ink over satellite pictures. The text names the sources of the ground that is shown and has to
 * change with it.
 */
export const Attribution = ({ theme, satellite, bottomInset }: OnMapProps) => (
  <Text
    style={[
      styles.attribution,
      { color: inksOn(theme).fgMuted, bottom: 4 + bottomInset },
      satellite && styles.overPictures,
    ]}
    pointerEvents="none"
    allowFontScaling={false}
  >
    {satellite ? '© Copernicus Sentinel-2 © OpenStreetMap' : '© OpenMapTiles © OpenStreetMap'}
  </Text>
);

// O S T R A
const WORDMARK =
  'M1 1h11v5h-11z M33 1h-11v2.5h11v2.5h-11 M42 1h12 M48 1v5.5 M64 6.5v-5.5h11v2.8h-11 M70 3.8l5 2.7 M84 6.5l5.5-5.5l5.5 5.5 M87 4.6h5';

/**
 * The `Svg` has no `viewBox`, so the path's units are its own: the strokes are drawn for exactly
 * 96 by 7, and another size would crop them or leave space, not scale them.
 */
export const Wordmark = ({ theme, satellite, bottomInset }: OnMapProps) => (
  <View style={[styles.wordmark, { bottom: 6 + bottomInset }]} pointerEvents="none">
    <Svg width={96} height={7}>
      <Path d={WORDMARK} stroke={satellite ? '#ffffff' : inksOn(theme).fg} strokeWidth={1.4} fill="none" />
    </Svg>
  </View>
);

/**
 * The offsets at the left edge stack upwards from the inset: attribution at 4, scale bar at 24
 * with a height of 14, so up to 38, then the card at 40. A taller scale bar would run under the
 * card.
 */
const styles = StyleSheet.create({
  loading: { alignItems: 'center', justifyContent: 'center' },
  loadingPlate: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.space.sm,
    paddingHorizontal: T.space.lg,
    paddingVertical: T.space.sm,
    borderRadius: T.radius.pill,
    backgroundColor: PLATE,
  },
  loadingText: { ...T.text.bodySm, color: C.text },
  card: {
    position: 'absolute',
    left: 12,
    right: 60,
    gap: 2,
    paddingHorizontal: 12,
    paddingVertical: 10,
    borderRadius: T.radius.md,
    borderWidth: 1,
    borderColor: C.brd2,
    backgroundColor: PLATE,
  },
  title: { fontSize: 13, fontWeight: '800', color: C.text },
  sub: { fontSize: 11, color: C.mu },
  coords: { fontSize: 10, fontFamily: 'monospace', color: C.mu2 },
  banner: {
    position: 'absolute',
    top: 12,
    left: 12,
    right: 12,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    padding: 10,
    borderRadius: T.radius.md,
    borderWidth: 1,
    borderColor: C.brd2,
    backgroundColor: PLATE,
  },
  bannerText: { flexShrink: 1, fontSize: 13, fontWeight: '700', color: C.gold },
  scale: {
    position: 'absolute',
    left: 8,
    height: 14,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 5,
    paddingHorizontal: 5,
    borderRadius: 5,
    backgroundColor: tone('rgba(16,18,22,0.6)', 'rgba(255,255,255,0.7)'),
  },
  track: { width: SCALE_WIDTH, height: 4, borderRadius: 2, backgroundColor: ink(0.18) },
  fill: { height: 4, borderRadius: 2, backgroundColor: C.acc },
  scaleText: { fontSize: 10, fontWeight: '700', color: C.text, fontVariant: ['tabular-nums'] },
  attribution: { position: 'absolute', left: 8, fontSize: 9 },
  // Forests are dark on pictures, in the light appearance too.
  overPictures: { color: '#ffffff', textShadowColor: 'rgba(0,0,0,0.8)', textShadowRadius: 3 },
  wordmark: { position: 'absolute', right: 8, width: 96, height: 7, opacity: 0.6 },
});
