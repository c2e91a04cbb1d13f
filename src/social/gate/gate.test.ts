import { write } from '@/core/api/write';

import { createGate } from './gate';

const NORTH = { uid: 'north' };
const SOUTH = { uid: 'south' };

let answers: { resolve(reply: null): void; reject(error: Error): void }[];

beforeEach(() => {
  jest.useFakeTimers();
  answers = [];
  jest
    .spyOn(write, 'post')
    .mockImplementation(() => new Promise((resolve, reject) => answers.push({ resolve, reject })));
});
afterEach(() => jest.useRealTimers());

test('no barrier is opened while one is under way, and after a failure it can be tried again', async () => {
  const { state, openBarrier } = createGate();
  const holds = [openBarrier(NORTH), openBarrier(NORTH), openBarrier(SOUTH)];
  expect(answers).toHaveLength(1);
  answers[0]!.reject(new Error());
  await Promise.all(holds);
  expect(state.get()).toEqual({ opening: null, open: null });
  void openBarrier(SOUTH);
  expect(state.get().opening).toBe('south');
});

test('the barrier that was opened last shows as open for its own four seconds', async () => {
  const { state, openBarrier } = createGate();
  for (const barrier of [NORTH, SOUTH]) {
    const opened = openBarrier(barrier);
    answers.at(-1)!.resolve(null);
    await opened;
    jest.advanceTimersByTime(3000);
    expect(state.get().open).toBe(barrier.uid);
  }
  jest.advanceTimersByTime(1000);
  expect(state.get().open).toBeNull();
});
