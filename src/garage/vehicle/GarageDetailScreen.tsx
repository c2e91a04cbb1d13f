import { useLocalSearchParams } from 'expo-router';
import { useCallback, useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useGoBack } from '@/core/links/goBack';
import { dotted } from '@/core/text/names';
import { Button } from '@/ui/controls/Button';
import { IconButton } from '@/ui/controls/IconButton';
import { Column, Row } from '@/ui/layout';
import { Screen, ScreenList } from '@/ui/screen';
import { Spinner } from '@/ui/Spinner';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { BrandTile } from '../brand/BrandTile';
import { ExpensesPane } from '../journal/ExpensesPane';
import { type HistoryRow, historyRows } from '../journal/history';
import { HistoryPane } from '../journal/HistoryPane';
import { TimelineRow } from '../journal/TimelineRow';
import { WearCard } from '../plan/WearCard';
import { type VehicleRecord } from '../records';
import { RequestBanner } from '../request/RequestBanner';
import { bikeName } from '../vehicles';
import { vehicleLabel, vehicleTypeOf } from '../vehicleTypes';
import { vehicleActions } from './actions';
import { BookTabs } from './BookTabs';
import { readingNote, type Tab, tabOf } from './figures';
import { HoursCard } from './HoursCard';
import { SchedulePane } from './SchedulePane';
import { useSheets } from './useSheets';
import { useVehicle } from './useVehicle';
import { VehicleSheet } from './VehicleSheet';

/** A tab's content is at least this high, so that the page does not jump when the tabs switch. */
const PANE_HEIGHT = 320;
/** A reading's row, the lowest of the timeline. */
const ROW_HEIGHT = 48;

const keyOf = ({ key }: HistoryRow) => key;

function Title({ moto }: { moto?: VehicleRecord | null }) {
  const type = vehicleTypeOf(moto);
  return (
    <Row grow gap={10}>
      <BrandTile brand={moto?.brand} model={moto?.model} vehicleType={type} size={34} />
      <Column grow gap={0}>
        <Txt role="heading" kind="h1" lines={1} maxFontSizeMultiplier={1.3}>
          {bikeName(moto)}
        </Txt>
        <Txt kind="caption" color={C.mu2} lines={1} maxFontSizeMultiplier={1.3}>
          {dotted(vehicleLabel(type), moto?.year, moto?.is_default && 'основная')}
        </Txt>
      </Column>
    </Row>
  );
}

type Params = { id: string; tab?: string; request?: string; edit?: string };

function VehiclePage({ id, tab: askedTab, request, edit }: Params) {
  const vehicle = useVehicle(id);
  const { moto, hours, history } = vehicle;
  const sheets = useSheets(vehicle, { request, edit });
  const goBack = useGoBack('/garage');
  const [tab, setTab] = useState(tabOf(askedTab));

  const items = tab === 'history' ? history.data?.items : null;
  const rows = useMemo(() => historyRows(items ?? []), [items]);
  const renderRow = useCallback(
    ({ item }: { item: HistoryRow }) => <TimelineRow row={item} motoId={id} />,
    [id],
  );

  const addRecord = () => sheets.open({ name: 'journal' });

  function manage() {
    if (!moto) void vehicle.load();
    sheets.open({ name: 'manage' });
  }

  function showTab(next: Tab) {
    if (next === 'history' && tab !== next) void history.reload();
    setTab(next);
  }

  async function attachPlan(plan: string) {
    await vehicleActions(vehicle, sheets.close).attachPlan(plan);
    setTab('schedule');
  }

  if (!vehicle.isSettled) {
    return (
      <Screen bare>
        <Spinner size="large" style={styles.waiting} />
      </Screen>
    );
  }

  // The page is one virtual list: a history of years is its rows, and all else its head.
  const head = (
    <Column gap={12}>
      <HoursCard
        hours={hours}
        note={readingNote(history.data, hours)}
        onRecord={() => sheets.open({ name: 'hours' })}
      />
      {vehicleTypeOf(moto) === 'SNOW' ? null : (
        <WearCard records={vehicle.records} hours={hours} purchaseMileage={moto?.purchaseMileage} />
      )}
      <Button
        icon="build"
        label="Обратиться в сервис (СТО)"
        spoken="Обратиться в сервис"
        onPress={() => sheets.open({ name: 'request' })}
      />
      <BookTabs tab={tab} onChange={showTab} />
      <Column gap={12} style={!rows.length && styles.pane}>
        {tab === 'schedule' ? (
          <SchedulePane vehicle={vehicle} onAttach={attachPlan} open={sheets.open} />
        ) : tab === 'analytics' ? (
          <ExpensesPane expenses={vehicle.expenses} hours={hours} onAddRecord={addRecord} />
        ) : (
          <>
            {vehicle.request ? <RequestBanner request={vehicle.request} /> : null}
            <HistoryPane history={history} onRetry={() => void vehicle.load()} onAddRecord={addRecord} />
          </>
        )}
      </Column>
    </Column>
  );
  const filler = rows.length ? Math.max(0, PANE_HEIGHT - (rows.length + 1) * ROW_HEIGHT) : 0;

  return (
    <Screen
      title={<Title moto={moto} />}
      onBack={goBack}
      right={<IconButton icon="ellipsis-horizontal" label="Управление техникой" onPress={manage} />}
    >
      <ScreenList
        gap={0}
        data={rows}
        keyExtractor={keyOf}
        renderItem={renderRow}
        showsVerticalScrollIndicator={false}
        ListHeaderComponent={head}
        ListFooterComponent={<View style={{ height: filler + 16 }} />}
      />
      <VehicleSheet key={sheets.opening} vehicle={vehicle} sheets={sheets} onDeleted={goBack} />
    </Screen>
  );
}

/** One vehicle: its hours, its wear and its service book. */
export function GarageDetailScreen() {
  const params = useLocalSearchParams<Params>();
  return <VehiclePage key={params.id} {...params} />;
}

const styles = StyleSheet.create({
  waiting: { flex: 1 },
  pane: { minHeight: PANE_HEIGHT },
});
