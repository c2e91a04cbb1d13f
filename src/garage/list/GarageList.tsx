/*
 * Shows the garage as a scrolling list and holds the form for adding a vehicle. GarageList takes
 * the data and its load state from useGarage, chooses between placeholder, failure notice and
 * content, and passes the content to Lines. Adding a vehicle and answering a transfer both end in
 * `reload`, so the list is fetched again instead of being patched here.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { type ApiError } from '@/core/api/client';
import { LoadFailed } from '@/ui/LoadFailed';
import { ShimmerList } from '@/ui/lux';
import { FadeInUp } from '@/ui/motion/FadeInUp';
import { Reveal } from '@/ui/motion/Reveal';
import { ScreenScroll } from '@/ui/screen';
import { useErrorToast } from '@/ui/screen/useErrorToast';

import { AddVehicleModal } from '../form/AddVehicleModal';
import { type GarageSummary } from '../records';
import { useGarage } from '../useGarage';
import { AddTile, EmptyGarage } from './adding';
import { AccessBanner, OfflineNote, RequestsBanner } from './notices';
import { TransferCard } from './TransferCard';
import { VehicleRow } from './VehicleRow';

/**
 * Delay between neighbouring rows. Rows stop at 5 * 70 = 350 ms and the add tile at 420 ms, so a
 * long list does not keep its end waiting.
 */
const STAGGER_MS = 70;

type GarageListProps = {
  /** Opens the form when it turns true. */
  autoAdd?: boolean;
  /** In place of the list's own form. */
  onAddMoto?: () => void;
};

/** The rider's vehicles, and what waits for an answer. It scrolls by itself, and minds the dock of the tab that it is in. */
export function GarageList({ autoAdd = false, onAddMoto }: GarageListProps) {
  const { data, error, loading, refreshing, loadedAt, reload, refresh } = useGarage();
  const [adding, setAdding] = useState(autoAdd);
  const [askedToAdd, setAskedToAdd] = useState(autoAdd);
  // Reacts to a change of the prop during render, and the stored copy must be updated or this
  // would repeat without end. Only a turn to true opens the form: closing it while `autoAdd` stays
  // true does not reopen it, and a turn to false does not close it.
  if (askedToAdd !== autoAdd) {
    setAskedToAdd(autoAdd);
    if (autoAdd) setAdding(true);
  }

  // Over a list that is shown, a refusal is a toast and a lost connection a note.
  const failure = data ? (error as ApiError | null) : null;
  // A failure with a status goes to the toast; one without leads to the offline note. With no data
  // `failure` is null, and LoadFailed takes over.
  useErrorToast(failure?.status ? failure : null);

  return (
    <>
      <Reveal ready={data !== undefined || !loading || refreshing} placeholder={placeholder}>
        <ScreenScroll
          gap={10}
          onRefresh={() => refresh().catch(() => {})}
          contentContainerStyle={styles.column}
        >
          {failure && !failure.status ? <OfflineNote since={loadedAt} /> : null}
          {data ? (
            <Lines garage={data} onAdd={onAddMoto ?? (() => setAdding(true))} onChanged={reload} />
          ) : (
            <LoadFailed
              title="Гараж не загрузился"
              sub="Проверьте интернет и потяните экран вниз."
              onRetry={reload}
            />
          )}
        </ScreenScroll>
      </Reveal>
      <AddVehicleModal visible={adding} onAdded={reload} onClose={() => setAdding(false)} />
    </>
  );
}

type LinesProps = { garage: GarageSummary; onAdd: () => void; onChanged: () => Promise<void> };

/**
 * Missing lists count as empty. A waiting transfer is enough to show the add tile: the empty state
 * needs both lists to have nothing.
 */
function Lines({ garage, onAdd, onChanged }: LinesProps) {
  const vehicles = garage.motorcycles ?? [];
  const transfers = garage.incomingTransfers ?? [];
  return (
    <>
      <AccessBanner access={garage.serviceAccess} />
      <RequestsBanner count={garage.serviceRequests?.incoming ?? 0} />
      {transfers.map((offer) => (
        <TransferCard key={offer.id} offer={offer} onAnswered={onChanged} />
      ))}
      {vehicles.map((vehicle, n) => (
        <FadeInUp key={vehicle.id} delay={Math.min(n, 5) * STAGGER_MS}>
          <VehicleRow vehicle={vehicle} />
        </FadeInUp>
      ))}
      {vehicles.length + transfers.length > 0 ? (
        <FadeInUp delay={Math.min(vehicles.length, 6) * STAGGER_MS}>
          <AddTile onAdd={onAdd} />
        </FadeInUp>
      ) : (
        <EmptyGarage onAdd={onAdd} />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  column: { paddingTop: 16 },
  placeholder: { paddingHorizontal: 16, paddingTop: 12 },
});

/**
 * Built once as the module loads, so it must stay below `styles`, which it reads at once.
 * GarageList can stand above it because it reads it only when rendering.
 */
const placeholder = (
  <View style={styles.placeholder}>
    <ShimmerList count={3} height={76} />
  </View>
);
