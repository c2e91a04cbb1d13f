import { type SosAlert } from '@/ride/sos/alert';

import { seedAccounts } from './accounts';
import { EVENT } from './events';
import { minutesAgo } from './time';
import { trail } from './valley';

/** "RESOLVED" ones stay here, and are listed no more. */
export type SosRow = SosAlert & { eventId: string; reporterId: number };

/** The rider who has retired from today's race waits for the marshal. */
export function newSosCalls(): SosRow[] {
  const accounts = seedAccounts();
  const [rider, marshal] = [accounts[21]!, accounts[2]!];
  const { lat, lng } = trail('Чёртов трамплин').points[10]!;
  return [
    {
      id: 1,
      eventId: EVENT.race.today,
      type: 'SELF',
      status: 'ACKNOWLEDGED',
      created_at: minutesAgo(12),
      reporterId: rider.id,
      subject_name: rider.name,
      subject_phone: rider.phone,
      lat,
      lng,
      note: 'Утопил мотоцикл в броде, сам цел',
      acknowledged_by_name: marshal.name,
    },
  ];
}
