import { StyleSheet } from 'react-native';

import { dotted } from '@/core/text/names';
import { diffColorOf, diffOf } from '@/maps/difficulty';
import { Bar } from '@/ui/Bar';
import { Icon, type IconName } from '@/ui/Icon';
import { Column, Panel, Row } from '@/ui/layout';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { PlaceLine } from '../MapPage';
import { type CommunityTrack, type CommunityTrackDetail } from '../records';
import { rodeText } from '../words';
import { difficultySpread, feltDifficulty, trackFigures } from './facts';

export const TrackHead = ({ track }: { track: CommunityTrack }) => (
  <Column gap={4}>
    <Row gap={12}>
      <Txt role="heading" kind="title" grow>
        {track.title}
      </Txt>
      <Column style={[styles.level, { backgroundColor: diffColorOf(track.difficulty) }]}>
        <Txt kind="caption" weight="800" color={C.bg}>
          {diffOf(track.difficulty)?.label ?? '—'}
        </Txt>
      </Column>
    </Row>
    <PlaceLine text={dotted(track.region, track.author?.name)} />
  </Column>
);

/** The cells share the width by their texts: "1 ч 25 мин" needs more than a quarter of it. */
export const TrackFigures = ({ track }: { track: CommunityTrack }) => (
  <Panel flush style={styles.figures}>
    {trackFigures(track).map(({ label, value }, i) => (
      <Column key={label} gap={2} style={[styles.figure, i > 0 && styles.divided]}>
        <Txt kind="h2" weight="800" lines={1} maxFontSizeMultiplier={1.2}>
          {value}
        </Txt>
        <Txt kind="note" maxFontSizeMultiplier={1.2}>
          {label}
        </Txt>
      </Column>
    ))}
  </Panel>
);

const Verdict = ({ icon, color, text }: { icon: IconName; color: string; text: string }) => (
  <Row gap={5}>
    <Icon name={icon} size={15} color={color} />
    <Txt kind="bodySm" weight="600">
      {text}
    </Txt>
  </Row>
);

export const Verdicts = ({
  track: { reviews, aggRating, aggDifficulty, rides },
}: {
  track: CommunityTrack;
}) =>
  reviews ? (
    <Row wrap style={styles.verdicts}>
      {aggRating ? <Verdict icon="star" color={C.gold} text={aggRating.toFixed(1)} /> : null}
      {aggDifficulty ? <Verdict icon="speedometer-outline" {...feltDifficulty(aggDifficulty)} /> : null}
      <Verdict icon="people-outline" color={C.mu} text={rodeText(rides ?? 0)} />
    </Row>
  ) : null;

export function DifficultySpread({ votes }: { votes: CommunityTrackDetail['difficultyDist'] }) {
  const levels = difficultySpread(votes);
  if (!levels.length) return null;
  return (
    <Panel gap={8}>
      <Txt role="heading" kind="bodySm" weight="700">
        Сложность по мнению сообщества
      </Txt>
      {levels.map(({ difficulty, count, share }) => {
        const label = diffOf(difficulty)?.label ?? '—';
        const color = diffColorOf(difficulty);
        return (
          <Row key={difficulty}>
            <Txt kind="caption" color={color} style={styles.name}>
              {label}
            </Txt>
            <Bar share={share} label={label} color={color} height={8} least={3} style={styles.bar} />
            <Txt kind="caption" color={C.mu} style={styles.count}>
              {count}
            </Txt>
          </Row>
        );
      })}
    </Panel>
  );
}

const styles = StyleSheet.create({
  level: { paddingHorizontal: 10, paddingVertical: 5, borderRadius: T.radius.sm },
  figures: { flexDirection: 'row', paddingVertical: 12 },
  figure: { flexGrow: 1, flexShrink: 1, alignItems: 'center', paddingHorizontal: 6 },
  divided: { borderLeftWidth: 1, borderLeftColor: C.brd },
  verdicts: { columnGap: 16, paddingHorizontal: 2 },
  name: { width: 72 },
  bar: { flex: 1 },
  count: { minWidth: 20, textAlign: 'right' },
});
