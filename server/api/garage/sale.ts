/*
 * Marks a vehicle for sale, gives a link to its book and offers it to another rider. An offer only
 * adds a row to transfers; ownership changes when the receiver accepts it through the respond
 * route in vehicles.ts.
 */
import { ORIGIN } from '@server/http/api';
import { nextId } from '@server/world/garage/rows';

import { type Ask, type Family, Refusal, remove } from '../ask';
import { namedRider } from '../people/records';
import { vehicleOf } from './records';

function newOwner(ask: Ask) {
  const found = namedRider(ask);
  if (found.id === ask.me.id) throw new Refusal(400, 'Нельзя передать технику самому себе');
  return found;
}

export const sale: Family = {
  'POST /garage/:id/sale'(ask) {
    const { isForSale, salePrice, saleDescription } = ask.body;
    Object.assign(vehicleOf(ask), { isForSale, salePrice, saleDescription });
    return { ok: true };
  },
  'POST /garage/:id/share': (ask) => ({ url: `${ORIGIN}/book/${vehicleOf(ask).id}` }),
  // A new offer takes the place of the one before.
  'POST /garage/:id/transfer'(ask) {
    const { garage } = ask.world;
    const { id: motoId } = vehicleOf(ask);
    const { id: toId, name } = newOwner(ask);
    // The vehicle and the new owner have both been found by now, so a refusal leaves the earlier
    // offer standing.
    remove(garage.transfers, (offer) => offer.motoId === motoId);
    garage.transfers.push({ id: nextId(garage), motoId, toId, salePrice: ask.body.salePrice });
    return { toUser: { name } };
  },
};
