/*
 * Runs a club's merch shop: members see the items and order them, and those with the merch right
 * add items, delete them and set the status of orders. An order stores the item's id, and its
 * title and price are read from the item when a reply is built, so an order cannot do without its
 * item.
 */
import { type MerchOrder, type MerchReply, type MerchStatus, type OrdersReply } from '@/social/merch/records';
import { type World } from '@server/world';
import { type OrderRow } from '@server/world/clubLife';
import { mediaUrl } from '@server/world/media';
import { now } from '@server/world/time';

import { type Family, keepUpload, Refusal, remove, rowOf } from '../ask';
import { clubFor, DONE, may, nextId, noted, ofClub } from './clubAccess';

const STATUSES: MerchStatus[] = ['NEW', 'ACCEPTED', 'ORDERED', 'DONE', 'CANCELLED'];

function orderRecord(world: World, { teamId, userId, ...order }: OrderRow): MerchOrder {
  const { title, price } = rowOf(world.clubLife.merch, order.itemId);
  // A buyer whose account is not found leaves name and phone undefined instead of failing the
  // whole list.
  const buyer = world.accounts.find(({ id }) => id === userId);
  return { ...order, title, price, userName: buyer?.name, phone: buyer?.phone };
}

export const merch: Family = {
  'GET /teams/:id/merch'(ask): MerchReply {
    const { world, me } = ask;
    const club = clubFor(ask, 'member');
    const orders = ofClub(world.clubLife.orders, club);
    const canManage = may(club, me.id, 'merch');
    return {
      items: ofClub(world.clubLife.merch, club).map((item) => ({
        ...item,
        orders: orders.filter(({ itemId }) => itemId === item.id).length,
      })),
      myOrders: orders.filter(({ userId }) => userId === me.id).map((order) => orderRecord(world, order)),
      canManage,
      pendingOrders: canManage ? orders.filter(({ status }) => status === 'NEW').length : 0,
    };
  },
  'GET /teams/:id/merch-orders': (ask): OrdersReply => ({
    orders: ofClub(ask.world.clubLife.orders, clubFor(ask, 'merch'))
      .sort((a, b) => b.createdAt.localeCompare(a.createdAt))
      .map((order) => orderRecord(ask.world, order)),
  }),

  async 'POST /teams/:id/merch-image'(ask) {
    // Called for its refusal alone, so that no upload is stored for someone without the merch
    // right.
    clubFor(ask, 'merch');
    return { key: (await keepUpload(ask, 'photo')).path };
  },
  'POST /teams/:id/merch'(ask) {
    const club = clubFor(ask, 'merch');
    // The body's remaining fields are spread first below, so the id, teamId and imageUrl set here
    // win over any sent under those names.
    const { imageKey, ...fields } = ask.body;
    if (!fields.title) throw new Refusal(400, 'Укажите название');
    ask.world.clubLife.merch.push({
      ...fields,
      id: nextId(ask.world),
      teamId: club.id,
      imageUrl: imageKey && mediaUrl(imageKey),
    });
    return noted(ask, club, 'merch_add', fields.title);
  },
  'DELETE /merch/:id'(ask) {
    const { clubLife } = ask.world;
    const item = rowOf(clubLife.merch, ask.params.id);
    const club = clubFor(ask, 'merch', item.teamId);
    remove(clubLife.merch, (row) => row === item);
    // Orders left behind would point to a missing item, and orderRecord could no longer find their
    // title and price.
    remove(clubLife.orders, ({ itemId }) => itemId === item.id);
    return noted(ask, club, 'merch_delete', item.title);
  },

  'POST /merch/:id/order'(ask) {
    const { world, me } = ask;
    // The path holds just the item, so the club whose membership is checked comes from the item's
    // row.
    const { id: itemId, teamId } = rowOf(world.clubLife.merch, ask.params.id);
    clubFor(ask, 'member', teamId);
    const { size, qty = 1, comment } = ask.body;
    world.clubLife.orders.push({
      id: nextId(world),
      teamId,
      itemId,
      userId: me.id,
      size,
      qty,
      comment,
      status: 'NEW',
      createdAt: now(),
    });
    return DONE;
  },
  'PATCH /merch-orders/:id'(ask) {
    const order = rowOf(ask.world.clubLife.orders, ask.params.id);
    const club = clubFor(ask, 'merch', order.teamId);
    // Being in STATUSES is the sole test. The order of that list is not enforced, so a status may
    // go back as well as forward.
    if (!STATUSES.includes(ask.body.status)) throw new Refusal(400, 'Неизвестный статус');
    order.status = ask.body.status;
    return noted(ask, club, 'merch_order_status', orderRecord(ask.world, order).title);
  },
  'DELETE /merch-orders/:id'({ world: { clubLife }, me, params }) {
    const order = rowOf(
      clubLife.orders.filter(({ userId }) => userId === me.id),
      params.id,
    );
    // Buyers can withdraw an order only while it is NEW; after that it is up to those who manage
    // the merch.
    if (order.status !== 'NEW') throw new Refusal(400, 'Заявка уже в работе — напишите организатору');
    remove(clubLife.orders, (row) => row === order);
    return DONE;
  },
};
