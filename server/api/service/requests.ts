/*
 * Carries a service request through its moves between the vehicle's owner and the executor, who is
 * a mechanic or a provider. Each move goes through make, which checks it against the table,
 * applies the extra changes and tells the other side. Reporting stores the result on the request,
 * and the owner's confirmation later copies that result into the garage book. Reading a request
 * also changes it: it clears the caller's unseen mark and may open the chat.
 */
import { sameId } from '@/core/api/record';
import { hasMechanic, mayMove, type Move, NEXT } from '@/service/requests/moves';
import { directChat } from '@server/world/chats/rows';
import { hoursOf, takeReading, writeEntry } from '@server/world/garage/book';
import { type RequestRow } from '@server/world/garage/rows';
import { dayIn, now } from '@server/world/time';

import { type Ask, type Family, Refusal, rowOf } from '../ask';
import { requestRecord } from '../garage/requests';
import { isExecutor } from '../garage/vehicles';

/**
 * Only the owner's requests and those the caller executes are searched, so a stranger gets the
 * same refusal as for an unknown id.
 */
const requestOf = (ask: Ask): RequestRow =>
  rowOf(
    ask.world.garage.requests.filter((row) => row.ownerId === ask.me.id || isExecutor(ask, row)),
    ask.params.id,
    'Заявка не найдена',
  );

/**
 * A mechanic named on the request comes first, then the owner of the provider. With neither the
 * result is undefined, and callers must allow for that.
 */
const executorIdOf = ({ world }: Ask, { mechanicUserId, providerId }: RequestRow) =>
  mechanicUserId ?? world.providers.rows.find(({ id }) => id === providerId)?.ownerId;

/** Makes a move that the table allows, with what it changes besides the status. */
function make(ask: Ask, move: Move, change: (row: RequestRow) => Partial<RequestRow> | void = () => {}) {
  const row = requestOf(ask);
  const record = requestRecord(ask, row);
  if (!mayMove(record, move)) throw new Refusal(409, 'Заявка уже изменилась');
  // The lookup relies on the mayMove check above: a move the table lacks for this status would
  // give undefined.
  const status = NEXT[row.status][move]!;
  const other = record.role === 'owner' ? executorIdOf(ask, row) : row.ownerId;
  const event = { status, at: now(), by: record.role, note: move === 'decline' ? ask.body.note : null };
  // The change runs before anything is assigned, so a refusal thrown in it leaves the request
  // untouched. Status, events and unseenBy stand last and win over whatever the change returns.
  Object.assign(row, change(row), {
    status,
    events: [...(row.events ?? []), event],
    unseenBy: other ? [other] : [],
  });
  return { ok: true };
}

function report(ask: Ask, row: RequestRow): Partial<RequestRow> {
  const { doneWorkIds = [], extraWorks = [], hours, amount, note } = ask.body;
  const counter = hoursOf(rowOf(ask.world.garage.vehicles, row.motoId));
  // The negated comparison also catches text that is not a number, since NaN fails every
  // comparison. With a counter of 120, both 119 and "abc" are refused and 120 passes.
  if (hours != null && !(Number(hours) >= counter))
    throw new Refusal(400, `На счётчике уже ${counter}`, { field: 'hours' });
  // Planned works keep their ids and extra ones have only a title. writeIntoBook tells the two
  // apart by that.
  const works = [
    ...(row.works ?? []).filter(({ id }) => doneWorkIds.includes(id)),
    ...extraWorks.map((title: string) => ({ title })),
  ];
  return { result: { works, hours: hours == null ? null : Number(hours), amount: Number(amount), note } };
}

function writeIntoBook(ask: Ask, row: RequestRow): void {
  const { garage } = ask.world;
  const vehicle = rowOf(garage.vehicles, row.motoId);
  const record = requestRecord(ask, row);
  const works: { id?: string | number; title: string }[] = row.result?.works ?? [];
  // This comes before the entry is built, because the entry takes its hours from the vehicle's
  // counter.
  if ((row.result?.hours ?? 0) > hoursOf(vehicle))
    takeReading(garage, vehicle, row.result!.hours!, 'Работы механика');
  // The first garage work that matches a reported id gives the whole entry its category; if none
  // matches it is OTHER.
  const planned = garage.works.find(({ id }) => works.some((work) => sameId(work.id, id)));
  const entry = {
    date: dayIn(0),
    category: planned?.category ?? ('OTHER' as const),
    description: works.map(({ title }) => title).join(', '),
    executor: hasMechanic(record) ? ('MECHANIC' as const) : ('SERVICE' as const),
    executorName: record.executor?.name,
    motoHoursAtService: hoursOf(vehicle),
    laborCost: row.result?.amount,
    works: works.filter(({ id }) => !id),
  };
  // Works without an id travel inside the entry, while the ids of planned ones are handed over
  // separately. The id list has a gap, undefined, for each extra work.
  writeEntry(
    garage,
    vehicle,
    entry,
    works.map(({ id }) => id),
  );
}

export const requestMoves: Family = {
  'GET /service/requests/:id'(ask) {
    const row = requestOf(ask);
    const executorId = executorIdOf(ask, row);
    row.unseenBy = row.unseenBy.filter((id) => id !== ask.me.id);
    // The chat is opened on the first read that finds an executor, and its id is kept for later
    // reads.
    row.chatId ??= executorId && directChat(ask.world.chats, row.ownerId, executorId).id;
    return { request: requestRecord(ask, row) };
  },
  'POST /service/requests/:id/accept'(ask) {
    const { plannedAt, priceEstimate, note } = ask.body;
    return make(ask, 'accept', () => ({
      plannedAt,
      priceEstimate: Number(priceEstimate),
      executorNote: note,
    }));
  },
  'POST /service/requests/:id/decline': (ask) =>
    make(ask, 'decline', () => ({ executorNote: ask.body.note })),
  'POST /service/requests/:id/status': (ask) =>
    ask.body.status === 'READY' ? make(ask, 'ready', (row) => report(ask, row)) : make(ask, 'work'),
  'POST /service/requests/:id/confirm': (ask) => make(ask, 'confirm', (row) => writeIntoBook(ask, row)),
  'POST /service/requests/:id/cancel': (ask) => make(ask, 'cancel'),
};
