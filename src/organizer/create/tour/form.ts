import { addDays } from '@/core/time/civilDay';
import { zonedWallToUtcISO } from '@/core/time/zones';
import { type ExtraService } from '@/ui/form';

import { type Creation } from '../creation';
import { hasRegion, NOWHERE, pricedExtras, type Problem, soleClass, type Where, whole } from '../form';
import { attachRegulation, linkFields, type Links, NO_LINKS } from '../links/requests';
import { placeFields } from '../place/address';

const options = (labels: Record<string, string>) =>
  Object.entries(labels).map(([id, label]) => ({ id, label }));

export const TOUR_INCLUDED = options({
  stay: 'Проживание',
  food: 'Питание',
  transfer: 'Трансфер',
  mechanic: 'Поддержка механика',
  guide: 'Сопровождение гида',
  fuel: 'Топливо',
  wash: 'Мойка мотоцикла',
  merch: 'Сувенирная продукция',
  excursion: 'Экскурсии в день отдыха',
  spa: 'Баня, сауна, бассейн',
});

export const TOUR_EXTRAS = options({
  bike_rental: 'Прокатный мотоцикл',
  bike_delivery: 'Доставка техники',
  single_room: 'Индивидуальное проживание',
  single_transfer: 'Индивидуальный трансфер',
});

export const TOUR_REQUIREMENTS = options({
  ready_bike: 'Подготовленный мотоцикл',
  license: 'Водительское удостоверение категории А',
  water: 'Гидратор или запас воды',
  radio: 'Радиостанция',
  gear: 'Защитная экипировка',
});

export type ProgramDay = { title: string; description: string };

export type TourForm = Where &
  Links &
  Record<'title' | 'venue' | 'date' | 'days' | 'description' | 'guides', string> &
  Record<'price' | 'paymentCard' | 'places' | 'frequency' | 'condition', string> &
  Record<'included' | 'ownIncluded' | 'requirements' | 'requiredDocs', string[]> & {
    /** By the day's index. What was written for a day beyond the last is kept, in case the tour grows again. */
    program: Record<number, ProgramDay>;
    extras: ExtraService[];
  };

export const emptyTour = (): TourForm => ({
  ...NOWHERE,
  ...NO_LINKS,
  title: '',
  venue: '',
  date: '',
  days: '3',
  description: '',
  guides: '1',
  program: {},
  price: '',
  paymentCard: '',
  places: '',
  frequency: '',
  condition: '',
  included: [],
  ownIncluded: [],
  requirements: [],
  requiredDocs: [],
  extras: TOUR_EXTRAS.map((extra) => ({ ...extra, price: '' })),
});

export const daysOf = ({ days }: TourForm): number => whole(days) || 1;
export const endDateOf = (form: TourForm): string => form.date && addDays(form.date, daysOf(form) - 1);

export const programOf = (form: TourForm): ProgramDay[] =>
  Array.from({ length: daysOf(form) }, (_, i) => form.program[i] ?? { title: '', description: '' });

export function problemOf(form: TourForm): Problem | null {
  if (!form.title.trim()) return ['title', 'Без названия тур не опубликовать'];
  if (!hasRegion(form))
    return ['city', 'Укажите точку сбора или выберите регион — по нему определяется часовой пояс тура'];
  return form.date ? null : ['date', 'Укажите дату начала тура'];
}

export function tourPayload(form: TourForm) {
  const { timezone, price } = form;
  const endDate = endDateOf(form);
  const condition = form.condition.trim();
  return {
    title: form.title.trim(),
    type: 'TOUR',
    city: form.city.trim(),
    timezone,
    ...placeFields(form.location, form.venue),
    startDate: zonedWallToUtcISO(form.date, null, timezone),
    endDate: zonedWallToUtcISO(endDate, null, timezone),
    durationDays: daysOf(form),
    description: form.description.trim() || undefined,
    isPrivate: false,
    dailyProgram: programOf(form),
    includedServices: [
      ...TOUR_INCLUDED.filter(({ id }) => form.included.includes(id)).map((item) =>
        item.id === 'guide' ? { ...item, count: whole(form.guides) || 1 } : item,
      ),
      ...form.ownIncluded.map((label, i) => ({ id: `custom_inc_${i}`, label })),
    ],
    extraServices: pricedExtras(form.extras),
    requirements: [
      ...TOUR_REQUIREMENTS.filter(({ id }) => form.requirements.includes(id)).map((item) =>
        item.id === 'radio' ? { ...item, frequency: form.frequency } : item,
      ),
      ...(condition ? [{ id: 'comment', label: condition }] : []),
    ],
    classes: soleClass(form.places),
    requiredDocs: form.requiredDocs,
    priceTiers: price ? [{ name: 'Стоимость тура', price: whole(price), until: endDate }] : [],
    paymentMethod: price ? 'CARD' : undefined,
    paymentCard: (price && form.paymentCard.trim()) || undefined,
    ...linkFields(form),
  };
}

export async function createTour(creation: Creation, form: TourForm, publish: boolean, force = false) {
  const event = await creation.create(tourPayload(form), { force: force || undefined });
  await attachRegulation(creation, event.id, form.pendingFile);
  if (publish) await creation.publish(event);
  return event;
}
