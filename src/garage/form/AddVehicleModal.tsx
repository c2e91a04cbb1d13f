import { arrivalsAt } from '@/core/api/arrived';
import { api, dropCache } from '@/core/api/client';
import { readFresh } from '@/core/api/readFresh';
import { listOf } from '@/core/api/record';
import { write } from '@/core/api/write';
import { another } from '@/ui/sheets/another';

import { type GarageSummary, type VehiclePayload } from '../records';
import { GARAGE } from '../useGarage';
import { MotoModal } from './MotoModal';

type AddVehicleModalProps = { visible: boolean; onAdded: () => Promise<unknown>; onClose: () => void };

/** The form of a new vehicle, which it puts into the garage. */
export function AddVehicleModal({ visible, onAdded, onClose }: AddVehicleModalProps) {
  async function add(payload: VehiclePayload, isRetry: boolean) {
    await arrivalsAt(GARAGE)({
      what: payload,
      send: () => write.post(GARAGE, payload),
      read: async () => listOf((await readFresh<GarageSummary>(GARAGE)).motorcycles),
      before: isRetry ? undefined : api.peek<GarageSummary>(GARAGE)?.motorcycles,
      isIt: ({ publicName, vin }) => publicName === payload.publicName && (vin || null) === payload.vin,
      isRetry,
      wantsAnother: isRetry && another('техника'),
    });
    dropCache(GARAGE);
    await onAdded();
  }
  return <MotoModal visible={visible} showDelete={false} onSave={add} onClose={onClose} />;
}
