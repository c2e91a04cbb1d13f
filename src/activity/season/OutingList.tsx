import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';

import { eventMeta } from '@/events/vocabulary';
import { VehicleIcon } from '@/garage/VehicleIcon';
import { Button } from '@/ui/controls/Button';
import { Icon } from '@/ui/Icon';
import { Column, Panel, Row } from '@/ui/layout';
import { IconTile, ListRow } from '@/ui/ListRow';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type DateFilter, filterOutings, outingPath, outingSub } from './outings';
import { type ActivityOuting } from './records';

type OutingListProps = {
  days: ActivityOuting[];
  season: string;
  filter: DateFilter | null;
  rowCount: number;
  importing: boolean;
  onImport: () => void;
  onPick: (filter: DateFilter) => void;
  onMore: () => void;
};

export function OutingList({
  days,
  season,
  filter,
  rowCount,
  importing,
  onImport,
  onPick,
  onMore,
}: OutingListProps) {
  const { all, title } = filterOutings(days, season, filter);
  return (
    <Column>
      <Row wrap style={styles.head}>
        <Txt role="heading" kind="label" color={C.mu} style={styles.title}>
          {title} · {all.length}
        </Txt>
        {filter ? (
          <Button
            small
            look="link"
            label="сбросить"
            spoken="Сбросить фильтр по дате"
            onPress={() => onPick(filter)}
          />
        ) : null}
        <Button
          small
          look="tinted"
          icon="cloud-upload-outline"
          label="Загрузить поездку"
          spoken="Загрузить поездку из файла"
          busy={importing}
          onPress={onImport}
        />
      </Row>
      {all.length ? null : (
        <Txt color={C.mu2} center style={styles.none}>
          Выездов не было
        </Txt>
      )}
      {all.slice(0, rowCount).map((outing, i) => (
        <OutingRow key={`${outingPath(outing)} ${i}`} outing={outing} season={season} />
      ))}
      {all.length > rowCount ? (
        <Button look="plain" label={`Показать ещё · осталось ${all.length - rowCount}`} onPress={onMore} />
      ) : null}
    </Column>
  );
}

function OutingRow({ outing, season }: { outing: ActivityOuting; season: string }) {
  const { icon, color } = eventMeta(outing.type);
  const path = outingPath(outing);
  const byWatch = outing.source === 'WATCH' || outing.withWatch;
  return (
    <Panel flush>
      <ListRow
        oneLine
        title={outing.title ?? ''}
        sub={outingSub(outing, season)}
        left={
          <View>
            <IconTile icon={icon} color={color} size={40} />
            {outing.vehicleType ? (
              <View style={styles.vehicle}>
                <VehicleIcon type={outing.vehicleType} size={16} />
              </View>
            ) : null}
          </View>
        }
        beside={byWatch ? <Icon name="watch-outline" size={14} color={C.mu} label="С часов" /> : null}
        onPress={path ? () => router.navigate(path) : undefined}
      />
      <View style={[styles.edge, { backgroundColor: color }]} />
    </Panel>
  );
}

const styles = StyleSheet.create({
  head: { marginTop: 6, paddingLeft: 2, justifyContent: 'flex-end' },
  // On a phone, what also shrank would keep the buttons from wrapping.
  title: { flexGrow: 1, flexShrink: 0 },
  none: { paddingVertical: 22 },
  edge: { position: 'absolute', top: 0, bottom: 0, left: 0, width: 3 },
  vehicle: {
    position: 'absolute',
    right: -6,
    bottom: -5,
    padding: 2,
    borderRadius: 10,
    backgroundColor: C.bg2,
  },
});
