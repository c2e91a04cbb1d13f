/*
 * Holds the histories of six seed vehicles as short tuples, which `replay` in the index turns into
 * counters, readings and service entries. The replay tells a ride from a job by length alone, so a
 * ride must keep exactly three elements. The order of lines matters because a job takes its engine
 * hours from the rides replayed before it. Days are counted back from the present, so the
 * histories keep their age whenever the server starts.
 */
import { type CostCategory, type PlanKind, type VehicleRecord } from '@/garage/records';

import { dayIn } from '../time';

// The vehicles that have a past. A diary runs from its oldest line; a line's first number is how many days ago.

type Ride = [daysAgo: number, hours: number, where: string];
/**
 * `HANDS` in the index turns these into the executor fields of an entry. A job that names nobody
 * counts as `self`.
 */
export type Hand = 'self' | 'mechanic' | 'workshop';
/** `what` is a description, or the keys of the plan's works. */
type Job = [
  daysAgo: number,
  category: CostCategory,
  what: string | string[],
  parts: number,
  labour: number,
  by?: Hand,
];

export type Diary = {
  ownerId: number;
  /**
   * Laid over the defaults of `addVehicle`: an `id` given here replaces the generated one, and
   * `status` or `is_default` wins over the usual value.
   */
  vehicle: VehicleRecord;
  /**
   * The day from which intervals in months run. Intervals in hours run from the purchase hours: 46
   * for the Yamaha, so its first oil change falls due at 56.
   */
  plan?: [kind: PlanKind, daysAgo: number];
  /**
   * A ride's `hours` are the counter's total after it, not its length: 51.5 after a purchase at 46
   * makes a delta of 5.5. A job's keys must belong to the vehicle's plan, as a key that matches no
   * work is dropped without an error.
   */
  lines: (Ride | Job)[];
};

/**
 * Requests and transfers refer to vehicles by these ids. They stay below 1001, the first number
 * that `nextId` gives out.
 */
export const VEHICLE = {
  overdue: '101',
  inService: '102',
  sold: '103',
  twoStroke: '104',
  quad: '105',
  offered: '106',
};

/**
 * The first vehicle listed for an owner becomes the default unless its fields say otherwise. The
 * Yamaha ends with its oil overdue: last changed at 106.1 hours, it fell due at 116.1, and the
 * counter shows 118.4. A later oil job or a lower last reading would undo that state.
 */
export const diaries = (): Diary[] => [
  {
    ownerId: 1,
    vehicle: {
      id: VEHICLE.overdue,
      brand: 'Yamaha',
      model: 'WR250F',
      year: 2021,
      vin: 'JYACG44Y5MA004217',
      purchaseDate: `${dayIn(-360)}T00:00:00.000Z`,
      purchaseMileage: 46,
    },
    plan: ['4T', 356],
    lines: [
      [352, 'GEAR', 'Защита радиаторов и картера', 0, 14_900],
      [340, 51.5, 'Старая узкоколейка'],
      [322, 56.2, 'Брусничная'],
      [320, 'PLANNED_SERVICE', ['oil', 'air'], 2900, 0],
      [301, 61, 'Каменная река'],
      [280, 66.4, 'Хребтовая тропа'],
      [278, 'PLANNED_SERVICE', ['oil', 'air', 'spokes'], 2900, 0],
      [262, 'CONSUMABLES', 'Цепь и обе звезды, 13/51', 13_400, 1500, 'workshop'],
      [240, 71.8, 'Юрмашская кругосветка'],
      [214, 76.5, 'Сто поворотов'],
      [210, 'PLANNED_SERVICE', ['oil', 'air', 'valves'], 3100, 4500, 'mechanic'],
      [188, 81.3, 'Мокрый ключ'],
      [186, 'REPAIR', 'Рычаг сцепления после падения\nВыправлен левый радиатор', 3800, 2500, 'workshop'],
      [160, 86.9, 'Медвежья петля'],
      [156, 'SUSPENSION', ['fork', 'bearings', 'shock'], 6200, 11_000, 'workshop'],
      [155, 'PLANNED_SERVICE', ['oil', 'air', 'spokes'], 3100, 0],
      [131, 92, 'Чёртов трамплин'],
      [120, 'TUNING', 'Вентилятор радиатора с датчиком', 8700, 1500, 'workshop'],
      [104, 96.6, 'Глухариная тропа'],
      [101, 'PLANNED_SERVICE', ['oil', 'air'], 3200, 0],
      [88, 'CONSUMABLES', 'Задняя покрышка 140/80-18 и мусс', 17_600, 800, 'workshop'],
      [75, 101.4, 'Шиханский траверс'],
      [60, 'STORAGE', 'Тёплый бокс, три месяца', 0, 7500],
      [52, 106.1, 'Тропа семи братьев'],
      [49, 'PLANNED_SERVICE', ['oil', 'valves', 'plug', 'spokes'], 4600, 4500, 'mechanic'],
      [31, 111.2, 'Еловый тоннель'],
      [30, 'PLANNED_SERVICE', ['air'], 450, 0],
      [17, 'FUEL', 'АИ-98, две канистры', 0, 3280],
      [16, 115, 'Рысий спуск'],
      [9, 'CONSUMABLES', 'Передние колодки', 2300, 0],
      [3, 118.4, 'Каменная река'],
    ],
  },
  {
    ownerId: 1,
    vehicle: { id: VEHICLE.inService, brand: 'Kayo', model: 'K2 PRO', publicName: 'Учебный', year: 2023 },
    lines: [
      [200, 18.5, 'Глиняная горка'],
      [150, 'CONSUMABLES', 'Масло и свеча', 1400, 0],
      [90, 33, 'Кирпичики'],
      [12, 42, 'Беличий ход'],
    ],
  },
  {
    ownerId: 1,
    vehicle: { id: VEHICLE.quad, vehicle_type: 'QUAD', brand: 'CFMOTO', model: 'CFORCE 600', year: 2022 },
    lines: [
      [140, 187, 'Просека Лысого'],
      [70, 'REPAIR', 'Ремень вариатора и пыльник привода', 9800, 4000, 'workshop'],
      [24, 214.5, 'Старый конный путь'],
    ],
  },
  {
    ownerId: 1,
    vehicle: { id: VEHICLE.sold, brand: 'Honda', model: 'CRF250L', year: 2016, status: 'SOLD' },
    lines: [[400, 390.5, 'Партизанская']],
  },
  {
    ownerId: 2,
    vehicle: { id: VEHICLE.twoStroke, brand: 'KTM', model: '300 EXC', year: 2022, purchaseMileage: 160 },
    plan: ['2T', 200],
    lines: [
      [150, 178, 'Чёртов трамплин'],
      [148, 'PLANNED_SERVICE', ['gearOil', 'air', 'spokes'], 2100, 0],
      [40, 199.2, 'Каменная река'],
      [
        38,
        'PLANNED_SERVICE',
        ['gearOil', 'plug', 'powerValve', 'air', 'spokes', 'fork', 'bearings'],
        8400,
        12_000,
        'mechanic',
      ],
      [6, 203.7, 'Длинный корень'],
    ],
  },
  {
    ownerId: 6,
    vehicle: {
      id: VEHICLE.offered,
      brand: 'Husqvarna',
      model: 'TE 300',
      year: 2020,
      purchaseMileage: 95,
      is_default: false,
    },
    plan: ['2T', 120],
    lines: [
      [80, 102.5, 'Солнечный борт'],
      [78, 'PLANNED_SERVICE', ['gearOil', 'air'], 1900, 0],
      [20, 108, 'Перекат'],
    ],
  },
];
