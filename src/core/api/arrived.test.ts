import { arrivals } from './arrived';
import { noConnection } from './error';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

type Fine = { id: number; minutes: number };

test('on a connection that hangs a failure is told soon, and the next press finds what has arrived', async () => {
  const stored: Fine[] = [{ id: 1, minutes: 5 }];
  let isHanging = false;
  const arrived = arrivals();
  const press = () =>
    arrived<Fine, Fine>({
      what: { minutes: 5 },
      async send() {
        stored.push({ id: stored.length + 1, minutes: 5 });
        isHanging = true;
        throw noConnection();
      },
      read: () => (isHanging ? new Promise<Fine[]>(() => {}) : Promise.resolve([...stored])),
      isIt: ({ minutes }) => minutes === 5,
      wantsAnother: false,
    });

  for (let presses = 1; presses <= 2; presses++) {
    const told = press().catch(({ message }: Error) => message);
    await jest.advanceTimersByTimeAsync(8000);
    await expect(told).resolves.toBe('Нет соединения с сервером');
  }
  isHanging = false;
  await expect(press()).resolves.toEqual({ id: 2, minutes: 5 });
  expect(stored).toHaveLength(2);
});
