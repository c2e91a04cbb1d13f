import { readdirSync } from 'node:fs';
import { resolve } from 'node:path';

import { type Ratio } from '../bench/ratio';

/** npm run bench [name …]: runs bench/name.ts, or all of them. Each measures ratios within one run. */
async function bench() {
  const asked = process.argv.slice(3);
  const all = readdirSync('bench')
    .filter((file) => file.endsWith('.ts') && file !== 'ratio.ts')
    .map((file) => file.slice(0, -3));
  for (const name of asked.length ? asked : all) {
    const { measure } = require(resolve('bench', name)) as { measure(): Ratio[] | Promise<Ratio[]> };
    for (const { name: what, ratio, atMost } of await measure()) {
      const figure = `${what}: ${Number(ratio.toFixed(2))}`;
      if (atMost === undefined) console.log(`· ${figure}`);
      else console.log(`${ratio <= atMost ? '✓' : '✗'} ${figure} (at most ${atMost})`);
    }
  }
  process.exit(0);
}

bench().catch((error) => {
  console.error(error);
  process.exit(1);
});
