import { dropCache } from '@/core/api/client';
import { readFresh } from '@/core/api/readFresh';
import { write } from '@/core/api/write';

import { wantsAnother } from '../again';
import { type GarageSummary, type VehiclePayload } from '../records';
import { GARAGE } from '../useGarage';
import { MotoModal } from './MotoModal';

async function isInGarage({ publicName, vin }: VehiclePayload): Promise<boolean> {
  const { motorcycles } = await readFresh<GarageSummary>(GARAGE);
  return (motorcycles ?? []).some((moto) => moto.publicName === publicName && (moto.vin || null) === vin);
}

type AddVehicleModalProps = { visible: boolean; onAdded: () => Promise<unknown>; onClose: () => void };

/** The form of a new vehicle, which it puts into the garage. */
export function AddVehicleModal({ visible, onAdded, onClose }: AddVehicleModalProps) {
  async function add(payload: VehiclePayload, isRetry: boolean) {
    if (!isRetry || !(await isInGarage(payload)) || (await wantsAnother('техника'))) {
      await write.post(GARAGE, payload);
    }
    dropCache(GARAGE);
    await onAdded();
  }
  return <MotoModal visible={visible} showDelete={false} onSave={add} onClose={onClose} />;
}
