/*
 * Presses the finishes of 60 riders, for one lap and for three, on each network in NETWORKS, with
 * restarts in between, and compares the day after a minute of good network.
 */
import { POINT } from '@server/world/course';

import { NETWORKS, raceDay } from './testing/raceDay';

const NETWORK_NAMES = Object.keys(NETWORKS) as (keyof typeof NETWORKS)[];

test.each(NETWORK_NAMES.flatMap((network) => [1, 3].map((laps) => [network, laps] as const)))(
  'network: %s. A mass finish (laps: %d) is held as it was pressed, though the app is ended now and then',
  async (network, laps) => {
    const day = await raceDay({ riders: 60, laps, seed: laps });
    day.startAll();
    let scanner = await day.open(POINT.day1.finish);
    day.through(network);
    for (let mark = 0; mark < laps * 60; mark++) {
      // Numbers go round: mark 59 is rider 60, mark 60 is rider 1 again.
      await day.fix(scanner, (mark % 60) + 1);
      if (day.roll(20)) continue;
      await day.restart();
      scanner = await day.open(POINT.day1.finish);
    }
    day.through('good');
    await day.pass(60_000);
    day.compare();
  },
);
