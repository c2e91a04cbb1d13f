import { own } from '@/core/ownKey';

export type DayKind = { label: string; ride?: true; race?: true };

/** The kinds of a day of a tour's programme, in the order in which the organiser is offered them. */
export const DAY_KIND: Record<string, DayKind> = {
  arrival: { label: 'Заезд' },
  ride: { label: 'День катания', ride: true },
  race: { label: 'Гонка', ride: true, race: true },
  rest: { label: 'Отдых' },
  departure: { label: 'Выезд' },
};

export const dayKindOf = (kind: string | null | undefined): DayKind | undefined => own(DAY_KIND, kind);
