import { apiPath } from '@/core/api/apiPath';
import { useLastDefined } from '@/core/load/previous';
import { useApi } from '@/core/load/useApi';
import { useErrorToast } from '@/ui/screen/useErrorToast';

import { isDueSoon } from '../due';
import { type VehicleHistory } from '../journal/history';
import { type FullVehicle } from '../records';
import { type RequestReason, type ServiceRequest } from '../serviceRequest';
import { GARAGE_AGE_MS } from '../useGarage';
import { bannerRequest, engineHours } from './figures';

const NONE: never[] = [];

/** All that the vehicle's screen reads, at its opening and at every return. Only the vehicle's own failure is told. */
export function useVehicle(id: string) {
  const query = useApi<FullVehicle>(apiPath`/garage/${id}?full=1`, { maxAgeMs: GARAGE_AGE_MS });
  const history = useApi<VehicleHistory>(apiPath`/garage/${id}/history`);
  const requests = useApi<{ requests?: ServiceRequest[] }>(apiPath`/service/requests?box=mine&moto=${id}`);

  useErrorToast(query.error);

  const full = useLastDefined(query.data?.motorcycle ? query.data : undefined);
  const counters = full?.counters ?? NONE;
  const works = full?.reminders?.reminders ?? NONE;
  const dueWorks = works.filter((work) => isDueSoon(work));

  /** The history too: it holds the last reading, without which new hours would look like hours of no date. */
  const load = async () => void (await Promise.all([query.reload(), history.reload()]));

  return {
    id,
    isSettled: Boolean(query.data ?? query.error),
    moto: full?.motorcycle,
    counters,
    hours: engineHours(counters),
    works,
    dueWorks,
    disabled: full?.reminders?.disabled ?? NONE,
    inferred: full?.reminders?.inferred,
    records: full?.service?.records ?? NONE,
    expenses: full?.expenses ?? {},
    reason: (dueWorks.length ? 'TO' : 'REPAIR') as RequestReason,
    request: bannerRequest(requests.data?.requests),
    history,
    load,
  };
}

export type Vehicle = ReturnType<typeof useVehicle>;
