import { StyleSheet, View } from 'react-native';

import { dotted } from '@/core/text/names';
import { Bar } from '@/ui/Bar';
import { Column } from '@/ui/layout';
import { SmartImage } from '@/ui/media/SmartImage';
import { AppSheet } from '@/ui/sheets/AppSheet';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type Badge, fmtEarned, holdersText, progressOf, progressText, tierName } from './badge';
import { BadgeWords } from './BadgeWords';

export const BadgeSheet = ({ badge, onClose }: { badge: Badge | null; onClose: () => void }) => (
  <AppSheet visible={badge !== null} onClose={onClose} scroll>
    {badge ? <WholeBadge badge={badge} /> : null}
  </AppSheet>
);

function WholeBadge({ badge }: { badge: Badge }) {
  const earned = Boolean(badge.earned);
  const color = badge.tierColor || C.mu;
  const holders = holdersText(badge);
  return (
    <Column gap={10} style={styles.content}>
      <SmartImage
        uri={(earned && badge.iconEarnedUrl) || badge.iconUrl}
        fit="contain"
        style={[styles.picture, !earned && styles.faded]}
      />
      <View style={[styles.tier, { borderColor: color }]}>
        <Txt kind="label" color={color}>
          {dotted(tierName(badge), badge.categoryLabel)}
        </Txt>
      </View>
      <BadgeWords badge={badge} joke={earned} />
      {earned ? (
        <Txt kind="caption" color={C.mu}>
          Получен {fmtEarned(badge.earnedAt)}
        </Txt>
      ) : (
        <>
          <Bar
            share={Math.max(2, progressOf(badge)) / 100}
            label={badge.title}
            color={color}
            style={styles.bar}
          />
          <Txt kind="h2" style={T.text.num}>
            {progressText(badge)}
          </Txt>
        </>
      )}
      {holders ? (
        <Txt kind="note" center>
          {holders}
        </Txt>
      ) : null}
    </Column>
  );
}

const styles = StyleSheet.create({
  content: { alignItems: 'center', paddingHorizontal: 24, paddingVertical: 8 },
  picture: { width: 168, height: 168 },
  faded: { opacity: 0.6 },
  tier: { paddingHorizontal: 12, paddingVertical: 5, borderRadius: T.radius.pill, borderWidth: 1 },
  bar: { alignSelf: 'stretch', marginTop: 6 },
});
