/*
 * Walks through the garage list: adding a vehicle, answering transfers, surviving failed loads,
 * remembering the chosen view and opening the form from the ride screen. Server failures are
 * switched on with `server.trouble`, which returns a function that ends them, so a test can show
 * the failure and then the recovery on the same page. The order matters, since a failure before
 * the first load and one after it must look different.
 */
import { type Page } from '@playwright/test';

import { playRide } from '../src/platform/location/playRide';
import { handOf } from './hand';
import { answerStart, startRide } from './riding';
import { expect, test } from './walk';

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
const tab = (page: Page, name: string) => page.getByRole('tab', { name, exact: true });
const form = (page: Page) => page.getByRole('dialog', { name: 'Добавить технику' });

test.describe('with an empty garage', () => {
  // Signs in as another rider, whose vehicles carry ownerId 40 in the server's world.
  test.use({ as: '+79000000040' });

  test('a vehicle is added once, and a failed save loses nothing', async ({ page, server }) => {
    await page.goto('/garage');
    await button(page, 'Добавить технику — 30 секунд').click();
    await button(page, 'Добавить').click();
    await expect(page.getByText('Укажите марку техники')).toBeVisible();

    await button(page, 'Квадроцикл').click();
    await button(page, 'Другая').click();
    // Typed on the keyboard without naming a field, so choosing «Другая» has to move the focus
    // into the brand field. The spaces around the name must be gone when it is saved.
    await page.keyboard.type(' Aodes ');
    await expect(page.getByText('Укажите марку техники')).toBeHidden();
    await page.getByLabel('Модель').fill('Pathcross');
    await page.getByLabel('Моточасы при покупке').fill('1 012,5');
    await page.getByLabel('VIN / рамный номер').fill('lx12');
    // The picker goes from year to month to day: 2024, March and 5 show as 05.03.2024 and are
    // stored as 2024-03-05. «Добавить» is hidden while it is open.
    await button(page, 'Дата покупки').click();
    await expect(button(page, 'Добавить')).toBeHidden();
    await page.getByText('2024', { exact: true }).click();
    await button(page, 'Март 2024').click();
    await page.getByText('5', { exact: true }).click();
    await expect(page.getByText('05.03.2024')).toBeVisible();

    const mended = server.trouble({ path: '/garage', status: 500 });
    await button(page, 'Добавить').click();
    await expect(page.getByText('Сервер не ответил. Попробуйте через пару минут.')).toBeVisible();
    mended();
    // The form is sent again without retyping, which proves that the failed save kept the input.
    // The double click must still store one vehicle.
    await button(page, 'Добавить').dblclick();

    // The \s also accepts a non-breaking space between the thousands.
    await expect(button(page, /^Aodes Pathcross, 1\s012,5 моточасов\. Открыть$/)).toBeVisible();
    await expect(form(page)).toBeHidden();
    // toMatchObject compares array lengths too, so a second vehicle of this owner would fail here.
    expect(server.world.garage.vehicles.filter(({ ownerId }) => ownerId === 40)).toMatchObject([
      { vehicle_type: 'QUAD', brand: 'Aodes', vin: 'LX12', year: null, purchaseDate: '2024-03-05' },
    ]);
  });
});

test('the list marks what needs the owner, and a transfer is taken or declined', async ({ page, server }) => {
  server.world.garage.transfers.push({ id: '602', motoId: '104', toId: 1, salePrice: 0 });
  await page.goto('/garage');
  await expect(button(page, 'Yamaha WR250F, 118,4 моточасов. Требует внимания. Открыть')).toBeVisible();
  await expect(button(page, 'Учебный, 42,0 моточасов. Есть заказ-наряд. Открыть')).toBeVisible();
  await expect(button(page, 'CFMOTO CFORCE 600, 214,5 моточасов. Открыть')).toBeVisible();
  await expect(page.getByText('Сервис просит доступ к журналу')).toBeVisible();

  // More than one card can have a «Закрыть» button; the last one belongs to the transfer that is
  // declined here.
  await button(page, 'Закрыть').last().click();
  await expect(page.getByText('Передача отклонена')).toBeVisible();
  await expect(page.getByText('KTM 300 EXC')).toBeHidden();

  // With the other transfer declined, one offer is left, so this name matches a single button. The
  // sheet it opens has its own «Принять» to confirm.
  await button(page, 'Принять технику').click();
  await expect(page.getByText('«Husqvarna TE 300» появится в вашем гараже.')).toBeVisible();
  await button(page, 'Принять').click();
  await expect(page.getByText('Техника принята')).toBeVisible();
  await expect(button(page, /^Husqvarna TE 300, 108,0 моточасов/)).toBeVisible();
  await expect(page.getByText('Входящая передача')).toBeHidden();
});

test('a first failure offers a retry; a later one keeps the list', async ({ page, server }) => {
  const row = button(page, /^Yamaha WR250F/);
  const hand = await handOf(page, 'finger');
  // Pulls the list down by 200 pixels to refresh it, starting from the incoming transfer, so that
  // card has to be on the screen.
  async function pullDown() {
    await hand.down(page.getByText('Входящая передача'));
    await hand.drag(0, 200);
    await hand.up();
  }
  // Fails the very first load, when there is no list to fall back on, so the page offers a retry
  // instead.
  let mended = server.trouble({ path: '/garage', status: 500 });
  await page.goto('/garage');
  await expect(page.getByText('Гараж не загрузился')).toBeVisible();
  mended();
  await button(page, 'Повторить загрузку').click();
  await expect(row).toBeVisible();

  mended = server.trouble({ path: '/garage', cut: 'before' });
  await pullDown();
  await expect(page.getByText(/^Нет связи\. Показываем сохранённое \d+ [а-я]+, \d\d:\d\d\.$/)).toBeVisible({
    timeout: 15_000,
  });
  mended();
  // Repeats the pull together with the check until the notice goes. The short inner timeout keeps
  // a failed round from using up the test's time.
  await expect(async () => {
    await pullDown();
    await expect(page.getByText(/^Нет связи/)).toBeHidden({ timeout: 1500 });
  }).toPass();

  // The same 500 as at the start, but now a list is on the screen and must stay there beside the
  // message.
  server.trouble({ path: '/garage', status: 500 });
  await pullDown();
  await expect(page.getByText('Сервер не ответил. Попробуйте через пару минут.')).toBeVisible();
  await expect(row).toBeVisible();
});

test('the view is remembered, and a link’s wins', async ({ page }) => {
  await page.goto('/garage');
  await tab(page, 'Магазин').click();
  await page.goto('/garage');
  await expect(tab(page, 'Магазин')).toHaveAttribute('aria-selected', 'true');
  // The shop is the remembered view by now, so seeing the vehicles proves that the link overrides
  // it.
  await page.goto('/garage?view=mine');
  await expect(button(page, /^Yamaha WR250F/)).toBeVisible();

  // With the shop in front, the request to add must wait: the form opens once the rider's own
  // vehicles are shown.
  await page.goto('/garage?view=shop&add=1');
  await expect(tab(page, 'Магазин')).toHaveAttribute('aria-selected', 'true');
  await expect(form(page)).toBeHidden();
  await tab(page, 'Моя техника').click();
  await expect(form(page)).toBeVisible();
});

test('the ride screen opens the form each time that it asks for it', async ({ page }) => {
  test.slow();
  await page.addInitScript(playRide, { ride: 'forest', speed: 1 });
  // Starts from the shop view, so a request from the ride screen also has to bring the rider's own
  // vehicles to the front.
  await page.goto('/garage?view=shop');
  await startRide(page);
  await answerStart(page);
  for (const time of [1, 2]) {
    // The first pass is already on the ride screen; the second has to return to it from the
    // garage.
    if (time === 2)
      await button(page, /^Идёт запись/)
        .first()
        .click();
    await button(page, /^Техника: /).click();
    await page.getByText('Добавить технику в гараж').click();
    await expect(form(page)).toBeVisible();
    await page.keyboard.press('Escape');
    await expect(form(page)).toBeHidden();
    // A second garage shown on top of the first would give two headings.
    await expect(page.getByRole('heading', { name: 'Мой гараж' })).toHaveCount(1);
  }
});
