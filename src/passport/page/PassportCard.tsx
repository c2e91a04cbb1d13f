import { type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { listOf } from '@/core/api/record';
import { ReadinessBattery } from '@/people/ReadinessBattery';
import { Pressable } from '@/platform/screen/Pressable';
import { useCardSize } from '@/profile/card/cardSize';
import { RIDER_CARD_RADIUS, RiderCardBackdrop } from '@/profile/card/RiderCardBackdrop';
import { RiderCardShimmer } from '@/profile/card/RiderCardShimmer';
import { memberCode } from '@/profile/ostraId';
import { type SocialLink } from '@/profile/records';
import { SocialGlyph } from '@/profile/socials/SocialGlyph';
import { restrictionNotes, signOf } from '@/profile/socials/socials';
import { MaybeButton } from '@/ui/controls/MaybeButton';
import { Icon, type IconName } from '@/ui/Icon';
import { Column, Row } from '@/ui/layout';
import { openExternal } from '@/ui/openExternal';
import { Pill } from '@/ui/Pill';
import { C, readable } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type PassportStats, type PassportTeam } from '../records';
import { RiderPicture } from '../RiderPicture';
import { factsLine, reachItems, regionLine } from './figures';

type PassportCardProps = {
  data: PassportStats;
  postsCount: number;
  actions?: ReactNode;
  note?: string | null;
  onTeamPress: (team: PassportTeam) => void;
  onCounter: (tab: 'posts' | 'outings') => void;
};

/** Who the rider is. */
export function PassportCard({ data, postsCount, actions, note, onTeamPress, onCounter }: PassportCardProps) {
  const [size, onLayout] = useCardSize();
  const user = data.user ?? {};
  const teams = data.teams?.length ? data.teams : user.team ? [{ name: user.team }] : [];
  const region = regionLine(data);
  return (
    <View onLayout={onLayout} style={styles.card}>
      <RiderCardBackdrop {...size} />
      <RiderCardShimmer delay={900} />
      <Row>
        <RiderPicture uri={user.avatarUrl} name={user.name} size={68} />
        <Counter value={postsCount} label="публикации" onPress={() => onCounter('posts')} />
        <Counter value={data.followers} label="подписчики" />
        <Counter value={data.summary?.outings} label="выезды" onPress={() => onCounter('outings')} />
      </Row>
      <Row>
        <Row grow>
          <Txt role="heading" kind="title" lines={1}>
            {user.name || 'Райдер'}
          </Txt>
          <ReadinessBattery readiness={data.readiness} />
        </Row>
        {user.number != null && user.number !== '' ? (
          <Txt kind="h1" weight="900" color={C.accTxt} style={styles.number}>
            {user.number}
          </Txt>
        ) : null}
      </Row>
      {teams.length ? (
        <Row wrap gap={6}>
          {teams.map((team, i) => (
            <TeamPill key={i} team={team} onPress={onTeamPress} />
          ))}
        </Row>
      ) : null}
      {region ? <Line icon="location-outline" text={region} /> : null}
      <Row>
        {data.isAmbassador === true ? <Pill small icon="star" color={C.gold} label="АМБАССАДОР" /> : null}
        <Txt kind="caption" weight="800" color={readable(C.gold)} style={styles.code}>
          {memberCode(user.ostraId)}
        </Txt>
      </Row>
      <SocialsRow socials={listOf(data.socials)} />
      {actions}
      {note ? <Line icon="people-outline" text={note} /> : null}
      <Facts data={data} />
    </View>
  );
}

const Counter = ({
  value,
  label,
  onPress,
}: {
  value?: number | null;
  label: string;
  onPress?: () => void;
}) => (
  <MaybeButton onPress={onPress} style={({ pressed }) => [styles.counter, pressed && styles.pressed]}>
    <Txt kind="title" weight="900" maxFontSizeMultiplier={1.3}>
      {value ?? 0}
    </Txt>
    <Txt kind="note" lines={1} maxFontSizeMultiplier={1.1}>
      {label}
    </Txt>
  </MaybeButton>
);

function TeamPill({ team, onPress }: { team: PassportTeam; onPress: (team: PassportTeam) => void }) {
  const pill = (
    <Pill
      outlined
      label={team.name ?? ''}
      icon={team.isPrimary ? 'shield' : 'shield-outline'}
      color={team.isPrimary ? C.pur : C.mu}
      style={styles.team}
    />
  );
  if (team.id == null) return pill;
  return (
    <Pressable role="button" hitSlop={{ top: 8, bottom: 8 }} onPress={() => onPress(team)}>
      {pill}
    </Pressable>
  );
}

const Line = ({ icon, text }: { icon: IconName; text: string }) => (
  <Row gap={5}>
    <Icon name={icon} size={14} color={C.mu2} />
    <Txt kind="note" color={C.mu} lines={1}>
      {text}
    </Txt>
  </Row>
);

function SocialsRow({ socials }: { socials: SocialLink[] }) {
  if (!socials.length) return null;
  return (
    <Column gap={6}>
      <Row wrap gap={10}>
        {socials.map((link, i) => {
          const social = signOf(link);
          return social ? (
            <Pressable
              key={i}
              role="link"
              aria-label={social.label}
              hitSlop={5}
              onPress={() => openExternal(link.url)}
              style={[
                styles.social,
                { borderColor: social.color + '38', backgroundColor: social.color + '14' },
              ]}
            >
              <SocialGlyph platform={social.key} size={17} />
            </Pressable>
          ) : null;
        })}
      </Row>
      {restrictionNotes(socials).map((note) => (
        <Txt key={note} kind="micro" weight="500" color={C.mu2}>
          {note}
        </Txt>
      ))}
    </Column>
  );
}

function Facts({ data }: { data: PassportStats }) {
  const facts = factsLine(data);
  const reach = reachItems(data);
  if (!facts && !reach.length) return null;
  return (
    <Column style={styles.facts}>
      {facts ? (
        <Txt kind="bodySm" weight="700" color={C.mu} lines={1}>
          {facts}
        </Txt>
      ) : null}
      {reach.length ? (
        <Row wrap style={styles.reach}>
          <Txt kind="label" color={C.mu2}>
            ЗА 90 ДНЕЙ
          </Txt>
          {reach.map(({ icon, sign = '', value, label }) => (
            <Line key={icon} icon={icon} text={`${sign}${value} ${label}`} />
          ))}
        </Row>
      ) : null}
    </Column>
  );
}

const styles = StyleSheet.create({
  card: { gap: 10, padding: 16, borderRadius: RIDER_CARD_RADIUS, overflow: 'hidden', backgroundColor: C.bg2 },
  counter: { flexGrow: 1, flexShrink: 1, minHeight: 48, alignItems: 'center', justifyContent: 'center' },
  pressed: { opacity: 0.6 },
  number: {
    flexShrink: 0,
    paddingHorizontal: 10,
    paddingVertical: 3,
    borderRadius: 9,
    borderWidth: 1.5,
    borderColor: C.acc,
  },
  team: { maxWidth: 186 },
  code: { letterSpacing: 1.6 },
  social: {
    width: 34,
    height: 34,
    borderRadius: 17,
    borderWidth: 1,
    alignItems: 'center',
    justifyContent: 'center',
  },
  facts: { paddingTop: 10, borderTopWidth: 1, borderTopColor: C.brd },
  reach: { columnGap: 12, rowGap: 5 },
});
