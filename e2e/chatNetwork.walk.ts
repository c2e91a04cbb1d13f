/*
 * Drives the chat in a browser, first to check that a place in the history survives a visit to a
 * passport, then to check that two phones agree after a minute of random moves over a broken
 * network. In the second walk one seeded generator feeds both the choice of moves and the fate of
 * requests. Once the network is mended, the bubbles on each screen and the rows of the server's
 * world are reduced to the same shape, text with reactions, and compared.
 */
import { type Page } from '@playwright/test';

import { reactionsOf } from '../server/api/chat/messageRecord';
import { CHAT } from '../server/world/chats';
import { type MessageRow } from '../server/world/chats/rows';
import { holdUntil } from './hand';
import { expect, test } from './walk';

const MARINA = '+79000000002';
const A_MINUTE_MS = 60_000;

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
const bubble = (page: Page, name: string | RegExp) => page.getByRole('group', { name, exact: true });
const field = (page: Page) => page.getByLabel('Текст сообщения');

test('whoever looks at a passport from the middle of the history comes back to their place', async ({
  page,
}) => {
  await page.goto(`/chat/${CHAT.club}`);
  await button(page, /^Закреплённое сообщение/).click();
  const rule = bubble(page, /: Правило клуба/);
  await expect(rule).toBeInViewport();
  await holdUntil(rule, button(page, 'Закрыть меню'));
  await button(page, 'Открыть паспорт').click();
  await expect(page).toHaveURL(/passport/);
  // Starts listening before the step back, since the answer could otherwise arrive before anyone
  // waits for it.
  const firstPage = page.waitForResponse(/messages$/);
  await page.goBack();
  await firstPage;
  await page.waitForTimeout(1000); // a list that jumps does so now
  await expect(rule).toBeInViewport();
});

/** Some requests get lost, with or without effect, and the others take up to three seconds, each its own. */
async function spoil(page: Page, random: () => number) {
  await page.route(/\/chats\/\d+\//, async (route) => {
    const chance = random();
    try {
      // One draw settles a request's fate: 0.05 is dropped before it reaches the server, 0.15 is
      // carried out there but its answer is lost, 0.5 passes through.
      if (chance < 0.1) return await route.abort();
      const response = await route.fetch();
      await new Promise((resolve) => setTimeout(resolve, random() * 3000));
      await (chance < 0.2 ? route.abort() : route.fulfill({ response }));
    } catch {
      // The page has gone.
    }
  });
}

/**
 * The products stay far below 2^53, so the arithmetic is exact. Seed 7 gives 337897 first, a draw
 * of about 0.00016. No draw reaches 1, which keeps `pick` inside its list, but a seed of 0 would
 * stay 0 for good.
 */
function randomOf(seed: number) {
  return () => (seed = (seed * 48_271) % 2_147_483_647) / 2_147_483_647;
}

/** What the walk itself has written. */
const MADE = /Слово|Едем/;
/** The list is virtual: so many rows are certainly there. */
const NEWEST = 8;

/** A message and its reactions, as a rider sees them. */
const gistOf = (row: MessageRow, riderId: number) => [
  row.poll ? `Голосование: ${row.poll.question}` : row.text,
  reactionsOf(row, riderId).map(
    ({ emoji, count, mine }) => `Реакция ${emoji}, ${count}${mine ? ', ваша — снять' : ''}`,
  ),
];

const shownOn = (phone: Page) =>
  phone.getByRole('group', { name: MADE }).evaluateAll((bubbles) =>
    bubbles
      .map((bubble) => ({ bubble, top: bubble.getBoundingClientRect().top }))
      .sort((a, b) => a.top - b.top)
      .map(({ bubble }) => {
        // Climbs to the largest ancestor that still holds just this bubble, because reactions may
        // sit outside the bubble itself. It stops where a second group comes in, so the page must
        // have one.
        let row = bubble;
        while (row.parentElement!.querySelectorAll('[role=group]').length === 1) row = row.parentElement!;
        const reactions = [...row.querySelectorAll('[aria-label^="Реакция"]')];
        // "Вы: Слово 3. Прочитано" becomes "Слово 3", which equals the row's text. The mark of an
        // unsent message is kept, so such a bubble fails the comparison.
        const name = bubble.getAttribute('aria-label')!.replace(/^Вы: |\. (Отправлено|Прочитано)$/g, '');
        return [name, reactions.map((one) => one.getAttribute('aria-label'))];
      }),
  );

test('after a minute of edits, reactions, votes and messages over a broken network, both phones show the same chat', async ({
  page,
  pageOf,
  server,
}) => {
  test.setTimeout(240_000);
  const random = randomOf(7);
  // An empty list gives undefined in spite of the `!`; `choose` tests for that, and in `vote` it
  // throws into the catch of the loop.
  const pick = <T>(from: T[]) => from[Math.floor(random() * from.length)]!;
  const phones = [page, await pageOf(MARINA)];
  await Promise.all(phones.map((phone) => phone.goto(`/chat/${CHAT.direct}`)));
  const { messages: all } = server.world.chats.rows.find(({ id }) => id === CHAT.direct)!;
  const before = all.length;
  await button(page, /^Прикрепить/).click();
  await page
    .getByRole('dialog')
    .getByRole('button', { name: /^Голосование/ })
    .click();
  await page.getByLabel('Вопрос').fill('Едем?');
  await page.getByLabel('Вариант 1').fill('Да');
  await page.getByLabel('Вариант 2').fill('Нет');
  await button(page, 'Отправить в чат').click();
  await phones[1]!.getByRole('radio').first().waitFor();

  let written = 0;
  async function choose(phone: Page, name: RegExp, action: string) {
    const message = pick(await phone.getByRole('group', { name }).all());
    if (!message) return false;
    await message.hover({ position: { x: 6, y: 12 } }); // beside a poll's options
    await phone.mouse.down();
    // The mouse is released even when the menu fails to open, or the next move would begin with
    // the button still pressed.
    await button(phone, 'Закрыть меню')
      .waitFor()
      .finally(() => phone.mouse.up());
    await phone.getByRole('dialog').getByRole('button', { name: action, exact: true }).click();
    return true;
  }
  const moves = {
    async write(phone: Page) {
      await field(phone).fill(`Слово ${++written}`);
      // A failed edit may have left the field in editing mode, so either button will do.
      await button(phone, /^(Отправить|Сохранить изменения)$/).click();
    },
    react: (phone: Page) => choose(phone, MADE, `Реакция ${pick(['👍', '🔥'])}`),
    async edit(phone: Page) {
      if (!(await choose(phone, /^Вы: Слово.*(Отправлено|Прочитано)$/, 'Изменить'))) return;
      await field(phone).fill(`Слово ${++written}, иначе`);
      await button(phone, 'Сохранить изменения').click();
    },
    vote: async (phone: Page) => pick(await phone.getByRole('radio').all()).click(),
  };
  await Promise.all(phones.map((phone) => spoil(phone, random)));
  const end = Date.now() + A_MINUTE_MS;
  await Promise.all(
    phones.map(async (phone) => {
      phone.setDefaultTimeout(4000);
      while (Date.now() < end) {
        await moves[pick(['write', 'react', 'react', 'edit', 'vote'] as const)](phone).catch(() =>
          phone.keyboard.press('Escape'),
        );
      }
    }),
  );

  for (const phone of phones) await phone.unrouteAll({ behavior: 'ignoreErrors' });
  for (const [index, phone] of phones.entries()) {
    await phone.keyboard.press('Escape'); // whatever the last move has left open
    const toNewest = button(phone, /^К последнему/);
    const unsent = phone.getByRole('group', { name: /Не отправлено$/ });
    // A round may scroll down, resend one unsent message and compare anew, as late requests can
    // still change both sides. The rider ids are 1 and 2, in the order of `phones`.
    await expect(async () => {
      if (await toNewest.isVisible()) await toNewest.click();
      if (await unsent.count()) {
        await unsent.first().click();
        await button(phone, 'Повторить').click();
      }
      const made = all.slice(before).slice(-NEWEST);
      expect((await shownOn(phone)).slice(-NEWEST)).toEqual(made.map((row) => gistOf(row, index + 1)));
    }).toPass({ timeout: 60_000, intervals: [500] });
  }
});
