import { keepingSame } from './same';
import { createStore } from './store';

const chat = (id: number, unread: number) => ({ id, last: { text: 'Выезжаем' }, tags: ['клуб'], unread });

test.each([
  ['the same', [chat(1, 0), chat(2, 0)], [0, 1], true],
  ['one more, in front', [chat(3, 1), chat(1, 0), chat(2, 0)], [null, 0, 1], false],
  ['one changed and in front', [chat(2, 1), chat(1, 0)], [null, 0], false],
  ['one less', [chat(1, 0)], [0], false],
])('of an answer that says %s, what is known stays the same object', (_, chats, known, isAllKnown) => {
  const old = { chats: [chat(1, 0), chat(2, 0)] };
  const next = keepingSame(old, { chats });
  expect(next).toEqual({ chats });
  expect(next === old).toBe(isAllKnown);
  const places = next.chats.map((one) => old.chats.indexOf(one));
  expect(places.map((place) => (place < 0 ? null : place))).toEqual(known);
});

test.each([
  [{ a: undefined }, { b: 1 }],
  [{ a: 1, b: 2 }, { a: 1 }],
  [[], {}],
  [null, { a: 1 }],
  [{ a: 1 }, null],
])('%j does not stand for %j', (old, fresh) => {
  expect(keepingSame(old, fresh)).toStrictEqual(fresh);
});

test('a store tells nobody of a change that changes nothing', () => {
  const store = createStore<object>({ loading: false, chats: null });
  const told = jest.fn();
  store.subscribe(told);
  store.set((now) => ({ ...now, loading: false }));
  expect(told).not.toHaveBeenCalled();
  store.set((now) => ({ ...now, loading: true }));
  store.set(new Map());
  store.set(new Map());
  expect(told).toHaveBeenCalledTimes(3);
});
