import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { type Id, sameId } from '@/core/api/record';
import { write } from '@/core/api/write';
import { goToTab } from '@/core/links/goBack';
import { type VehicleRecord } from '@/garage/records';
import { GARAGE, useGarage } from '@/garage/useGarage';
import { vehiclesOf } from '@/garage/vehicles';
import { Button } from '@/ui/controls/Button';
import { Label, TextField } from '@/ui/form';
import { Icon } from '@/ui/Icon';
import { Column, Panel, Row } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { showToast, useAction } from '@/ui/sheets';
import { C, HUE } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { raceBikeName, readingOf, wholeHours } from './motorcycles';

type RaceMotoLogCardProps = {
  eventId: string;
  motorcycleId: Id | null | undefined;
  /** The registration has another motorcycle now: it is to be loaded anew. */
  onChanged: () => unknown;
};

/** After a race: on what it was ridden, and what that motorcycle's counter shows now. */
export function RaceMotoLogCard({ eventId, motorcycleId, onChanged }: RaceMotoLogCardProps) {
  const garage = useGarage();
  const [busy, run] = useAction();
  if (!garage.data && !garage.error) return null;
  if (!garage.data) {
    return (
      <Panel>
        <Txt color={C.mu}>Не удалось загрузить гараж</Txt>
        <Button look="plain" icon="refresh" label="Повторить" busy={garage.loading} onPress={garage.reload} />
      </Panel>
    );
  }

  const motorcycles = vehiclesOf(garage.data);
  // It may have been sold since the race.
  const chosen = garage.vehicles.find(({ id }) => sameId(id, motorcycleId));
  const pick = (id: string | null) =>
    run(async () => {
      await write.patch(apiPath`/events/${eventId}/registration/motorcycle`, { motorcycleId: id });
      await onChanged();
    });

  return (
    <Panel>
      <Row>
        <Icon name="motorbike" size={22} color={C.gold} />
        <Txt role="heading" kind="h2" grow lines={chosen ? 1 : undefined}>
          {chosen ? raceBikeName(chosen) : 'На каком мотоцикле выступали?'}
        </Txt>
        {chosen ? (
          <Button small look="link" label="сменить" disabled={busy} onPress={() => pick(null)} />
        ) : null}
      </Row>
      {chosen ? (
        <Reading key={chosen.id} eventId={eventId} vehicle={chosen} />
      ) : motorcycles.length ? (
        <Column gap={0} style={styles.list}>
          {motorcycles.map((one) => (
            <ListRow
              key={one.id}
              divided
              oneLine
              icon="motorbike"
              title={raceBikeName(one)}
              sub={`${wholeHours(one)} ч`}
              disabled={busy}
              onPress={() => pick(one.id)}
            />
          ))}
        </Column>
      ) : (
        <Button
          look="tinted"
          color={C.mu}
          label="В гараже пусто — добавить мотоцикл"
          style={styles.dashed}
          onPress={() => goToTab('/garage')}
        />
      )}
    </Panel>
  );
}

function Reading({ eventId, vehicle }: { eventId: string; vehicle: VehicleRecord }) {
  /** null while the editor is closed. */
  const [typed, setTyped] = useState<string | null>(null);
  const [written, setWritten] = useState<number | null>(null);
  const [saving, run] = useAction();

  if (written !== null) {
    return (
      <Row>
        <Icon name="checkmark-circle" size={18} color={HUE.green} />
        <Txt color={HUE.green} weight="700">{`Записано в гараж · ${written} ч`}</Txt>
      </Row>
    );
  }
  if (typed === null) {
    const open = () => setTyped(String(wholeHours(vehicle) || ''));
    return <Button color={C.gold} icon="time-outline" label="Зафиксировать моточасы" onPress={open} />;
  }

  const save = async () => {
    const hours = readingOf(typed);
    if (hours === null) return showToast('Введите показания моточасов');
    const path = apiPath`/events/${eventId}/race/log-moto-hours`;
    if (await run(() => write.post(path, { motorcycleId: vehicle.id, hours }), { drop: GARAGE }))
      setWritten(hours);
  };
  return (
    <>
      <Label style={styles.label}>Показания счётчика моточасов</Label>
      <Row>
        <TextField
          autoFocus
          aria-label="Показания счётчика моточасов"
          keyboardType="decimal-pad"
          placeholder="напр. 124"
          value={typed}
          onChangeText={setTyped}
          onSubmitEditing={save}
          style={styles.field}
        />
        <Txt color={C.mu}>ч</Txt>
      </Row>
      <Row>
        <Button look="plain" label="Отмена" disabled={saving} onPress={() => setTyped(null)} />
        <Button grow color={C.gold} label="Записать в гараж" busy={saving} onPress={save} />
      </Row>
    </>
  );
}

const styles = StyleSheet.create({
  list: { marginHorizontal: -14, marginBottom: -14 },
  dashed: { borderStyle: 'dashed' },
  label: { marginTop: 0, marginBottom: 0 },
  field: { flex: 1 },
});
