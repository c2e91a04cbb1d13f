/*
 * Two pill-shaped badges for the map that share one set of styles. PlacePill marks an exact place
 * with a dot and puts icon and text beneath it; SpotPill surrounds its pill with a glow whose
 * width grows with the count. Both fall back to the accent colour when a badge brings none.
 */
import { StyleSheet, Text, View } from 'react-native';

import { Icon, type IconName } from '@/ui/Icon';
import { C, tone } from '@/ui/theme';

import { type MapSpotBadge } from '../types';

/** An event or a base: a dot on the place itself, and a pill with the name below. */
export function PlacePill({ badge }: { badge: MapSpotBadge }) {
  // A base has fixed looks: the colour, icon and date of its badge are ignored.
  const isBase = badge.kind === 'base';
  const color = isBase ? C.gold : (badge.color ?? C.acc);
  // The suffix 80 is a hexadecimal alpha of about one half. It works only on a colour written as #
  // with six digits; an rgba() string would become invalid.
  const border = isBase ? 'rgba(245,184,0,0.5)' : `${color}80`;
  // Missing parts are dropped before joining, so a badge without a date starts with its name and
  // not with a separator.
  const text = isBase ? badge.name : [badge.date, badge.name].filter(Boolean).join(' · ');
  return (
    <View style={styles.column}>
      <View style={[styles.place, { backgroundColor: color }]} />
      <View style={[styles.pill, styles.placePill, { borderColor: border }]}>
        <Icon name={isBase ? 'home' : ((badge.icon as IconName) ?? 'flag')} size={10} color={color} />
        <Text style={styles.name} numberOfLines={1}>
          {text}
        </Text>
      </View>
    </View>
  );
}

/** A riding location: the more trails it has, the wider it glows. */
export function SpotPill({ badge }: { badge: MapSpotBadge }) {
  const { color, name, count, compact } = badge;
  // Here the suffix 66 gives an alpha of 0.4, with the same need for a six-digit colour.
  const border = color ? `${color}66` : 'rgba(232,80,26,0.45)';
  // A count of 3 gives a padding of 16. A missing count and 0 both count as one, giving 12, and
  // from six on it stays at 22, so a large count cannot spread over its neighbours without end. A
  // count of 0 is still written in the pill, since only null and undefined hide it.
  return (
    <View style={[styles.glow, { padding: 10 + 2 * Math.min(count || 1, 6) }]}>
      <View style={[styles.pill, styles.spotPill, compact && styles.compact, { borderColor: border }]}>
        <View style={[styles.dot, { backgroundColor: color ?? C.acc }]} />
        {compact ? null : (
          <Text style={styles.name} numberOfLines={1}>
            {name}
          </Text>
        )}
        {count == null ? null : <Text style={[styles.count, compact && styles.countAlone]}>{count}</Text>}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  column: { alignItems: 'center', gap: 2 },
  place: { width: 8, height: 8, borderRadius: 4, borderWidth: 1.5, borderColor: '#101216' },
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    borderWidth: 1,
    borderRadius: 12,
    paddingHorizontal: 8,
    paddingVertical: 3,
    backgroundColor: tone('rgba(16,18,22,0.92)', 'rgba(255,255,255,0.95)'),
  },
  placePill: { maxWidth: 190 },
  spotPill: { maxWidth: 180 },
  compact: { minWidth: 34 },
  dot: { width: 7, height: 7, borderRadius: 3.5 },
  glow: { borderRadius: 999, backgroundColor: 'rgba(232,80,26,0.16)' },
  name: { flexShrink: 1, fontSize: 11, fontWeight: '700', color: C.text },
  count: { fontSize: 11, fontWeight: '800', color: C.accTxt, fontVariant: ['tabular-nums'] },
  countAlone: { fontSize: 13 },
});
