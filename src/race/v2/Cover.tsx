/*
 * Draws the head of the race page: a picture with a stage badge in the corner and the title and
 * tagline at the bottom, then the CalledOff block under it. stageBadge decides from the event and
 * days whether there is a badge, and its tone picks the ground from GROUNDS. The picture layers
 * are absolute and painted in source order, so gradient, photo or pattern, and shade must stay
 * ahead of the badge and the words.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { StyleSheet, View } from 'react-native';

import { dotted } from '@/core/text/names';
import { Grad } from '@/ui/backdrop/Grad';
import { Column, Row } from '@/ui/layout';
import { SmartImage } from '@/ui/media/SmartImage';
import { Oswald } from '@/ui/Oswald';
import { C, C_DARK, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { CalledOff } from '../page/blocks';
import { CoverPattern } from '../page/Livery';
import { type RaceProps } from '../page/useRace';
import { type StageBadge, stageBadge, UNDER_WAY } from '../rules/stage';

// The cover is dark in both appearances.

const GROUNDS: Record<StageBadge['tone'], string> = {
  live: C.acc,
  qual: C.pur,
  info: 'rgba(59,130,246,0.85)',
  bad: 'rgba(226,72,40,0.85)',
  mute: 'rgba(11,12,15,0.7)',
};

export function Cover({ race: { event, days } }: RaceProps) {
  // outingInfo may be absent, and both fields are then undefined: the pattern stands in for the
  // photo and the tagline is left out.
  const { cover, tagline } = event.outingInfo ?? {};
  // The badge text is compared with UNDER_WAY by value to add the white dot, so that constant has
  // to stay the very text stageBadge returns.
  const badge = stageBadge(event, days);
  return (
    <>
      <View style={styles.cover}>
        <LinearGradient colors={['#3a2414', '#1a120c']} style={StyleSheet.absoluteFill} />
        {cover ? <SmartImage uri={cover} fadeMs={200} style={StyleSheet.absoluteFill} /> : <CoverPattern />}
        <Grad from="bottom" alpha={0.85} curve={1.3} style={StyleSheet.absoluteFill} />
        {badge ? (
          <Row gap={6} style={[styles.badge, { backgroundColor: GROUNDS[badge.tone] }]}>
            {badge.text === UNDER_WAY ? <View style={styles.dot} /> : null}
            <Oswald caps size={13} color={badge.tone === 'mute' ? C_DARK.text : '#ffffff'}>
              {badge.text}
            </Oswald>
          </Row>
        ) : null}
        <Column gap={6} style={styles.words}>
          <Oswald caps size={12} color={C_DARK.accTxt} style={styles.eyebrow}>
            {dotted('ГОНКА', event.isPrivate && 'ПО ПРИГЛАШЕНИЮ')}
          </Oswald>
          <Oswald role="heading" bold caps size={30} color="#ffffff" lines={3} maxFontSizeMultiplier={1.1}>
            {event.title}
          </Oswald>
          {tagline ? (
            <Txt color="rgba(255,255,255,0.85)" lines={2} maxFontSizeMultiplier={1.2}>
              {tagline}
            </Txt>
          ) : null}
        </Column>
      </View>
      <CalledOff event={event} />
    </>
  );
}

/**
 * The words sit in normal flow at the bottom, so a long title makes the cover grow past minHeight.
 * The clipping keeps the absolute layers inside the rounded corners.
 */
const styles = StyleSheet.create({
  cover: {
    minHeight: 260,
    justifyContent: 'flex-end',
    padding: 16,
    paddingTop: 50, // clear of the badge
    borderRadius: 20,
    overflow: 'hidden',
  },
  badge: {
    position: 'absolute',
    top: 14,
    left: 14,
    paddingHorizontal: 10,
    paddingVertical: 4,
    borderRadius: T.radius.sm,
  },
  dot: { width: 7, height: 7, borderRadius: 4, backgroundColor: '#ffffff' },
  words: { alignItems: 'flex-start' },
  eyebrow: {
    paddingHorizontal: 8,
    paddingVertical: 2,
    borderRadius: 6,
    borderWidth: 1,
    borderColor: C_DARK.acc + 'aa',
    backgroundColor: 'rgba(11,12,15,0.6)',
  },
});
