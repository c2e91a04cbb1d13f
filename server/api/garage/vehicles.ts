/*
 * Lists, adds, edits and deletes the asker's vehicles, logs hours after an outing and answers
 * transfer offers. The garage summary also gathers what waits for the asker: offered vehicles,
 * service access and requests to them as executor. Other rows point to a vehicle by motoId, so
 * deletion has to clear them, while a transfer leaves the book in place. settleDefault must run
 * after the vehicle rows have changed.
 */
import { maskPhone } from '@/core/text/phone';
import { type GarageSummary, type TransferOffer, type VehiclePayload } from '@/garage/records';
import { addVehicle, hoursOf, ofVehicle, settleDefault, takeReading } from '@server/world/garage/book';
import { type HoursEntry, type RequestRow } from '@server/world/garage/rows';

import { type Ask, type Family, Refusal, remove, rowOf } from '../ask';
import { fullVehicle, ownVehicles, vehicleOf, vehicleRecord, worksOf } from './records';

/**
 * Used for adding and editing alike, so an edit writes all eight fields and one left out of the
 * body becomes undefined. Only the brand is required.
 */
function fieldsOf({ body }: Ask) {
  const { vehicleType, publicName, brand, model, vin, purchaseDate, year, purchaseMileage } =
    body as VehiclePayload;
  if (!brand) throw new Refusal(400, 'Укажите марку техники', { field: 'brand' });
  return { vehicle_type: vehicleType, publicName, brand, model, vin, purchaseDate, year, purchaseMileage };
}

const offersTo = ({ world, me }: Ask) => world.garage.transfers.filter(({ toId }) => toId === me.id);

const incomingTransfers = (ask: Ask): TransferOffer[] =>
  offersTo(ask).map(({ id, motoId, salePrice }) => {
    // The sender is the vehicle's current owner, read from the vehicle because the offer stores
    // only the receiver. The phone goes out masked.
    const { publicName, brand, model, ownerId } = rowOf(ask.world.garage.vehicles, motoId);
    const from = rowOf(ask.world.accounts, ownerId);
    return { id, publicName, brand, model, salePrice, fromName: from.name, fromPhone: maskPhone(from.phone) };
  });

function serviceAccess({ world, me }: Ask): GarageSummary['serviceAccess'] {
  const grants = world.garage.grants.filter(
    ({ ownerId, status }) => ownerId === me.id && status === 'PENDING',
  );
  const orders = world.garage.orders.filter(({ ownerId }) => ownerId === me.id);
  // A pending grant gives the name before an order does; with neither, serviceName stays
  // undefined.
  const first = grants[0] ?? orders[0];
  const serviceName = first && rowOf(world.providers.rows, first.providerId).name;
  return { requests: grants.length, offers: orders.length, serviceName };
}

export const isExecutor = ({ world, me }: Ask, { mechanicUserId, providerId }: RequestRow): boolean =>
  mechanicUserId === me.id ||
  world.providers.rows.some(({ id, ownerId }) => id === providerId && ownerId === me.id);

export const vehicles: Family = {
  'GET /garage'(ask): GarageSummary {
    const { garage } = ask.world;
    const waiting = garage.requests.filter((request) => request.status === 'NEW' && isExecutor(ask, request));
    return {
      motorcycles: ownVehicles(ask).map((vehicle) => {
        // Requests stay with a vehicle when it changes hands, so this takes the asker's own latest
        // one and passes over a former owner's.
        const request = ofVehicle(garage.requests, vehicle).findLast(({ ownerId }) => ownerId === ask.me.id);
        // A refusal marks the vehicle only until the owner has seen it.
        const isOver =
          request &&
          ['DECLINED', 'EXPIRED'].includes(request.status) &&
          !request.unseenBy.includes(ask.me.id);
        return {
          ...vehicleRecord(vehicle),
          reminders: worksOf(garage, vehicle),
          serviceRequest: request && !isOver ? { status: request.status } : undefined,
        };
      }),
      incomingTransfers: incomingTransfers(ask),
      serviceAccess: serviceAccess(ask),
      serviceRequests: { incoming: waiting.length },
    };
  },
  'GET /garage/:id': (ask) => fullVehicle(ask.world.garage, vehicleOf(ask)),

  'POST /garage': (ask) => ({
    motorcycle: vehicleRecord(addVehicle(ask.world.garage, ask.me.id, fieldsOf(ask))),
  }),
  'PUT /garage/:id': (ask) => ({ motorcycle: vehicleRecord(Object.assign(vehicleOf(ask), fieldsOf(ask))) }),
  'DELETE /garage/:id'(ask) {
    const { garage } = ask.world;
    const { id } = vehicleOf(ask);
    remove(garage.vehicles, (vehicle) => vehicle.id === id);
    // Left behind, these rows would point to a vehicle that is gone, and requestRecord and
    // incomingTransfers both look it up by motoId.
    for (const rows of [garage.works, garage.entries, garage.readings, garage.transfers, garage.requests]) {
      remove<{ motoId: string }>(rows, ({ motoId }) => motoId === id);
    }
    settleDefault(garage, ask.me.id);
    return { ok: true };
  },

  'POST /garage/:id/log-outing'({ world: { garage }, me, params, body }) {
    const { rideId = null, eventId = null, hours, deltaHours } = body;
    const entry: HoursEntry = { ownerId: me.id, motoId: params.id!, rideId, eventId, hours, deltaHours };
    const isKnown = (other: HoursEntry) =>
      other.motoId === entry.motoId && other.rideId === rideId && other.eventId === eventId;
    // One ride adds its hours once; the counter's reading may be corrected.
    const known = rideId || eventId ? garage.hoursEntries.findIndex(isKnown) : -1;
    // A repeat that brings only deltaHours is already counted and ends here: 1.5 hours sent twice
    // for one ride are added once.
    if (known >= 0 && hours === undefined) return { ok: true };
    // An index equal to the length appends; a known entry is replaced.
    garage.hoursEntries[known < 0 ? garage.hoursEntries.length : known] = entry;
    const vehicle = garage.vehicles.find(({ id, ownerId }) => id === entry.motoId && ownerId === me.id);
    // A counter reading wins over the difference. Without one, 123.5 on the vehicle and a
    // deltaHours of 1.5 give 125.
    if (vehicle) takeReading(garage, vehicle, hours ?? hoursOf(vehicle) + (deltaHours ?? 0), 'Поездка');
    return { ok: true };
  },

  // The book goes with the vehicle: its rows know no owner.
  'POST /ownership/transfers/:id/respond'(ask) {
    const { garage } = ask.world;
    const offer = rowOf(offersTo(ask), ask.params.id, 'Передача не найдена');
    // Accepting clears every offer of this vehicle, while declining removes only this one.
    remove(
      garage.transfers,
      (other) => other === offer || (ask.body.accept && other.motoId === offer.motoId),
    );
    if (ask.body.accept) {
      const vehicle = rowOf(garage.vehicles, offer.motoId);
      // The former owner is noted before ownerId is overwritten. Both need settling: one may have
      // lost their default vehicle, and the other receives a vehicle whose mark has just been
      // cleared.
      const owners = [vehicle.ownerId, ask.me.id];
      Object.assign(vehicle, { ownerId: ask.me.id, is_default: false, isForSale: false, preferred: null });
      for (const owner of owners) settleDefault(garage, owner);
    }
    return { ok: true };
  },
};
