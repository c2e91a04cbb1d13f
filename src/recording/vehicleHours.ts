import { apiPath } from '@/core/api/apiPath';
import { api, dropCache } from '@/core/api/client';
import { type Id } from '@/core/api/record';

/** Adds a ride's engine hours to a vehicle. Then the phone forgets them. */
export async function postVehicleHours(motoId: Id, body: object): Promise<void> {
  await api.handOver(apiPath`/garage/${motoId}/log-outing`, body);
  dropCache('/garage');
  // Read again while there is a network: the next ride may have none, and takes its vehicles from this reply.
  api.get('/garage').catch(() => {});
}
