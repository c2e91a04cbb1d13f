import { StyleSheet } from 'react-native';

import { listOf } from '@/core/api/record';
import { Pressable } from '@/platform/screen/Pressable';
import { IconButton } from '@/ui/controls/IconButton';
import { Icon } from '@/ui/Icon';
import { Column, Panel, Row, SectionTitle } from '@/ui/layout';
import { Note } from '@/ui/Note';
import { Pill } from '@/ui/Pill';
import { C, readable, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { AwardBadge } from '../badges/AwardBadge';
import { awardStyle } from '../badges/awardStyles';
import { BadgeIcon } from '../badges/BadgeIcon';
import { Shelf } from '../badges/Shelf';
import { type PassportAwards, type PassportStats, type ProAchievement } from '../records';
import { seasonTiles, sportChips } from './figures';

export function SeasonStrip({ data, isOwner }: { data: PassportStats; isOwner: boolean }) {
  const tiles = seasonTiles(data);
  if (!tiles.length) {
    return isOwner ? (
      <Note icon="sparkles" color={C.acc}>
        Запишите первую поездку — и сезон оживёт: километры, часы в седле и карта регионов
      </Note>
    ) : null;
  }
  return (
    <Row wrap>
      {tiles.map(({ icon, value, label }) => (
        <Panel key={icon} gap={0} style={styles.tile}>
          <Row>
            <Txt kind="display" grow lines={1} maxFontSizeMultiplier={1.2}>
              {value}
            </Txt>
            <Icon name={icon} size={18} color={C.acc} />
          </Row>
          <Txt kind="note">{label}</Txt>
        </Panel>
      ))}
    </Row>
  );
}

export function SportChips({ data }: { data: PassportStats }) {
  const chips = sportChips(data);
  if (!chips.length) return null;
  return (
    <Row wrap gap={6}>
      {chips.map(({ icon, color, value, label }) => (
        <Row key={icon} gap={5} style={styles.chip}>
          <Icon name={icon} size={14} color={color} />
          <Txt kind="bodySm" weight="900">
            {value}
          </Txt>
          <Txt kind="note" color={C.mu}>
            {label}
          </Txt>
        </Row>
      ))}
    </Row>
  );
}

/** `onEdit` is for the owner alone. */
export function ProShowcase({ list, onEdit }: { list: ProAchievement[]; onEdit?: () => void }) {
  if (!list.length) {
    return onEdit ? (
      <Pressable
        role="button"
        aria-label="Добавить свои достижения"
        onPress={onEdit}
        style={styles.invitation}
      >
        <Icon name="trophy-outline" color={C.gold} />
        <Txt kind="bodySm" color={C.mu} grow>
          Добавьте свои достижения — титулы и регалии увидят райдеры и бренды
        </Txt>
        <Icon name="add" color={C.gold} />
      </Pressable>
    ) : null;
  }
  return (
    <Panel style={styles.showcase}>
      <Row>
        <Pill small outlined icon="star" color={C.gold} label="PRO" />
        <Txt role="heading" kind="label" color={readable(C.gold)} grow>
          ДОСТИЖЕНИЯ РАЙДЕРА
        </Txt>
        {onEdit ? (
          <IconButton
            bare
            icon="pencil"
            label="Редактировать достижения"
            size={32}
            color={C.gold}
            onPress={onEdit}
          />
        ) : null}
      </Row>
      {list.map(({ title, desc }, i) => (
        <Row key={i} gap={10} style={[styles.entry, i > 0 && styles.divided]}>
          <Icon name="trophy" size={18} color={C.gold} />
          <Column grow gap={2}>
            <Txt kind="h2" weight="800">
              {title}
            </Txt>
            {desc ? (
              <Txt kind="bodySm" color={C.mu}>
                {desc}
              </Txt>
            ) : null}
          </Column>
        </Row>
      ))}
    </Panel>
  );
}

export function AwardsRow({ achievements }: { achievements?: PassportAwards | null }) {
  const earned = listOf(achievements?.earned);
  if (!earned.length) return null;
  return (
    <Column gap={6}>
      <SectionTitle>{`НАГРАДЫ · ${achievements?.earnedCount ?? earned.length} ИЗ ${achievements?.total ?? 0}`}</SectionTitle>
      <Shelf>
        {earned.map(({ key, label, iconUrl }) =>
          iconUrl ? (
            <BadgeIcon key={key} badge={{ title: label ?? '', iconUrl }} />
          ) : (
            <AwardBadge key={key} {...awardStyle(key)} label={label} sub="OSTRA.VELUND" size={88} />
          ),
        )}
      </Shelf>
    </Column>
  );
}

const styles = StyleSheet.create({
  tile: { flexGrow: 1, flexBasis: '40%' },
  chip: {
    paddingHorizontal: 10,
    paddingVertical: 6,
    borderRadius: T.radius.pill,
    borderWidth: 1,
    borderColor: C.brd,
    backgroundColor: C.bg2,
  },
  invitation: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    padding: 14,
    borderRadius: T.radius.lg,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: C.gold + '77',
  },
  showcase: { borderColor: C.gold + '44', backgroundColor: C.gold + '0f' },
  entry: { alignItems: 'flex-start' },
  divided: { paddingTop: 10, borderTopWidth: 1, borderTopColor: C.brd },
});
