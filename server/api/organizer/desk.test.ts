/*
 * Tests the organiser's desk by real HTTP requests to one local server, whose world is seeded anew
 * before each test. The server runs in the same process, so tests set up a state by writing to its
 * rows and read the outcome from them.
 */
import { reseed, serveApp } from '@server/forTests';
import { type LocalServer } from '@server/index';
import { signIn } from '@server/world';
import { EVENT } from '@server/world/events';
import { minutesAgo } from '@server/world/time';
import { attemptsOf, raceDay } from '@server/world/timing/rows';

let server: LocalServer;
beforeAll(async () => void (server = await serveApp()));
beforeEach(() => reseed(server));
afterAll(() => server.close());

/**
 * The last argument is a place in the account list counted from 1, so the default 2 signs in
 * accounts[1]. Any reply other than 200 fails the test at once.
 */
async function send(method: string, path: string, body: object = {}, as = 2) {
  const reply = await fetch(`${server.origin}/api${path}`, {
    method,
    headers: {
      Authorization: `Bearer ${signIn(server.world, server.world.accounts[as - 1]!)}`,
      'Content-Type': 'application/json',
    },
    body: JSON.stringify(body),
  });
  expect(reply.status).toBe(200);
  return reply.json();
}

const { today, ahead } = EVENT.race;

test('a start that was only assumed gives way to a pressed one', async () => {
  const mark = server.world.timing.rejects.find(({ code }) => code === 'NOT_STARTED')!;
  // The negative argument puts the mark 30 minutes ahead; the same value is written to the row and
  // kept here.
  const passedAt = (mark.passedAt = minutesAgo(-30));
  const { id, registrationId } = mark;
  const pressed = () =>
    attemptsOf(server.world, raceDay(today, 1), registrationId).map((one) => one.startTime);
  // Accepting the mark leaves the rider with one attempt, whose start nobody pressed.
  await send('POST', `/events/${today}/race/mark-rejects/${id}/accept`, { day: 1 });
  expect(pressed()).toHaveLength(1);
  // One minute before the mark, so the pressed start can be told from the other times.
  const startTime = new Date(Date.parse(passedAt) - 60_000).toISOString();
  const start = { registrationIds: [registrationId], startTime, day: 1 };
  expect(await send('POST', `/events/${today}/race/results/batch-start`, start)).toEqual({ count: 1 });
  expect(pressed()).toEqual([startTime]);
  // A pressed start is not replaced by a second one, hence the count of 0.
  const later = { ...start, startTime: passedAt };
  expect(await send('POST', `/events/${today}/race/results/batch-start`, later)).toEqual({ count: 0 });
});

test('a receipt that is refused after all takes its payment back; a number given away is not given twice', async () => {
  // Both bookings are of one class, so that they compete for the same numbers.
  const [entry, other] = server.world.events.registrations.filter(
    ({ eventId, classId }) => eventId === ahead && classId === `${ahead}1`,
  );
  const review = (status: string) =>
    send('PATCH', `/registrations/${entry!.id}/payment-doc/review`, { status });
  await review('APPROVED');
  expect(entry!.paymentStatus).toBe('PAID');
  await review('REJECTED');
  expect(entry!.paymentStatus).toBe('UNPAID');

  await send('PATCH', `/registrations/${entry!.id}/reject`, { reason: 'Нет страховки' });
  // Hands the refused rider's number to the other directly, so that admitting him again has to
  // find a new one.
  other!.startNumber = entry!.startNumber;
  await send('PATCH', `/registrations/${entry!.id}/admit`);
  expect(entry).toMatchObject({ status: 'ADMITTED', startNumber: expect.any(Number) });
  expect(entry!.startNumber).not.toBe(other!.startNumber);
});

test('a rider who is refused, or who withdraws, gives his bed back', async () => {
  const id = EVENT.tour.ahead;
  // Gives one list of guests per room, with the rooms of all stays in a row.
  const guests = () =>
    server.world.tourDesk.rooming.get(id)!.stays.flatMap(({ rooms }) => rooms.map((room) => room.guests));
  expect(guests().slice(0, 3)).toEqual([[10, 11], [12], [13, 14]]);
  // Rider 10 is refused by the staff, while 13 signs in and withdraws himself; both ways must free
  // the bed and leave the room-mate in place.
  await send('PATCH', `/registrations/${id}-10/reject`, { reason: 'Нет страховки' });
  await send('DELETE', `/registrations/${id}-13`, {}, 13);
  expect(guests().slice(0, 3)).toEqual([[11], [12], [14]]);
});
