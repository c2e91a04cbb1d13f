import { api } from '@/core/api/client';

import { type EventList } from '../records/event';
import { pagedEvents } from './pages';

const asked: { path: string; answer(page: EventList | null): void }[] = [];
const ask = (path: string) => new Promise((answer) => asked.push({ path, answer }));
jest.spyOn(api, 'get').mockImplementation(ask);
jest.spyOn(api, 'swr').mockImplementation(ask);

const page = (first: number, count: number): EventList => ({
  events: Array.from({ length: count }, (_, i) => ({ id: String(first + i) })),
});

/** Begins a load, and gives what answers it. */
function begun(load: Promise<void>) {
  const { answer } = asked.at(-1)!;
  return (reply: EventList | null) => (answer(reply), load);
}

beforeEach(() => void (asked.length = 0));

test('pages follow each other until one is short; what came twice shows once, and a foreign reply ends nothing', async () => {
  const list = pagedEvents(true);
  await begun(list.load('Коми'))(page(0, 15));
  await begun(list.loadMore())(null);
  const second = begun(list.loadMore());
  void list.loadMore();
  await second(page(14, 15));
  await begun(list.loadMore())(page(29, 3));
  await list.loadMore();
  expect(asked.map(({ path }) => decodeURI(path))).toEqual(
    [0, 15, 15, 30].map((offset) => `/events?archive=true&limit=15&offset=${offset}&city=Коми`),
  );
  expect(list.state.get().events).toEqual(page(0, 32).events);
});

test('a further page of a list that has been replaced is dropped', async () => {
  const list = pagedEvents(false);
  await begun(list.load(null))(page(0, 15));
  const late = begun(list.loadMore());
  await begun(list.load(null, 0))(page(100, 15));
  await late(page(15, 2));
  expect(list.state.get()).toMatchObject({ ...page(100, 15), hasMore: true, isLoadingMore: false });
});

test('while another region loads, the old list stays, gets no page of the new one, and late answers are dropped', async () => {
  const list = pagedEvents(false);
  await begun(list.load(null))(page(0, 15));
  const late = begun(list.load('Коми'));
  const wanted = begun(list.load('Тыва'));
  await list.loadMore();
  await late(page(50, 1));
  expect([asked.length, list.state.get().events]).toEqual([3, page(0, 15).events]);
  await wanted(page(70, 1));
  expect(list.state.get().events).toEqual([{ id: '70' }]);
});
