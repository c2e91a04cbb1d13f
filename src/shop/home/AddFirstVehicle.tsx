/*
 * Invites the user to add a vehicle and owns the form that the button opens.
 */
import { useState } from 'react';

import { AddVehicleModal } from '@/garage/form/AddVehicleModal';
import { Button } from '@/ui/controls/Button';
import { Panel } from '@/ui/layout';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

/** The offer shows while the garage is empty. The form stays until it closes itself. */
export function AddFirstVehicle({ offered, onAdded }: { offered: boolean; onAdded: () => Promise<unknown> }) {
  // Kept apart from `offered`: the panel goes once the garage is no longer empty, while the modal
  // stays mounted until onClose sets this back to false.
  const [adding, setAdding] = useState(false);
  return (
    <>
      {offered ? (
        <Panel>
          <Txt color={C.mu}>Добавьте технику в гараж, и здесь появятся запчасти под вашу модель.</Txt>
          <Button label="Добавить технику" onPress={() => setAdding(true)} />
        </Panel>
      ) : null}
      <AddVehicleModal visible={adding} onAdded={onAdded} onClose={() => setAdding(false)} />
    </>
  );
}
