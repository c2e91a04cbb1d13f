import { useState } from 'react';

import { api, dropCache } from '@/core/api/client';
import { MotoModal } from '@/garage/form/MotoModal';
import { type VehiclePayload } from '@/garage/records';
import { GARAGE } from '@/garage/useGarage';
import { Button } from '@/ui/controls/Button';
import { Panel } from '@/ui/layout';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

/** The offer shows while the garage is empty. The form stays until it closes itself. */
export function AddFirstVehicle({ offered, onAdded }: { offered: boolean; onAdded: () => Promise<unknown> }) {
  const [adding, setAdding] = useState(false);
  async function add(payload: VehiclePayload) {
    await api.post(GARAGE, payload);
    dropCache(GARAGE);
    await onAdded();
  }
  return (
    <>
      {offered ? (
        <Panel>
          <Txt color={C.mu}>Добавьте технику в гараж, и здесь появятся запчасти под вашу модель.</Txt>
          <Button label="Добавить технику" onPress={() => setAdding(true)} />
        </Panel>
      ) : null}
      <MotoModal visible={adding} showDelete={false} onSave={add} onClose={() => setAdding(false)} />
    </>
  );
}
