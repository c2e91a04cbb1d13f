/*
 * Builds the garage that the world starts with. Diaries go through the functions of book.ts, so
 * counters, due hours and entries agree with one another without being written by hand. Other
 * accounts then get a plain vehicle made from their `bike`. Requests, the transfer, grants and the
 * order come last as finished rows, which point at diary vehicles and owners by fixed ids.
 */
import { seedAccounts } from '../accounts';
import { PROVIDER } from '../providers';
import { at, dayIn, minutesAgo } from '../time';
import { addVehicle, attachPlan, hoursOf, ofVehicle, takeReading, writeEntry } from './book';
import { diaries, type Diary, type Hand, VEHICLE } from './diaries';
import { emptyGarage, type EntryRow, type Garage, type RequestRow } from './rows';

export { VEHICLE } from './diaries';

const MECHANIC = 4;
/** The rider whose garage is empty. */
const ON_FOOT = 40;

const HANDS: Record<Hand, Pick<EntryRow, 'executor' | 'executorName'>> = {
  self: { executor: 'SELF' },
  mechanic: { executor: 'MECHANIC', executorName: 'Олег Сорокин' },
  workshop: { executor: 'SERVICE', executorName: 'Мотосервис «Колено»' },
};

function replay(garage: Garage, { ownerId, vehicle: fields, plan, lines }: Diary): void {
  const vehicle = addVehicle(garage, ownerId, fields);
  // The plan has to come before the lines, since jobs look for their works among the rows attached
  // here.
  if (plan) attachPlan(garage, vehicle, plan[0], dayIn(-plan[1]));
  for (const line of lines) {
    if (line.length === 3) {
      takeReading(garage, vehicle, line[1], `Поездка: ${line[2]}`, at(-line[0], 17));
      continue;
    }
    const [daysAgo, category, what, partsCost, laborCost, by = 'self'] = line;
    // `[what].flat()` makes a list of either form. A description equals no `planKey`, so such a
    // job fulfils no works and moves no due hours.
    const works = ofVehicle(garage.works, vehicle).filter(({ planKey }) => [what].flat().includes(planKey!));
    const description = typeof what === 'string' ? what : works.map(({ title }) => title).join(', ');
    // `hoursOf` gives the total as replayed so far. The Yamaha's first oil job is thus written at
    // 56.2 hours, and `settleEntry` moves the next one to 66.2.
    const done = { date: dayIn(-daysAgo), motoHoursAtService: hoursOf(vehicle), ...HANDS[by] };
    const ids = works.map(({ id }) => id);
    writeEntry(garage, vehicle, { ...done, category, description, partsCost, laborCost }, ids);
  }
}

const requests = (): RequestRow[] => [
  {
    id: '501',
    number: 41,
    motoId: VEHICLE.inService,
    ownerId: 1,
    mechanicUserId: MECHANIC,
    status: 'ACCEPTED',
    reason: 'REPAIR',
    createdAt: at(-2, 10),
    works: [],
    unseenBy: [1],
    plannedAt: dayIn(2),
    priceEstimate: 3500,
    partsMode: 'MECHANIC',
    comment: 'Глохнет на холостых, когда прогреется. Похоже на карбюратор.',
    executorNote: 'Привозите к десяти, за день управлюсь.',
    events: [
      { status: 'NEW', at: at(-2, 10), by: 'owner' },
      { status: 'ACCEPTED', at: at(-1, 19), by: 'executor' },
    ],
  },
  {
    id: '502',
    number: 42,
    motoId: VEHICLE.twoStroke,
    ownerId: 2,
    mechanicUserId: MECHANIC,
    status: 'NEW',
    reason: 'PREP_RACE',
    createdAt: minutesAgo(95),
    works: [],
    unseenBy: [MECHANIC],
    plannedAt: dayIn(4),
    partsMode: 'SELF',
    comment: 'Перед этапом: проверить подшипники колёс и поставить новые муссы.',
    events: [{ status: 'NEW', at: minutesAgo(95), by: 'owner' }],
  },
];

export function newGarage(): Garage {
  const garage = emptyGarage();
  for (const diary of diaries()) replay(garage, diary);
  // Everybody else has what the cast says that they ride.
  for (const { id, bike } of seedAccounts().slice(2)) {
    const [brand, ...model] = bike.split(' ');
    // Year and hours come from the id, so they are the same at every start: account 10 gets 2021
    // and 370 % 190 = 180 hours.
    const fields = { brand, model: model.join(' '), year: 2018 + (id % 7), purchaseMileage: (id * 37) % 190 };
    if (id !== ON_FOOT) addVehicle(garage, id, fields);
  }
  garage.requests = requests();
  // The vehicle stays with account 6 here; the row only offers it to account 1.
  garage.transfers = [{ id: '601', motoId: VEHICLE.offered, toId: 1, salePrice: 640_000 }];
  garage.grants = [
    { id: '701', ownerId: 1, providerId: PROVIDER.workshop, status: 'PENDING' },
    { id: '702', ownerId: 2, providerId: PROVIDER.workshop, status: 'PENDING' },
  ];
  // The order does not pass through `settleEntry`, so its `amount` is written out and must equal
  // parts plus labour: 4800 + 7500 = 12 300.
  garage.orders = [
    {
      id: '317',
      ownerId: 2,
      providerId: PROVIDER.workshop,
      entry: {
        date: dayIn(-3),
        category: 'OTHER',
        description: 'Переборка вилки',
        ...HANDS.workshop,
        motoHoursAtService: 201.5,
        partsCost: 4800,
        laborCost: 7500,
        amount: 12_300,
        works: [{ title: 'Замена сальников вилки' }, { title: 'Замена масла в вилке' }],
      },
    },
  ];
  return garage;
}
