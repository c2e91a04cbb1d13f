import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { type Id } from '@/core/api/record';
import { write } from '@/core/api/write';
import { useApi } from '@/core/load/useApi';
import { type GarageSummary, type VehicleRecord } from '@/garage/records';
import { GARAGE } from '@/garage/useGarage';
import { motoName, vehiclesOf } from '@/garage/vehicles';
import { Button } from '@/ui/controls/Button';
import { ChipRow } from '@/ui/controls/ChipRow';
import { FormSheet, TextField } from '@/ui/form';
import { Icon } from '@/ui/Icon';
import { Column, Panel, Row } from '@/ui/layout';
import { showToast, useAction } from '@/ui/sheets';
import { C, readable } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { proposedReading, proposedVehicle, typedReading } from './hours';

const GARAGE_AGE_MS = 60_000;

type RideHoursReminderProps = {
  rideId?: Id | null;
  /** Logged already; 0 counts. */
  motoHours?: number | null;
  motorcycleId?: Id | null;
  durationS?: number | null;
  onSaved: () => void;
};

/** Offers to carry a ride's time over to a vehicle's counter, until that has been done. */
export function RideHoursReminder({
  rideId,
  motoHours,
  motorcycleId,
  durationS,
  onSaved,
}: RideHoursReminderProps) {
  const isDue = Boolean(rideId) && motoHours == null;
  const garage = useApi<GarageSummary>(isDue ? GARAGE : null, { maxAgeMs: GARAGE_AGE_MS, onFocus: false });
  const [entry, setEntry] = useState<{ vehicleId: string; text: string } | null>(null);
  const [busy, run] = useAction();
  const vehicles = vehiclesOf(garage.data);
  const proposed = proposedVehicle(vehicles, motorcycleId);
  if (!proposed) return null;

  const choose = (vehicle: VehicleRecord) =>
    setEntry({ vehicleId: String(vehicle.id), text: proposedReading(vehicle, durationS) });

  async function save() {
    if (!entry) return;
    const hours = typedReading(entry.text);
    if (hours === null) return showToast('Моточасы. Укажите число — текущее значение счётчика.');
    const log = () => write.post(apiPath`/garage/${entry.vehicleId}/log-outing`, { hours, rideId });
    if (!(await run(log, { phrase: 'записать моточасы', drop: GARAGE }))) return;
    setEntry(null);
    showToast('Моточасы записаны в гараж.');
    onSaved();
  }

  return (
    <Panel gap={6} style={styles.card}>
      <Row gap={10}>
        <Icon name="speedometer-outline" size={22} color={readable(C.gold)} />
        <Txt weight="700" grow>
          Моточасы не записаны
        </Txt>
        <Button
          small
          label="Записать"
          spoken="Записать моточасы этой поездки"
          onPress={() => choose(proposed)}
        />
      </Row>
      <Txt kind="note" color={C.mu}>
        Укажите, на чём ездили, — гараж посчитает наработку и вовремя напомнит о ТО.
      </Txt>
      <FormSheet
        title="На чём катались?"
        visible={entry !== null}
        onClose={() => setEntry(null)}
        submitLabel="Записать в гараж"
        onSubmit={save}
        busy={busy}
      >
        <Column style={styles.vehicles}>
          <ChipRow
            items={vehicles.map((vehicle) => ({ key: String(vehicle.id), label: motoName(vehicle) }))}
            value={entry?.vehicleId ?? null}
            onChange={(key) => choose(proposedVehicle(vehicles, key) ?? proposed)}
          />
        </Column>
        <TextField
          label="Моточасы сейчас"
          keyboardType="decimal-pad"
          placeholder="0"
          value={entry?.text ?? ''}
          onChangeText={(text) => setEntry((now) => now && { ...now, text })}
        />
        <Txt kind="note" style={styles.hint}>
          Мы прибавили время этой поездки к счётчику. Если на приборе другое число — впишите его.
        </Txt>
      </FormSheet>
    </Panel>
  );
}

const styles = StyleSheet.create({
  card: { borderColor: C.gold + '44', backgroundColor: C.gold + '0f' },
  vehicles: { marginHorizontal: -16, marginBottom: 12 },
  hint: { marginBottom: 8 },
});
