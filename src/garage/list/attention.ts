import { dueState } from '../due';
import { type VehicleRecord } from '../records';
import { isOpen } from '../serviceRequest';

export type AttentionKind = 'warn' | 'info';

/** An overdue work comes before a request that runs, or that has come to nothing. */
export function attentionOf(vehicle: VehicleRecord): AttentionKind | null {
  if (dueState(vehicle).overdue.length > 0) return 'warn';
  const status = vehicle.serviceRequest?.status;
  return isOpen(status) || status === 'DECLINED' || status === 'EXPIRED' ? 'info' : null;
}
