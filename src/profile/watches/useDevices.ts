import { leavesNothing, useApi } from '@/core/load/useApi';

import { type DeviceList, devicesOf, type WatchKind } from './devices';

/** The linked watches of one kind: null until the first read has ended, none after one that failed. */
export function useDevices(kind: WatchKind) {
  const query = useApi<DeviceList>('/devices');
  const { data, loadedAt, reload } = query;
  return {
    list: leavesNothing(query) ? [] : data ? devicesOf(data, kind) : null,
    loadedAt,
    load: reload,
  };
}
export type Devices = ReturnType<typeof useDevices>;
