import { type Id, type Sent } from '@/core/api/record';
import { own } from '@/core/ownKey';
import { dotted } from '@/core/text/names';
import { counted } from '@/core/text/numbers';
import { C } from '@/ui/theme';

import { type TeamStandings } from '../records';
import { BLUE } from '../vocabulary';

/** GET /teams/:id/stats. The figures are shown as they come. */
export type ActivityTotals = Sent<{ motoHours: number; distanceKm: number; rides: number; tracks: number }>;

/** An event that `riders` of the members took part in. `own`: the community's own ride. */
export type RosterEvent = { id: Id } & Sent<{
  type: string;
  date: string;
  title: string;
  city: string;
  riders: number;
  own: boolean;
}>;

const KINDS = {
  RACE: { label: 'гонка', color: C.gold },
  TOUR: { label: 'тур', color: C.pur },
  TRAINING: { label: 'тренировка', color: BLUE },
  FRIENDLY: { label: 'выезд', color: C.acc },
};
export const kindOf = ({ type }: RosterEvent) => own(KINDS, type) ?? KINDS.FRIENDLY;

export const seasonLine = ({ season, me }: TeamStandings): string =>
  `сезон ${season ?? ''} · ${me?.riders ?? 0} в зачёте · ${counted(me?.events ?? 0, 'этап', 'этапа', 'этапов')}`;

export const eventLine = ({ city, riders }: RosterEvent): string =>
  dotted(city, riders && `${counted(riders, 'участник', 'участника', 'участников')} из состава`);
