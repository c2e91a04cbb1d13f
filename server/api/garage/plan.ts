/*
 * Attaches a service plan to a vehicle, adds the owner's own reminders and switches reminders on
 * or off.
 */
import { type OwnWorkPayload } from '@/garage/plan/ownWork';
import { attachPlan } from '@server/world/garage/book';
import { nextId } from '@server/world/garage/rows';

import { type Family, Refusal, rowOf } from '../ask';
import { vehicleOf } from './records';

export const maintenancePlan: Family = {
  'POST /garage/:id/service-plan'(ask) {
    const { plan } = ask.body;
    if (plan !== '2T' && plan !== '4T') throw new Refusal(400, 'Такого регламента нет');
    return { created: attachPlan(ask.world.garage, vehicleOf(ask), plan) };
  },
  'POST /garage/:id/reminders'(ask) {
    const { garage } = ask.world;
    const { type, ...work } = ask.body as OwnWorkPayload;
    // id, motoId and isActive follow the spread, so values of those names in the body are
    // overwritten.
    garage.works.push({ ...work, id: nextId(garage), motoId: vehicleOf(ask).id, isActive: true });
    return { ok: true };
  },
  'PATCH /moto/reminders/:id'(ask) {
    const work = rowOf(ask.world.garage.works, ask.params.id, 'Работа не найдена');
    // Called only for its refusal: it stops the asker from switching a work on somebody else's
    // vehicle, so it must stay before the write.
    vehicleOf(ask, work.motoId);
    work.isActive = Boolean(ask.body.isActive);
    return { ok: true };
  },
};
