/*
 * Draws a spot badge as a square turned by 45 degrees, with upright content over it, small round
 * chips on its edges and an optional date plate below. All measures start from diamondSize, which
 * gives the side, the surrounding box and the places of the chips; the square is centred in that
 * box before it is turned. The value of sq decides both the fill and the content, so the two must
 * agree: white ink needs a filled diamond.
 */
import { StyleSheet, Text, View } from 'react-native';

import { Icon, type IconName } from '@/ui/Icon';
import { ExtraIcon, type ExtraIconName } from '@/ui/icons/ExtraIcon';
import { SmartImage } from '@/ui/media/SmartImage';
import { C, tone } from '@/ui/theme';

import { type BadgeCorner, type MapSpotBadge } from '../types';
import { useBadgeFace } from './badgeFace';
import { diamondSize } from './diamond';

/**
 * These kinds have white content on the badge's colour. The others have coloured content on a
 * plain ground, so a kind moved in or out of this list needs its ink changed in DiamondContent
 * too.
 */
const FILLED = ['count', 'event', 'initials'];
const OUTLINE = 2.5;
/**
 * Serves both as the height of the plate and as the room kept above the diamond; changing only one
 * of them would shift the diamond off its place.
 */
const PLATE = 17;

const CORNER_ICONS: Record<BadgeCorner, ExtraIconName> = {
  lodging: 'bed',
  service: 'wrench',
  guide: 'compass-outline',
  base: 'motorbike',
};

export function DiamondBadge({ badge }: { badge: MapSpotBadge }) {
  const { sq, color = C.acc, avatar, corners = [], date } = badge;
  // For a side of 28 without corners the box is round(39.76) + 4 = 44, enough for the diagonal of
  // the turned square. Corners add 14.
  const { side, box, chip, chips } = diamondSize(badge);
  const isFilled = FILLED.includes(sq ?? '');
  // The outline runs along the middle of the edge, half of it outside.
  const outer = side + OUTLINE;
  // With side 28 and box 44, outer is 30.5 and both offsets are 6.75. The square turns about its
  // own centre, so it stays in the middle of the box.
  const square = { width: outer, height: outer, left: (box - outer) / 2, top: (box - outer) / 2 };
  const look = {
    backgroundColor: isFilled ? color : tone('#14161b', '#ffffff'),
    borderColor: isFilled ? tone('rgba(255,255,255,0.9)', '#ffffff') : color,
  };
  // The service and guide chips sit on the two lower edges, so the plate keeps further away from
  // them.
  const gap = corners.some(({ key }) => key === 'service' || key === 'guide') ? 6 : 1;
  // The avatar is as large as the box and is turned back upright inside the diamond, which clips
  // it. Its negative margin centres it: (28 - 2.5 - 44) / 2 = -9.25 on each side of the 25.5 that
  // the border leaves free.
  return (
    // As much room above as the plate takes below: the diamond stands on its place.
    <View style={[styles.column, date ? { paddingTop: PLATE + gap } : null]}>
      <View style={{ width: box, height: box }}>
        <View style={[styles.diamond, styles.shadow, square, { top: square.top + 1.2 }]} />
        <View style={[styles.diamond, square, look]}>
          {sq === 'avatar' && avatar ? (
            <SmartImage
              uri={avatar}
              style={[styles.avatar, { width: box, height: box, margin: (side - OUTLINE - box) / 2 }]}
            />
          ) : null}
        </View>
        <View style={[StyleSheet.absoluteFill, styles.center]}>
          <DiamondContent badge={badge} color={color} />
        </View>
        {corners.map((corner) => (
          <View
            key={corner.key}
            style={[
              styles.chip,
              { width: chip, height: chip, borderRadius: chip / 2, backgroundColor: corner.color },
              chips[corner.key],
            ]}
          >
            <ExtraIcon name={CORNER_ICONS[corner.key]} size={10} color="#ffffff" />
          </View>
        ))}
      </View>
      {date ? (
        <View style={[styles.plate, { marginTop: gap }]}>
          <Text style={styles.date} numberOfLines={1} allowFontScaling={false}>
            {date.toUpperCase()}
          </Text>
        </View>
      ) : null}
    </View>
  );
}

function DiamondContent({ badge, color }: { badge: MapSpotBadge; color: string }) {
  const face = useBadgeFace();
  const { sq, count, text, icon } = badge;
  // Font scaling is off because the diamond has a fixed size and would not grow with the text.
  const written = (content: string | number | null | undefined, size: number, ink = '#ffffff') => (
    <Text style={[styles.figures, face, { fontSize: size, color: ink }]} allowFontScaling={false}>
      {content}
    </Text>
  );
  // Three digits get a smaller size, at the same limit of 100 at which diamondSize widens the side
  // from 28 to 32.
  const figures = (count ?? 0) >= 100 ? 12 : 14;
  switch (sq) {
    // The picture is drawn inside the diamond itself, where it is clipped. Without an address the
    // diamond stays empty.
    case 'avatar':
      return null;
    case 'count':
      return written(count, figures);
    case 'num':
      return written(count, figures, color);
    case 'initials':
      return written(text || '?', 12);
    case 'event':
      return <Icon name={(icon as IconName) ?? 'flag'} size={15} color="#ffffff" />;
    default:
      return <ExtraIcon name={(icon as ExtraIconName) ?? 'home-variant'} size={16} color={color} />;
  }
}

const styles = StyleSheet.create({
  column: { alignItems: 'center' },
  center: { alignItems: 'center', justifyContent: 'center' },
  diamond: {
    position: 'absolute',
    borderRadius: 6 + OUTLINE / 2,
    borderWidth: OUTLINE,
    overflow: 'hidden',
    transform: [{ rotate: '45deg' }],
  },
  shadow: { backgroundColor: 'rgba(0,0,0,0.28)', borderColor: 'transparent' },
  avatar: { transform: [{ rotate: '-45deg' }] },
  chip: {
    position: 'absolute',
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 2,
    borderColor: tone('#101216', '#ffffff'),
  },
  figures: { fontVariant: ['tabular-nums'], includeFontPadding: false },
  plate: {
    backgroundColor: tone('#0e0f12', '#ffffff'),
    height: PLATE,
    justifyContent: 'center',
    borderRadius: 5,
    paddingHorizontal: 5,
  },
  date: { fontSize: 10.5, fontWeight: '700', color: tone('#f2efe9', '#0e0f12') },
});
