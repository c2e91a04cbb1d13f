import { own } from '@/core/ownKey';
import { dotted } from '@/core/text/names';
import { plural } from '@/core/text/numbers';
import { type EventRecord } from '@/events/records/event';
import { type EventClass } from '@/events/records/race';
import { spotWord } from '@/events/vocabulary';
import { type IconName } from '@/ui/Icon';
import { C } from '@/ui/theme';

import { type Generation } from '../rules/days';

// What a rider who chooses a class is told of each.

const CLASS_ICONS: Record<string, IconName> = {
  NOVICE: 'leaf',
  BRONZE: 'medal',
  SILVER: 'medal',
  GOLD: 'medal',
  PRO: 'flame',
  MASTER: 'trophy',
  ELECTRO: 'flash',
};

export const classIcon = (code: string): IconName => own(CLASS_ICONS, code) ?? 'ribbon';

const FILLING = 0.7;
const NEARLY_FULL = 0.9;

/** A limit of 0 is a limit: such a class is full. */
export function placesOf({ maxRiders, registeredCount }: EventClass) {
  const limited = maxRiders != null;
  const places = maxRiders ?? 0;
  const taken = registeredCount ?? 0;
  const full = limited && taken >= places;
  const fill = places > 0 ? Math.min(1, taken / places) : 0;
  return { limited, places, taken, left: places - taken, full, fill, urgent: full || fill >= NEARLY_FULL };
}

/** Nothing while there is room enough. */
export function placesLine(cls: EventClass, generation: Generation): { text: string; color: string } | null {
  const { left, full, fill, urgent } = placesOf(cls);
  if (full) return generation === 1 ? { text: 'мест нет', color: C.acc } : null;
  if (fill < FILLING) return null;
  const lead = urgent && generation === 1 ? 'последние' : 'осталось';
  return { text: `${lead} ${left} ${spotWord(left)}`, color: urgent ? C.acc : C.gold };
}

/** "3 круга · лимит 1,5 ч" */
export function metaLine({ laps, timeBarMin }: EventClass, generation: Generation): string {
  const hours = String(Math.round((timeBarMin ?? 0) / 6) / 10);
  return dotted(
    laps != null && `${laps} ${plural(laps, 'круг', 'круга', 'кругов')}`,
    timeBarMin && `лимит ${generation === 1 ? hours : hours.replace('.', ',')} ч`,
  );
}

export const numberRange = ({ numberFrom, numberTo }: EventClass): string =>
  numberFrom == null ? '' : `#${numberFrom}–#${numberTo ?? ''}`;

export function freePlaces(cls: EventClass): string {
  const { limited, left } = placesOf(cls);
  return limited ? `свободно ${left}` : '';
}

/** Classes without a limit add nothing. */
export const capacityOf = ({ classes }: EventRecord): number =>
  (classes ?? []).reduce((sum, { maxRiders }) => sum + (maxRiders ?? 0), 0);

/** The organiser has only named them, and takes the entries elsewhere. */
export const areClassesOnlyNamed = ({ classes }: EventRecord): boolean =>
  Boolean(classes?.length && classes.every((one) => one.numberFrom == null && one.maxRiders == null));

export const classesToChangeTo = (classes: readonly EventClass[], ownId: string | null | undefined) =>
  classes.filter((one) => one.id !== ownId && !placesOf(one).full);
