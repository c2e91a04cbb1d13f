import { AppState } from 'react-native';

import { poll } from './polling';

test('a poll asks at once, one at a time, and only while the app is in front', async () => {
  jest.useFakeTimers();
  let turn!: (state: string) => void;
  AppState.currentState = 'active';
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_, listener) => {
    turn = listener as never;
    return { remove: () => {} } as never;
  });
  const answers: (() => void)[] = [];
  const heard: boolean[] = [];
  const end = poll(
    (wanted) => new Promise<void>((done) => answers.push(() => done(void heard.push(wanted())))),
    () => 1000,
  );
  const answer = async () => {
    answers.at(-1)!();
    await jest.advanceTimersByTimeAsync(0);
  };

  await answer();
  await jest.advanceTimersByTimeAsync(1000);
  expect(answers).toHaveLength(2);

  turn('background');
  turn('active'); // the old request still runs
  expect(answers).toHaveLength(2);
  await answer();
  expect([heard, answers.length]).toEqual([[true, false], 3]);

  turn('background');
  await answer();
  await jest.advanceTimersByTimeAsync(5000);
  turn('active');
  expect(answers).toHaveLength(4);
  end();
  await answer();
  await jest.advanceTimersByTimeAsync(5000);
  expect([heard.at(-1), answers.length]).toEqual([false, 4]);
});
