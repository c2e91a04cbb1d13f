import { POINT } from '@server/world/course';

import { RACE } from './testing/marshalPhone';
import { type NETWORKS, raceDay } from './testing/raceDay';

test.each<keyof typeof NETWORKS>(['good', 'slow', 'stalling', 'cut', 'none'])(
  'network: %s. A class starts line by line, each on its time, though in every line somebody is missing, and the app is ended',
  async (network) => {
    const day = await raceDay({ riders: 40 });
    day.publishLines();
    let start = await day.open(POINT.day1.start);
    day.through(network);
    const late: number[] = [];
    for (let line = 0; line < 8; line++) {
      expect(start.state.get().lineIndex).toBe(line);
      const { registrationId, startNumber } = start.state.get().lines!.list[line]!.riders[line % 5]!;
      day.app().toggleAbsent(start, registrationId);
      late.push(startNumber!);
      await day.startLine(start);
      await day.pass(25_000);
      if (line === 4) {
        await day.restart();
        start = await day.open(POINT.day1.start);
      } else await day.pass(5000);
    }
    expect(start.state.get().lineIndex).toBe(8);
    for (const number of late) await day.fix(start, number);
    day.through('good');
    await day.pass(60_000);
    day.compare();
  },
);

test.each<keyof typeof NETWORKS>(['good', 'slow', 'stalling', 'cut', 'none'])(
  'network: %s. Who leaves by his number right before his line keeps that time, and the line leaves on its own',
  async (network) => {
    const day = await raceDay({ riders: 40 });
    day.publishLines();
    const start = await day.open(POINT.day1.start);
    day.through(network);
    for (let line = 0; line < 8; line++) {
      const { startNumber } = start.state.get().lines!.list[line]!.riders[line % 5]!;
      await day.fix(start, startNumber!);
      await day.pass(200);
      const already = day.pressed.length;
      await day.startLine(start);
      const own = day.pressed.findIndex(({ number }, i) => i >= already && number === startNumber);
      day.pressed.splice(own, 1);
      await day.pass(29_000);
      expect(start.state.get().lineIndex).toBe(line + 1);
    }
    day.through('good');
    await day.pass(60_000);
    day.compare();
  },
);

test('who taps again because a slow network shows nothing does not start the next line, which has come under his finger', async () => {
  const day = await raceDay({ riders: 10 });
  day.publishLines();
  const start = await day.open(POINT.day1.start);
  day.through('slow');
  await day.startLine(start);
  while (start.state.get().lineIndex === 0) {
    await day.pass(300);
    void day.app().startLine(start);
  }
  await day.pass(700);
  void day.app().startLine(start, 400); // the finger came down before the marshal could see the next line
  await day.pass(10_000);
  day.compare();
  await day.startLine(start);
  await day.pass(10_000);
  day.compare();
});

test('a class that had started before is told as such, though the start has waited for a network and then for the clock', async () => {
  const day = await raceDay({ riders: 5 });
  day.startAll();
  const start = await day.open(POINT.day1.start);
  day.through('none');
  await day.sleep(60_000);
  void day.app().openMassStart(start);
  await day.pass(5000);
  void day.app().triggerMassStart(start, 'ALL');
  await day.pass(5000);
  day.tellNoTime(503);
  day.through('good');
  await day.pass(30_000);
  day.tellNoTime(200);
  await day.pass(20_000);
  expect((await day.app().pending(RACE)).failed).toMatchObject([
    { error: 'Уже стартовали раньше. Время прежнее' },
  ]);
});
