import { listOf } from '@/core/api/record';

import { type EventViewer } from '../records/event';

type Rooms = EventViewer['rooming'];

/** Night 0 is the one after the first day. A room without nights is for every night. */
export const roomForNight = (rooms: Rooms, night: number): NonNullable<Rooms>[number] | undefined =>
  listOf(rooms).find(({ nights }) => !nights?.length || nights.includes(night));
