import { type ReactNode, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withDelay, withTiming } from 'react-native-reanimated';

import { listOf } from '@/core/api/record';
import { AwardBadge } from '@/passport/badges/AwardBadge';
import { awardStyle } from '@/passport/badges/awardStyles';
import { type Badge, progressOf, progressText } from '@/passport/badges/badge';
import { BadgeIcon } from '@/passport/badges/BadgeIcon';
import { Shelf } from '@/passport/badges/Shelf';
import { Pressable } from '@/platform/screen/Pressable';
import { Column, Panel, Row, SectionTitle } from '@/ui/layout';
import { IconTile } from '@/ui/ListRow';
import { PressScale } from '@/ui/lux';
import { SmartImage } from '@/ui/media/SmartImage';
import { C, ink, M, readable, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { earnedBadges, nextAwards } from './nextAwards';
import { type AchievementsOverview, type LegacyAchievement } from './records';

const NEXT_SHOWN = 6;

export const hasAwards = (overview?: AchievementsOverview): overview is AchievementsOverview =>
  Array.isArray(overview?.badges) || Boolean(overview?.achievements);

export const Awards = ({
  overview,
  onOpen,
}: {
  overview: AchievementsOverview;
  onOpen: (badge: Badge) => void;
}) => (
  <Column>
    <SectionTitle
      right={
        <Txt kind="caption" weight="800" color={readable(C.gold)} style={T.text.num}>
          {overview.earnedCount ?? 0} / {overview.total ?? 0}
        </Txt>
      }
    >
      Награды и достижения
    </SectionTitle>
    {Array.isArray(overview.badges) ? (
      <Badges badges={overview.badges} onOpen={onOpen} />
    ) : (
      <Medals achievements={listOf(overview.achievements)} />
    )}
  </Column>
);

function Badges({ badges, onOpen }: { badges: Badge[]; onOpen: (badge: Badge) => void }) {
  const earned = earnedBadges(badges);
  const next = nextAwards(badges);
  return (
    <>
      {earned.length ? (
        <Shelf>
          {earned.map((badge) => (
            <PressScale
              key={badge.code}
              role="button"
              aria-label={`Значок ${badge.title}`}
              onPress={() => onOpen(badge)}
            >
              <BadgeIcon badge={badge} size={80} />
              {badge.isNew ? (
                <Txt kind="micro" weight="900" color={C.onAcc} style={styles.fresh}>
                  NEW
                </Txt>
              ) : null}
            </PressScale>
          ))}
        </Shelf>
      ) : (
        <Txt kind="bodySm" color={C.mu2}>
          Первый значок — за первый записанный трек от 5 км. Дальше их 29.
        </Txt>
      )}
      {next.length ? (
        <Panel flush>
          {next.slice(0, NEXT_SHOWN).map((badge, place) => (
            <Pressable
              key={badge.code}
              role="button"
              aria-label={`Значок ${badge.title}: ${badge.value ?? 0} из ${badge.goal ?? 0}`}
              onPress={() => onOpen(badge)}
              style={({ pressed }) => pressed && styles.pressed}
            >
              <NextRow
                award={badge}
                place={place}
                title={badge.title}
                hint={badge.description}
                color={badge.tierColor || C.mu}
                picture={<SmartImage uri={badge.iconUrl} fit="contain" style={styles.picture} />}
              />
            </Pressable>
          ))}
        </Panel>
      ) : null}
      {next.length > NEXT_SHOWN ? (
        <Txt kind="note" center>
          И ещё {next.length - NEXT_SHOWN} — откроются по мере поездок и стартов
        </Txt>
      ) : null}
    </>
  );
}

function Medals({ achievements }: { achievements: LegacyAchievement[] }) {
  const earned = achievements.filter((award) => award.earned);
  const next = nextAwards(achievements);
  return (
    <>
      {earned.length ? (
        <Shelf>
          {earned.map(({ key, label }) => (
            <AwardBadge key={key} {...awardStyle(key)} label={label} sub="получено" size={88} />
          ))}
        </Shelf>
      ) : null}
      {next.length ? (
        <Panel flush>
          {next.map((award, place) => {
            const { icon, color, hint } = awardStyle(award.key, false);
            const picture = <IconTile icon={icon} color={color} size={44} />;
            return (
              <NextRow
                key={award.key}
                title={award.label}
                award={award}
                place={place}
                hint={hint}
                color={color}
                picture={picture}
              />
            );
          })}
        </Panel>
      ) : null}
    </>
  );
}

type NextRowProps = {
  award: Pick<Badge, 'value' | 'goal'>;
  place: number;
  title?: string | null;
  hint?: string | null;
  color: string;
  picture: ReactNode;
};

function NextRow({ award: { value, goal }, place, title, hint, color, picture }: NextRowProps) {
  const pct = progressOf({ value, goal });
  return (
    <Row gap={12} style={[styles.next, place > 0 && styles.divided]}>
      {picture}
      <Column grow gap={5}>
        <Row>
          <Txt kind="h2" grow lines={1}>
            {title}
          </Txt>
          <Txt kind="caption" weight="800" color={pct > 0 ? readable(color) : C.mu2} style={T.text.num}>
            {progressText({ value, goal })}
          </Txt>
        </Row>
        <AchBar pct={pct} color={color} delay={120 + 70 * place} />
        {hint ? <Txt kind="note">{hint}</Txt> : null}
      </Column>
    </Row>
  );
}

function AchBar({ pct, color, delay }: { pct: number; color: string; delay: number }) {
  const share = useSharedValue(0);
  useEffect(() => {
    share.set(
      withDelay(
        delay,
        withTiming(Math.min(1, Math.max(0, pct / 100)), { duration: 700, easing: M.ease.out }),
      ),
    );
  }, [pct, delay, share]);
  const filling = useAnimatedStyle(() => ({ transform: [{ scaleX: share.get() }] }));
  return (
    <View style={styles.track}>
      <Animated.View style={[styles.fill, { backgroundColor: color }, filling]} />
    </View>
  );
}

const styles = StyleSheet.create({
  fresh: {
    position: 'absolute',
    top: 0,
    right: 0,
    paddingHorizontal: 5,
    paddingVertical: 1,
    borderRadius: 6,
    backgroundColor: C.acc,
  },
  next: { padding: 12 },
  divided: { borderTopWidth: 1, borderTopColor: C.brd },
  pressed: { backgroundColor: ink(0.05) },
  picture: { width: 44, height: 44, opacity: 0.75 },
  track: { height: 5, borderRadius: 3, overflow: 'hidden', backgroundColor: ink(0.1) },
  fill: { flex: 1, transformOrigin: 'left' },
});
