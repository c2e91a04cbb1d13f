/*
 * Builds the calendar and the registrations that go with it, all dated relative to today. The
 * makers `race`, `tour`, `training` and `friendly` add the defaults of their type and hand over to
 * `event`, which fills in the common fields; `season` lists the results. `newEvents` then derives
 * the entries of each row: `admitted` makes them all paid and accepted, `atTheDesk` and `owing`
 * set a few back to unpaid, and `withTourStates` has the last word. Accounts, clubs and course
 * points are tied to events by bare ids, so renumbering here has to be followed there.
 */
import { type EventRecord, type InviteStatus } from '@/events/records/event';
import { type Attendance } from '@/events/records/outing';
import { type Booking } from '@/events/records/registration';

import { riders } from './accounts';
import { PDF, photo } from './media';
import { at, dayIn, ZONE } from './time';
import { tourTerms, withTourStates } from './tours';
import { placeAt, trail } from './valley';

export type StaffRole = 'organizer' | 'moderator' | 'marshal' | 'guide';

/**
 * `staff` and `invites` are required, and `event` supplies both, so they can be indexed by account
 * without a check. The other additions may be absent.
 */
export type EventRow = EventRecord & {
  /** Account → what it does there. */
  staff: Record<number, StaffRole>;
  /** Account → its answer to the invitation. */
  invites: Record<number, InviteStatus>;
  /** Whose club has invited; else the organiser has. */
  invitingClubId?: string;
  /** Club → who has called it, and when. */
  clubInvites?: Record<string, { by: number; at: string }>;
  /**
   * Account → whether it came: `rode` carries the kilometres, `manual` has none, and `no` is an
   * absence.
   */
  attendance?: Record<number, Attendance>;
  /** Who has asked to be reminded of it. */
  watchers?: number[];
  clientRequestId?: string;
};
/**
 * Seeded ids are joined from event and account, such as "204-25", so an account can stand only
 * once in an event's list of entrants.
 */
export type RegistrationRow = Booking & { eventId: string; userId: number };

/** The events that other seeds and the walks name: one of each type before, on and after its day. */
export const EVENT = {
  race: { today: '201', ahead: '204', past: '205' },
  friendly: { today: '202', ahead: '206', past: '207' },
  training: { today: '208', ahead: '203', past: '209' },
  tour: { today: '210', ahead: '211', past: '212' },
} as const;

/**
 * A region, although it fills the `city` of an event; the settlement goes into `address`.
 */
const HOME = 'Челябинская область';
/** Days from today, the hour of the start, and how many days it lasts. */
type When = [days: number, hour: number, durationDays?: number];

/**
 * The common base of every seeded event. `rest` is spread last and the merge is shallow: a `staff`
 * given there replaces the default organiser instead of joining it, which is why today's race
 * names account 2 again beside its marshals.
 */
function event(
  id: string,
  type: string,
  title: string,
  [days, hour, durationDays = 1]: When,
  place: string,
  rest: Partial<EventRow>,
): EventRow {
  // The pin is that of the named place unless `rest` brings its own coordinates, as today's race
  // does.
  const { lat, lng } = placeAt(place);
  // Over once its last day lies before today. One day starting yesterday gives -1 + 1 = 0,
  // finished; one starting today gives 1, not finished; the tour that began yesterday for four
  // days gives 3. Only FINISHED and PUBLISHED come from here, so an event under way gets ACTIVE
  // through `rest`.
  const isOver = days + durationDays <= 0;
  // Spreading `false` adds nothing, so a race has no `meetingTime`; for the others hour 9 becomes
  // "09:00".
  return {
    id,
    type,
    title,
    city: HOME,
    address: place,
    locationLat: lat,
    locationLng: lng,
    timezone: ZONE,
    status: isOver ? 'FINISHED' : 'PUBLISHED',
    startDate: at(days, hour),
    durationDays,
    ...(type !== 'RACE' && { meetingTime: `${String(hour).padStart(2, '0')}:00` }),
    staff: { 2: 'organizer' },
    invites: {},
    ...rest,
  };
}

/**
 * A class id is the event's id followed by 1, 2 or 3, so race 201 has 2011 to 2013. The routes of
 * the course build the same ids by hand, so the order of the names must not change. Start numbers
 * fall by a hundred per class and do not overlap: 301–399, 201–299, 101–199. The early price ends
 * seven days before the start, the usual one on the day itself.
 */
const race = (id: string, title: string, when: When, place: string, rest: Partial<EventRow> = {}) =>
  event(id, 'RACE', title, when, place, {
    description:
      'Кольцевая трасса по лесу: каменные реки, два брода и затяжной подъём. Для «Бронзы» — объезды.',
    classes: ['BRONZE', 'SILVER', 'GOLD'].map((name, i) => ({
      id: `${id}${i + 1}`,
      name,
      maxRiders: 20,
      laps: i + 1,
      numberFrom: 301 - i * 100,
      numberTo: 399 - i * 100,
    })),
    priceTiers: [
      { name: 'Ранняя', price: 3500, until: dayIn(when[0] - 7) },
      { name: 'Обычная', price: 4500, until: dayIn(when[0]) },
    ],
    requiredDocs: [{ type: 'INSURANCE' }],
    regulation: { kind: 'FILE', ...PDF },
    ...rest,
  });

/**
 * `when[2]` may be left out, and the default of one day is repeated here because `event` applies
 * its own only after these terms are made.
 */
const tour = (id: string, title: string, when: When, place: string, rest: Partial<EventRow> = {}) =>
  event(id, 'TOUR', title, when, place, {
    ...tourTerms(when[0], when[2] ?? 1, place),
    staff: { 7: 'organizer', 19: 'guide' },
    ...rest,
  });

/**
 * Ten places are written three times, in `totalSlots`, `maxRiders` and the number range; change
 * them together. The class id "seats" is the same in every training, so it identifies a class only
 * together with the event.
 */
const training = (id: string, title: string, when: When, place: string, rest: Partial<EventRow> = {}) =>
  event(id, 'TRAINING', title, when, place, {
    totalSlots: 10,
    skillLevel: 'BEGINNER',
    priceTiers: [{ name: 'Стоимость', price: 2500, until: null }],
    classes: [{ id: 'seats', name: 'NOVICE', numberFrom: 1, numberTo: 10, maxRiders: 10, laps: 1 }],
    description:
      'Разбираем одно упражнение за другим: показ, десять повторов, видео. Мотоцикл и защита — свои.',
    paymentCard: '2200 0000 0000 0002',
    paymentNote: 'Тренировка, ваша фамилия',
    extraServices: [{ id: 'rent', label: 'Аренда мотоцикла', price: 4000 }],
    outingInfo: {
      cover: photo('climb').url,
      tagline: 'Три часа практики, разбор по видео',
      rows: [
        { title: 'Длительность', text: '3 часа' },
        { title: 'С собой', text: 'Вода, перекус, полный бак' },
      ],
    },
    ...rest,
  });

/**
 * Used for the default friendly route and for the pin of event 206, which stands on the first
 * point of the loop, so line and meeting place agree.
 */
const bearLoop = () => trail('Медвежья петля');

/**
 * Sets neither classes nor price tiers, so `admitted` makes no registrations for these rides:
 * their riders are found in `invites`.
 */
const friendly = (id: string, title: string, when: When, place: string, rest: Partial<EventRow>) =>
  event(id, 'FRIENDLY', title, when, place, {
    isPrivate: true,
    description: 'Лесные дороги, пара бродов и видовая точка. На сложных местах ждём всех.',
    outingInfo: {
      cover: photo('meadow').url,
      tagline: 'Спокойным темпом, никого не бросаем',
      rows: [{ title: 'Топливо', text: 'На 60 км' }],
      levels: ['Лайт', 'Бронза'],
    },
    chatLinks: [{ kind: 'TELEGRAM', url: 'chat.example/taganay' }],
    friendlyRoute: bearLoop(),
    ...rest,
  });

/** What fills the calendar around the named events: type, title, days from today, region. */
const OTHERS = [
  [race, 'Зимний спринт', 6, 'Свердловская область'],
  [training, 'Стойка и баланс', 8, HOME],
  [race, 'Каменный пояс', 15, 'Республика Башкортостан'],
  [tour, 'Три хребта', 18, 'Республика Башкортостан'],
  [training, 'Торможение и спуски', 22, 'Свердловская область'],
  [race, 'Кубок Таганая, финал', 29, HOME],
  [race, 'Лешачий кросс', 36, 'Пермский край'],
  [tour, 'По старой узкоколейке', 43, HOME],
  [training, 'Броды без утопленников', 50, HOME],
  [race, 'Шиханы', 57, 'Республика Башкортостан'],
  [race, 'Ночная гонка', 64, 'Свердловская область'],
  [tour, 'К истокам Юрмаша', 78, 'Пермский край'],
  [race, 'Кубок Таганая, 1-й этап', -75, HOME],
  [training, 'Первый раз в лесу', -48, 'Свердловская область'],
] as const;

/**
 * Ids must stay unique over the named events (201–212), the fillers, which take 220 to 233 by
 * their position in `OTHERS`, and the imported 240. A filler inserted in the middle therefore
 * renumbers those after it. The club id "11" is written out because `clubs.ts` already imports
 * from here, and importing `CLUB` back would close a circle.
 */
const season = (): EventRow[] => [
  race(EVENT.race.today, 'Кубок Таганая, 3-й этап', [0, 9, 2], 'Ключегорск', {
    status: 'ACTIVE',
    raceV2: true,
    // The paddock stands by the first day's course.
    locationLat: 55.2462,
    locationLng: 59.7525,
    hasQualification: true,
    qualificationDate: at(-1),
    qualificationTimeFrom: '14:00',
    qualificationTimeTo: '18:00',
    staff: { 2: 'organizer', 3: 'marshal', 37: 'marshal', 38: 'marshal' },
  }),
  race(EVENT.race.ahead, 'Чёртов трамплин', [12, 10, 2], 'Таймас', {
    raceV2: true,
    hasQualification: true,
    qualificationDate: at(11),
    qualificationTimeFrom: '14:00',
    qualificationTimeTo: '18:00',
    staff: { 2: 'organizer', 3: 'marshal', 4: 'moderator' },
    discounts: { female: { enabled: true, percent: 50 }, child: { enabled: true, maxAge: 16, percent: 100 } },
    paymentCard: '2200 0000 0000 0002',
    paymentNote: 'Трамплин, фамилия и номер',
    outingInfo: {
      cover: photo('stones').url,
      tagline: 'Два дня по камням и корням',
      rows: [
        { title: 'Круг', text: '14 км, набор 620 м' },
        { title: 'Парк', text: 'Открыт с вечера накануне квалификации: вода, мойка, столовая' },
      ],
    },
  }),
  race(EVENT.race.past, 'Кубок Таганая, 2-й этап', [-28, 9], 'Воскресенка'),
  friendly(EVENT.friendly.today, 'Вечерний круг на Чёрную скалу', [0, 18], 'Сухой Дол', {
    staff: { 4: 'organizer' },
    invites: { 2: 'GOING', 5: 'PENDING', 10: 'GOING', 12: 'MAYBE' },
  }),
  friendly(EVENT.friendly.ahead, 'Медвежья петля и шашлыки', [5, 10], 'Черемшанка', {
    staff: { 6: 'organizer' },
    locationLat: bearLoop().points[0]!.lat,
    locationLng: bearLoop().points[0]!.lng,
    invites: { 1: 'PENDING', 8: 'GOING', 9: 'GOING', 13: 'GOING', 22: 'MAYBE', 26: 'DECLINED' },
  }),
  friendly(EVENT.friendly.past, 'Разведка за Байрамкулем', [-9, 11], 'Байрамкуль', {
    staff: { 6: 'organizer' },
    invitingClubId: '11',
    invites: { 1: 'GOING', 8: 'GOING', 13: 'GOING' },
    attendance: { 1: { kind: 'rode', km: 42.5 }, 8: { kind: 'manual' }, 13: { kind: 'no' } },
  }),
  training(EVENT.training.today, 'Колеи и корни', [0, 15], 'Таймас', {
    status: 'ACTIVE',
    staff: { 6: 'organizer' },
    skillLevel: 'ALL',
  }),
  training(EVENT.training.ahead, 'Подъёмы и брёвна с Мариной', [3, 11], 'Ключегорск'),
  training(EVENT.training.past, 'Разворот на месте', [-16, 11], 'Ключегорск', { skillLevel: 'ADVANCED' }),
  tour(EVENT.tour.today, 'Юрмашская кругосветка', [-1, 9, 4], 'Старая Пристань', { status: 'ACTIVE' }),
  tour(EVENT.tour.ahead, 'Тропа семи братьев', [24, 9, 3], 'Озёрный Лог', {
    staff: { 2: 'organizer', 6: 'guide', 25: 'guide' },
    requiredDocs: [{ type: 'INSURANCE' }],
  }),
  tour(EVENT.tour.past, 'Золотая осень', [-60, 9, 3], 'Архиповка'),
  ...OTHERS.map(([make, title, days, city], i) =>
    make(String(220 + i), title, [days, 10, make === tour ? 3 : 1], 'Верхняя Тургайка', {
      city,
      staff: { 7: 'organizer' },
    }),
  ),
  event('240', 'RACE', 'Гран-при Сибири', [32, 10], 'Красный Плёс', {
    city: 'Иркутская область',
    timezone: 'Asia/Irkutsk',
    staff: {},
    origin: 'IMPORT',
    externalSourceUrl: 'https://calendar.example/siberia',
    classes: ['NOVICE', 'PRO', 'Ветераны'].map((name, i) => ({ id: `240${i + 1}`, name })),
    chatLinks: [{ kind: 'TELEGRAM', url: 'https://t.me/ostra_example_siberia' }],
    priceTiers: [{ name: 'Стартовый взнос', price: 5000, until: null }],
  }),
];

/**
 * The position in a list decides the class and start number, so inserting an account shifts
 * everyone after it. Events not listed get the fallback of `admitted`.
 */
const ENTRANTS: Record<string, number[]> = {
  [EVENT.race.today]: [5, ...riders(8, 36)],
  [EVENT.race.ahead]: riders(9, 27),
  [EVENT.race.past]: [1, ...riders(8, 30)],
  [EVENT.training.today]: riders(37, 40),
  [EVENT.training.ahead]: [1, 8, 12, 26, 27, 36],
  [EVENT.training.past]: [1, 9, 14, 15],
  [EVENT.tour.today]: [15, 16, 28, 35, 38],
  [EVENT.tour.ahead]: riders(10, 21),
  [EVENT.tour.past]: [1, 10, 11, 18, 20, 24],
};

/**
 * The price filter applies to the fallback only: a listed event keeps its entrants regardless. For
 * an unlisted one the remainder by 7 varies the size of the field: 220 leaves 3, so it asks for
 * `riders(20, 23)`.
 */
const admitted = (row: EventRow): RegistrationRow[] =>
  (ENTRANTS[row.id] ?? riders(20, 20 + (Number(row.id) % 7)).filter(() => row.priceTiers)).map(
    (userId, i) => {
      // Deals entrants out to the classes in turn. In a race with three classes, index 4 lands in
      // SILVER, and the number 201 + floor(4 / 3) is 202; the divisor 3 matches the count of
      // classes, which keeps numbers distinct within each. Without classes this is undefined and
      // the three class fields are left out.
      const raceClass = row.classes?.[i % row.classes.length];
      // The price of the first tier, whatever the date: 3500 for a race. Without tiers it is 0.
      const fee = row.priceTiers?.[0]?.price ?? 0;
      return {
        id: `${row.id}-${userId}`,
        eventId: row.id,
        userId,
        status: 'ADMITTED',
        createdAt: at(-90),
        paymentAmount: fee,
        paidAmount: fee,
        paymentStatus: 'PAID',
        ...(raceClass && {
          classId: raceClass.id,
          class: { name: raceClass.name },
          startNumber: raceClass.numberFrom! + Math.floor(i / 3),
        }),
      };
    },
  );

/** The last three to enter the coming race still wait at the moderator's desk. */
function atTheDesk(entry: RegistrationRow): RegistrationRow {
  const { eventId, userId } = entry;
  // Entries of other events and of lower accounts pass through as the same object.
  if (eventId !== EVENT.race.ahead || userId < 25) return entry;
  // The id follows from the account, 525 and 526, so the two policies can be told apart.
  const policy = {
    documentId: 500 + userId,
    status: 'PENDING',
    document: { type: 'INSURANCE', fileUrl: PDF.url },
  };
  // Three cases for the desk: 25 has a policy and a receipt to check, 26 a policy only, and 27 has
  // not sent the insurance. `paymentAmount` is kept from the entry, so the fee is still known.
  return {
    ...entry,
    status: 'PENDING',
    paidAmount: 0,
    paymentStatus: 'UNPAID',
    docs: [userId === 27 ? { status: 'MISSING', document: { type: 'INSURANCE' } } : policy],
    ...(userId === 25 && { paymentDocStatus: 'PENDING', paymentDocUrl: PDF.url }),
  };
}

/** Two of today's trainees still owe the fee, and one of them has sent a receipt. */
const owing = (entry: RegistrationRow): RegistrationRow =>
  entry.eventId === EVENT.training.today && entry.userId >= 39
    ? {
        ...entry,
        paidAmount: 0,
        paymentStatus: 'UNPAID',
        ...(entry.userId === 39 && { paymentDocStatus: 'PENDING', paymentDocUrl: PDF.url }),
      }
    : entry;

/**
 * Registrations are made from the finished rows, so classes and prices agree with them.
 * `atTheDesk` and `owing` touch different events and could swap places, but both need the paid
 * entries of `admitted` first. `deleted` counts removals for `newEventId`: with the 27 seeded rows
 * the next id is 327, and whoever takes a row out has to raise the counter, or the sum falls back
 * to an id already used.
 */
export function newEvents() {
  const rows = season();
  return {
    rows,
    deleted: 0,
    registrations: rows.flatMap((row) =>
      withTourStates(row, admitted(row).map(atTheDesk).map(owing), row.id === EVENT.tour.ahead),
    ),
    /** "event account scope" of every consent to be seen. */
    consents: new Set<string>(),
  };
}

/** The id of a deleted event is not given out again. */
export const newEventId = ({ events }: { events: ReturnType<typeof newEvents> }): string =>
  String(300 + events.rows.length + events.deleted);
