/*
 * Plays each shot in the tested app and writes the resulting screen to a page file. The shots come
 * from a global; world and phone are set up before the launch, and then the steps are walked one
 * after another.
 */
import { screen } from '@testing-library/react-native';
import { writeFileSync } from 'node:fs';

import { type Shot } from '../scripts/shots';
import { launch, onThePhone, pass, signInAs } from './app';
import { layOut } from './layout/boxes';
import { pageOf } from './layout/paint';
import { phone } from './phone';
import { type Name, walk } from './steps';

/** From scripts/look.ts. */
const { shots } = globalThis as unknown as { shots: (Shot & { appearance: string; page: string })[] };

const server = onThePhone();

/** The whole of a name where something bears it, or else whatever contains it. */
function named(text: string): Name {
  // Exact matches by text and by label come first, so that a short name is not taken for a longer
  // one containing it.
  const found = [screen.queryAllByText(text), screen.queryAllByLabelText(text)].flat();
  return found.length ? text : new RegExp(text.replace(/[^\p{L}\d ]/gu, '\\$&'), 'iu');
}

test.each(shots)('$path', async ({ path, as, flags, steps, appearance, page }) => {
  const { world } = server();
  for (const flag of flags) world.config[flag] = true;
  phone.secrets.set('appearance', appearance);
  const account = world.accounts.find((one) => one.phone === as);
  if (account) signInAs(server(), account.id);
  try {
    await launch(path);
    await pass(1500);
    // The last thing pressed is where a later `type` writes, so a field has to be pressed before
    // it is typed into.
    let field: Name = '';
    for (const { verb, value } of steps) {
      if (verb === 'wait') await pass(Number(value));
      else if (verb === 'scroll') await walk({ scroll: Number(value) });
      else if (verb === 'type') await walk({ type: value, into: field });
      else if (verb === 'hold') await walk({ hold: named(value) });
      else await walk({ press: (field = named(value)) });
    }
  } finally {
    // Also reached when a step throws: the page then shows the screen as the failure left it, and
    // the test fails all the same.
    writeFileSync(page, pageOf(layOut()).replaceAll(server().origin, 'http://phone'));
  }
});
