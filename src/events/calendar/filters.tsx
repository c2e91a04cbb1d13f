import { router } from 'expo-router';
import { StyleSheet } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { Button } from '@/ui/controls/Button';
import { IconButton } from '@/ui/controls/IconButton';
import { Icon } from '@/ui/Icon';
import { Column, Row } from '@/ui/layout';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type Grid, modeOf, rangeLabel } from './period';

// What stands below the grid: the period when one is chosen, else the region.

export const PeriodRow = ({ grid, onReset }: { grid: Grid; onReset: () => void }) => (
  <Column>
    {modeOf(grid) === 'week' ? (
      <Row gap={6} style={styles.line}>
        <Icon name="calendar-outline" size={14} color={C.mu2} />
        <Txt kind="note">Показана одна неделя. {rangeLabel(grid)}</Txt>
      </Row>
    ) : null}
    <Row style={styles.line}>
      <Txt role="heading" kind="label" color={C.text} grow>
        {rangeLabel(grid)}
      </Txt>
      <Button small look="tinted" icon="close" label="Все даты" onPress={onReset} />
    </Row>
  </Column>
);

type FilterRowProps = { region: string | null; onChoose: () => void; onClear: () => void };

export function FilterRow({ region, onChoose, onClear }: FilterRowProps) {
  const color = region ? C.accTxt : C.mu;
  return (
    <Row>
      <Row grow gap={0} style={[styles.chip, region ? styles.chosen : null]}>
        <Pressable role="button" onPress={onChoose} style={[styles.press, styles.wide]}>
          <Icon name="location-outline" size={16} color={color} />
          <Txt kind="bodySm" weight="700" color={color} lines={1} grow>
            {region ?? 'Все регионы'}
          </Txt>
          {region ? null : <Icon name="chevron-down" size={16} color={C.mu2} />}
        </Pressable>
        {region ? (
          <IconButton bare icon="close" label="Сбросить регион" color={color} onPress={onClear} />
        ) : null}
      </Row>
      <Pressable
        role="button"
        onPress={() => router.navigate('/tracks-map?layer=events')}
        style={[styles.chip, styles.press]}
      >
        <Icon name="map-outline" size={16} color={C.mu} />
        <Txt kind="bodySm" weight="700" color={C.mu}>
          Карта
        </Txt>
      </Pressable>
    </Row>
  );
}

const styles = StyleSheet.create({
  line: { paddingLeft: 2 },
  chip: {
    minHeight: 46,
    borderRadius: T.radius.md,
    borderWidth: 1,
    borderColor: C.brd,
    backgroundColor: C.bg2,
  },
  chosen: { borderColor: C.acc + '55' },
  press: { flexDirection: 'row', alignItems: 'center', gap: 6, paddingHorizontal: 12 },
  wide: { flex: 1, minHeight: 44 },
});
