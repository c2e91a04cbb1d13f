import { useEffect, useState } from 'react';
import { AppState, ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withSpring, withTiming } from 'react-native-reanimated';

import { haptic } from '@/platform/device/haptics';
import { Column, Row } from '@/ui/layout';
import { LuxButton } from '@/ui/lux';
import { SmartImage } from '@/ui/media/SmartImage';
import { useReducedMotion } from '@/ui/reducedMotion';
import { ModalWindow } from '@/ui/sheets/ModalWindow';
import { C, ink, M, readable, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type Badge, tierName } from './badge';
import { BadgeWords } from './BadgeWords';
import { checkNewBadges, markSeen, onNewBadges } from './newBadges';

/** The first screen's own requests go first. */
const FIRST_CHECK_MS = 1500;

/** Shows new badges once, over whatever is on the screen. */
export function BadgeCelebrationHost() {
  const [shown, setShown] = useState<{ badges: Badge[]; round: number } | null>(null);
  useEffect(() => {
    let round = 0;
    const end = onNewBadges((badges) => setShown({ badges, round: ++round }));
    void checkNewBadges({ delayMs: FIRST_CHECK_MS });
    const subscription = AppState.addEventListener('change', (state) => {
      if (state === 'active') void checkNewBadges();
    });
    return () => {
      end();
      subscription.remove();
    };
  }, []);
  if (!shown) return null;

  const close = () => {
    setShown(null);
    markSeen(shown.badges);
  };
  return (
    <ModalWindow label="Новые достижения" onClose={close}>
      <Carousel key={shown.round} badges={shown.badges} onClose={close} />
    </ModalWindow>
  );
}

function useEntrance() {
  const still = useReducedMotion();
  const opacity = useSharedValue(0);
  const scale = useSharedValue(still ? 1 : 0.92);
  useEffect(() => {
    haptic('success');
    opacity.set(withTiming(1, { duration: M.dur.base, easing: M.ease.out }));
    scale.set(withSpring(1, M.spring.settle));
  }, [opacity, scale]);
  return {
    fading: useAnimatedStyle(() => ({ opacity: opacity.get() })),
    growing: useAnimatedStyle(() => ({ transform: [{ scale: scale.get() }] })),
  };
}

function Carousel({ badges, onClose }: { badges: Badge[]; onClose: () => void }) {
  const width = useWindowDimensions().width - 48;
  const [page, setPage] = useState(0);
  const { fading, growing } = useEntrance();
  const several = badges.length > 1;
  return (
    <Animated.View style={[styles.backdrop, fading]}>
      <Animated.View style={[styles.card, { width }, growing]}>
        <Txt kind="label" color={readable(C.gold)} center>
          {several ? `Новые достижения · ${badges.length}` : 'Новое достижение'}
        </Txt>
        <ScrollView
          horizontal
          pagingEnabled
          scrollEnabled={several}
          showsHorizontalScrollIndicator={false}
          scrollEventThrottle={32}
          onScroll={({ nativeEvent }) => setPage(Math.round(nativeEvent.contentOffset.x / width))}
          style={styles.pages}
        >
          {badges.map((badge) => (
            <Column key={badge.code} style={[styles.page, { width }]}>
              <SmartImage uri={badge.iconUrl} fit="contain" style={styles.picture} />
              <Txt kind="label" color={badge.tierColor || C.mu}>
                {tierName(badge)}
              </Txt>
              <BadgeWords badge={badge} joke />
            </Column>
          ))}
        </ScrollView>
        {several ? (
          <Row wrap gap={6} style={styles.dots}>
            {badges.map(({ code }, i) => (
              <View key={code} style={[styles.dot, i === page && styles.current]} />
            ))}
          </Row>
        ) : null}
        <LuxButton
          label={several ? 'Забрать все' : 'Отлично'}
          accessibilityLabel="Понятно"
          onPress={onClose}
          style={styles.button}
        />
        <Txt kind="note" center>
          Все значки — во вкладке «Активность»
        </Txt>
      </Animated.View>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  backdrop: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: 'rgba(0,0,0,0.78)' },
  card: {
    maxHeight: '92%',
    gap: 14,
    paddingVertical: 22,
    borderRadius: T.radius.sheet,
    overflow: 'hidden',
    backgroundColor: C.bg2,
  },
  // A browser gives the first thing that scrolls the focus, and a black ring. Its own ring ignores the width.
  pages: { flexGrow: 0, outlineStyle: 'solid', outlineWidth: 0 },
  page: { alignItems: 'center', paddingHorizontal: 22 },
  picture: { width: 176, height: 176 },
  dots: { justifyContent: 'center', paddingHorizontal: 22 },
  dot: { width: 7, height: 7, borderRadius: 4, backgroundColor: ink(0.2) },
  current: { backgroundColor: C.gold },
  button: { marginHorizontal: 22 },
});
