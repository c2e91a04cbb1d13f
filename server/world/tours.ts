/*
 * Supplies the terms of a tour and the state of its bookings. `tourTerms` derives the dates,
 * nights, program and payment deadline from the start, the length and the place. `withTourStates`
 * lays tour fields over booking rows made elsewhere and, for one tour, a different state on each
 * of the first twelve. Both draw on the same fee and extras, but the sums owed are written out by
 * hand, so a change of price has to be carried into them.
 */
import { type EventRecord } from '@/events/records/event';
import { type Booking } from '@/events/records/registration';
import { type TourProgramDay } from '@/events/records/tour';

import { PDF, photo } from './media';
import { at, dayIn, minutesAgo } from './time';

// What a seeded tour offers, and how far each of its riders has got with the booking.

const FEE = 28_000;
/**
 * The offer and the bookings both use these objects, so their ids and prices agree. With the fee
 * they make the sums in `states`: 28 000 + 18 000 + 6000 = 52 000 for a rented motorcycle and a
 * single room.
 */
const RENT = { id: 'rent', label: 'Аренда мотоцикла', price: 18_000 };
/**
 * The price is also written as text in the room options of `tourTerms`; the two have to change
 * together.
 */
const SINGLE = { id: 'single', label: 'Одноместный номер', price: 6000 };
const DELIVERY = { id: 'delivery', label: 'Доставка техники', price: 4500 };

const day = (title: string, kind: string, start: string, km: string, description: string) => ({
  title,
  kind,
  start,
  km,
  description,
});
const FIRST = day(
  'Заезд и разминка',
  'arrival',
  '14:00',
  '25',
  'Заселение, брифинг и круг вокруг озера. Вечером баня.',
);
const LAST = day(
  'Старая узкоколейка',
  'departure',
  '09:30',
  '45',
  'По насыпи до кордона, обед на базе и разъезд.',
);
/**
 * Taken from the top, as many as fit between the first day and the last.
 */
const BETWEEN = [
  day('Через хребет', 'ride', '09:00', '85', 'Курумник, два брода и подъём на Чёрную скалу. Обед у костра.'),
  day('Медвежьи болота', 'ride', '09:00', '70', 'Гати и лесовозные колеи. Заправка из машины сопровождения.'),
];
/**
 * Made for two to four days: three give the first, one from between and the last. The days are
 * copied, so that editing the program of one tour does not reach the constants the others are
 * built from.
 */
const programOf = (days: number): TourProgramDay[] =>
  [FIRST, ...BETWEEN.slice(0, days - 2), LAST].map((one) => ({ ...one }));

/**
 * `startsIn` is in days from now, and the last day is counted in: three days starting in 10 end in
 * 12, with two nights, and payment is due in 3. The 12 slots are repeated in the only class, as
 * its numbers and its limit.
 */
export const tourTerms = (startsIn: number, days: number, place: string): Omit<EventRecord, 'id'> => ({
  description: 'Хребты, старые лесовозные дороги и баня каждый вечер. Вещи едут в машине сопровождения.',
  endDate: at(startsIn + days - 1, 0),
  totalSlots: 12,
  classes: [{ id: 'seats', name: 'NOVICE', numberFrom: 1, numberTo: 12, maxRiders: 12, laps: 1 }],
  skillLevel: 'INTERMEDIATE',
  priceTiers: [{ name: 'Стоимость', price: FEE, until: null }],
  paymentMethod: 'CARD',
  paymentCard: 'СБП +7 900 000-00-02, Марина Б.',
  paymentDue: dayIn(startsIn - 7),
  dailyProgram: programOf(days),
  includedServices: [
    { id: 'guide', label: 'Гид' },
    { id: 'stay', label: 'Ночёвки', count: days - 1 },
    { id: 'food', label: 'Питание' },
    { id: 'spa', label: 'Баня' },
  ],
  extraServices: [
    { ...RENT, cap: 3, note: 'Beta Xtrainer 250, топливо включено' },
    { ...SINGLE, cap: 2 },
    { ...DELIVERY, note: 'Из Челябинска и обратно' },
  ],
  requirements: [
    { id: 'gear', label: 'Защитная экипировка' },
    { id: 'water', label: 'Гидратор или запас воды' },
    { id: 'radio', label: 'Радиостанция', frequency: '433.075' },
  ],
  tourInfo: {
    cover: photo('peaks').url,
    base: place,
    baseNote: `${place} · Южный Урал`,
    tagline: 'Туда, где кончаются дороги',
    levelNote: 'Опыт в эндуро — от одного сезона. Трудные места можно объехать с гидом.',
    highlights: [
      { title: 'Катание', text: 'Хребты и броды с двумя гидами' },
      { title: 'Налегке', text: 'Вещи и топливо везёт машина' },
      { title: 'Отдых', text: 'Баня на берегу каждый вечер' },
    ],
    notIncluded: ['Дорога до базы', 'Запчасти и работа механика'],
    stay: {
      name: 'База «Кордон»',
      about: 'Рубленые дома на берегу озера. Завтрак с 7:30, ужин с 19:00. Заезд с 12:00, выезд до 18:00.',
      photo: photo('sunset').url,
      options: [
        {
          title: 'Двухместный номер',
          text: 'Две кровати, душ',
          price: 'Входит в стоимость',
          photo: photo('wood').url,
        },
        { title: 'Одноместный номер', text: 'Окна на озеро', price: '+6 000 ₽', photo: photo('meadow').url },
      ],
      amenities: ['Баня', 'Мойка мотоциклов', 'Сушилка для экипировки'],
    },
  },
});

/**
 * Only the fields that differ from the row. Without the `id`, a state cannot give a booking
 * another identity.
 */
type State = Omit<Booking, 'id'>;

/**
 * Whatever the status, the paper is there, except for `MISSING`, which has no file.
 */
const insurance = (status: string): State => ({
  docs: [{ status, document: { type: 'INSURANCE', fileUrl: status === 'MISSING' ? null : PDF.url } }],
});
/**
 * Paying too much is still `PAID`, as with 27 000 for 25 000; half of 52 000 is `UNPAID`. There is
 * no status between the two.
 */
const owes = (paymentAmount: number, paidAmount = 0): State => ({
  paymentAmount,
  paidAmount,
  paymentStatus: paidAmount >= paymentAmount ? 'PAID' : 'UNPAID',
});
/**
 * Goes with `owes` and nothing paid: the receipt is sent, but the sum stays unpaid while it is
 * pending.
 */
const RECEIPT: State = { paymentDocStatus: 'PENDING', paymentDocUrl: PDF.url };

/** By the order of the bookings. What is not said: admitted, paid, the insurance accepted. */
const states = (): State[] => [
  { staffNote: 'Поселить с Кириллом, едут одной машиной' },
  { tourExtras: [DELIVERY], ...owes(32_500, 32_500) },
  { tourExtras: [RENT, SINGLE], ...owes(52_000, 26_000), staffNote: 'Аллергия на орехи' },
  { ...owes(FEE), ...RECEIPT },
  { ...owes(FEE), ...insurance('MISSING') },
  {
    personalDiscount: { kind: 'PCT', value: 10, note: 'Третий тур с нами' },
    personalDiscountRub: 2800,
    ...owes(25_200, 25_200),
  },
  { amountManual: true, ...owes(25_000, 27_000), ...insurance('PENDING') },
  { tourExtras: [RENT], ...owes(46_000, 10_000), paymentDocStatus: 'REJECTED', ...insurance('REJECTED') },
  {},
  { status: 'PENDING', createdAt: minutesAgo(30 * 60), tourExtras: [DELIVERY], ...owes(32_500), ...RECEIPT },
  {
    status: 'PENDING',
    reappliedAt: minutesAgo(140),
    prevRejectReason: 'Не хватает документов',
    ...owes(FEE),
    ...insurance('PENDING'),
  },
  { status: 'REJECTED', rejectReason: 'Не подходит класс или уровень', ...owes(FEE) },
];

/** A tour's bookings have no start numbers. Those of the tour that is `filling` are in every state. */
export function withTourStates<Row extends Booking>(
  event: EventRecord,
  rows: Row[],
  filling: boolean,
): Row[] {
  // Rows of other events go back as they came, the same array.
  if (event.type !== 'TOUR') return rows;
  // Built anew on each call, so the times in it count back from now.
  const byPlace = states();
  // The accepted insurance comes first, so a state with `docs` of its own replaces it. Past the
  // twelfth booking there is no state to spread, and the accepted insurance is what remains.
  const stateOf = (i: number): State => {
    const state = { ...insurance('APPROVED'), ...byPlace[i] };
    // Only a document that exists gets an id: the fourth booking, with `i` = 3, has 603.
    const docs = state.docs?.map((doc) => (doc.status === 'MISSING' ? doc : { ...doc, documentId: 600 + i }));
    return { ...state, docs };
  };
  // The order of the spreads matters: the empty extras override the row, and the state overrides
  // both. When the tour is not `filling`, spreading `false` adds nothing, and the row keeps its
  // own status and payment.
  return rows.map((row, i) => ({
    ...row,
    startNumber: null,
    tourFee: FEE,
    tourExtras: [],
    ...(filling && stateOf(i)),
  }));
}
