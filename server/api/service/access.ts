/*
 * Lets a vehicle owner answer services that ask for access to the garage, and take a service's
 * order into a vehicle's book. The inbox joins grants and orders with the provider rows that name
 * them. Ids from the path are looked up only among the caller's own rows, so a row of another
 * owner is not found. Filing an order moves its data into the garage and then drops the order.
 */
import { bikeName } from '@/garage/vehicles';
import { type ServiceAccessInbox } from '@/service/access/records';
import { addVehicle, hoursOf, takeReading, writeEntry } from '@server/world/garage/book';

import { type Ask, type Family, remove, rowOf } from '../ask';
import { ownVehicles, vehicleOf } from '../garage/records';

const mine = <Row extends { ownerId: number }>(rows: Row[], { me }: Ask) =>
  rows.filter(({ ownerId }) => ownerId === me.id);

export const serviceAccess: Family = {
  'GET /me/service-access'(ask): ServiceAccessInbox {
    const { garage, providers } = ask.world;
    const vehicles = ownVehicles(ask).filter(({ status }) => status !== 'SOLD');
    const grants = (status: string) =>
      mine(garage.grants, ask)
        .filter((grant) => grant.status === status)
        .map(({ id, providerId }) => {
          const { name, city } = rowOf(providers.rows, providerId);
          return { id, serviceName: name, city, motoName: bikeName(vehicles[0]) };
        });
    return {
      requests: grants('PENDING'),
      active: grants('ACTIVE'),
      offers: mine(garage.orders, ask).map(({ id, providerId, entry }) => ({
        id,
        number: id,
        serviceName: rowOf(providers.rows, providerId).name,
        hours: entry.motoHoursAtService,
        total: entry.amount,
        works: entry.works?.map(({ title }) => ({ title: title ?? '' })),
      })),
      garage: vehicles.map((vehicle) => ({
        id: vehicle.id,
        name: bikeName(vehicle),
        hours: hoursOf(vehicle),
      })),
    };
  },
  'POST /me/service-access/:id'(ask) {
    rowOf(mine(ask.world.garage.grants, ask), ask.params.id).status = ask.body.decision;
    return { published: 0 };
  },
  'POST /me/service-orders/:id/to-garage'(ask) {
    const { garage } = ask.world;
    const order = rowOf(mine(garage.orders, ask), ask.params.id);
    const { motorcycleId } = ask.body;
    // With no vehicle named in the body, a new one is added to the caller's garage and receives
    // the entry.
    const vehicle = motorcycleId
      ? vehicleOf(ask, motorcycleId)
      : addVehicle(garage, ask.me.id, { publicName: 'Новая техника' });
    const hours = order.entry.motoHoursAtService ?? 0;
    // The counter only goes up here: an order at 120 hours leaves a counter of 150 alone, while
    // one at 180 adds a reading. The entry is written either way.
    if (hours > hoursOf(vehicle)) takeReading(garage, vehicle, hours, 'Наряд сервиса');
    writeEntry(garage, vehicle, order.entry);
    // The order goes once its entry is written, so the same order cannot be filed a second time.
    remove(garage.orders, (row) => row === order);
    return { motorcycleId: vehicle.id };
  },
};
