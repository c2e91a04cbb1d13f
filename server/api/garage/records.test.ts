/*
 * Follows one oil work through two service entries and a counter reading, checking the hours left
 * until it is due.
 */
import { newGarage, VEHICLE } from '@server/world/garage';
import { takeReading, writeEntry } from '@server/world/garage/book';
import { type Garage } from '@server/world/garage/rows';
import { dayIn } from '@server/world/time';

import { rowOf } from '../ask';
import { worksOf } from './records';

const bike = (garage: Garage) => rowOf(garage.vehicles, VEHICLE.overdue);
const oil = (garage: Garage) => worksOf(garage, bike(garage)).find(({ planKey }) => planKey === 'oil')!;

test('a work comes nearer with the counters, and the newest entry that names it moves it on', () => {
  const garage = newGarage();
  const change = (daysAgo: number, motoHoursAtService: number) =>
    writeEntry(
      garage,
      bike(garage),
      {
        category: 'PLANNED_SERVICE',
        date: dayIn(-daysAgo),
        motoHoursAtService,
        partsCost: 3000,
        laborCost: 500,
      },
      [oil(garage).id],
    );
  // Below zero means overdue, here by 2.3 hours.
  expect(oil(garage).dueInHours).toBe(-2.3);

  expect(change(0, 118.4).amount).toBe(3500);
  // Written later but dated 300 days back, so it must not replace the service at 118.4.
  change(300, 60);
  expect(oil(garage).dueInHours).toBe(10);

  // 10 hours left at 118.4 put the due point at 128.4, and 128.4 - 125 leaves 3.4.
  takeReading(garage, bike(garage), 125, 'Поездка');
  expect(oil(garage).dueInHours).toBe(3.4);
});
