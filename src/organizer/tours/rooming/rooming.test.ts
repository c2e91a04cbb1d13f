import { api } from '@/core/api/client';
import { showError } from '@/ui/sheets';

import {
  assign,
  autoFill,
  begin,
  changeStay,
  occupancy,
  putRoom,
  putStay,
  type RoomingPlan,
  type Stay,
  stayLine,
} from './plan';
import { roomingDesk } from './roomingDesk';

jest.mock('@/core/api/client', () => ({ api: { get: jest.fn(), put: jest.fn() } }));
jest.mock('@/core/api/write', () => ({ write: jest.requireMock('@/core/api/client').api }));
jest.mock('@/ui/sheets', () => ({ showError: jest.fn() }));

const stay: Stay = {
  id: 's',
  title: 'База',
  nights: [],
  rooms: [
    { id: 'a', name: 'Номер 1', beds: 2, guests: ['1'] },
    { id: 'b', name: 'Номер 2', beds: 1, guests: [] },
  ],
};
const plan: RoomingPlan = { published: false, stays: [stay] };
const people = [1, 2, 3, 4].map((userId) => ({ userId, status: userId === 2 ? 'PENDING' : 'ADMITTED' }));
const guests = ({ rooms }: Stay) => rooms.map((room) => room.guests.map(Number));

test('beds go to those in the tour first, and no room holds more than its beds', () => {
  const full = autoFill(stay, people);
  expect(guests(full)).toEqual([[1, 3], [4]]);
  expect(guests(assign(full, 2, 'b'))).toEqual([[1, 3], [4]]);
  expect(guests(assign(stay, 1, 'b'))).toEqual([[], [1]]);
  const shrunk = putRoom(full, { id: 'a', name: ' ', beds: 1 });
  expect(shrunk.rooms[0]).toMatchObject({ name: 'Номер 1', guests: ['1'] });
  expect(occupancy(shrunk, people)).toMatchObject({
    placed: 2,
    free: 0,
    unplaced: [{ userId: 2 }, { userId: 3 }],
  });
});

test('a new stay has the same rooms, empty, and names those nights of the tour that it has, unless it has them all', () => {
  const added = putStay(plan, { id: 'new', title: '', nights: [0, 2] }, stay).stays[1]!;
  expect([added.title, guests(added)]).toEqual(['Ночёвка 2', [[], []]]);
  expect([
    stayLine(added, '2027-05-30', 3),
    stayLine(added, '', 3),
    stayLine(added, '', 2),
    stayLine(added, '', 1),
    stayLine({ ...added, nights: [0, 1, 2] }, '', 2),
    stayLine(stay, '', 3),
  ]).toEqual([
    '30 май, 1 июн · 2 номера',
    'ночь 1, ночь 3 · 2 номера',
    'ночь 1 · 2 номера',
    'все ночи · 2 номера',
    'все ночи · 2 номера',
    'все ночи · 2 номера',
  ]);
});

test('the first rooms are for every night, and come once, though they are sent twice', () => {
  const add = (now: RoomingPlan) => begin(now, ['x', 'y'], 2);
  const begun = add(add({ published: false, stays: [] })).stays;
  expect(begun.map(({ nights, rooms }) => [nights, rooms.map(({ name }) => name)])).toEqual([
    [[], ['Номер 1', 'Номер 2']],
  ]);
});

const settled = () => new Promise((resolve) => setTimeout(resolve));

test('edits are sent one at a time, and a failure goes back to what the server has confirmed', async () => {
  const puts: { sent: RoomingPlan; end: (reply: unknown) => void }[] = [];
  let held = plan;
  jest.mocked(api.get).mockImplementation(async () => ({ rooming: held }));
  jest
    .mocked(api.put)
    .mockImplementation(
      (_, sent) => new Promise<any>((end) => puts.push({ sent: sent as RoomingPlan, end })),
    );
  const desk = roomingDesk('1');
  await desk.load();
  const place = (userId: number, roomId: string) =>
    desk.change((now) => changeStay(now, 's', (one) => assign(one, userId, roomId)));
  const shown = () => guests(desk.state.get().plan.stays[0]!);

  void place(2, 'b');
  void place(3, 'a');
  const last = place(4, 'a');
  await settled();
  expect(puts).toHaveLength(1);
  held = puts[0]!.sent;
  puts[0]!.end({ rooming: held });
  await settled();
  expect([shown(), guests(puts[1]!.sent.stays[0]!)]).toEqual([
    [[1, 3], [2]],
    [[1, 3], [2]],
  ]);

  puts[1]!.end(Promise.reject(new Error('Нет связи')));
  expect(await last).toBeNull();
  expect([shown(), desk.state.get().saving, puts.length]).toEqual([[[1], [2]], false, 2]);
  expect(showError).toHaveBeenCalledTimes(1);
});
