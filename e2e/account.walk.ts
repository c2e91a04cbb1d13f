/*
 * Walks through a rider's documents, the consent to store the pulse, and linked watches. The tests
 * act on the page through its roles and texts, then look in `server.world` for what was stored and
 * in `server.seen` for what was requested. Failures are staged with `server.trouble`.
 */
import { type Page } from '@playwright/test';

import { expect, test } from './walk';

/**
 * `exact` matters here: by default Playwright matches part of a name, so «Отвязать» would also
 * find «Отвязать часы».
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

test('a document goes to its review, and a refused one says why', async ({ page, server }) => {
  const upload = async (name: string, mimeType: string) => {
    await button(page, 'Заменить').first().click();
    // Listening has to start before the click that opens the chooser, and the promise is awaited
    // only afterwards; awaiting it here would block the click.
    const chooser = page.waitForEvent('filechooser');
    await button(page, 'PDF файл').click();
    // The bytes are the same for each file, so the zip and the PDF differ only in name and MIME
    // type.
    await (await chooser).setFiles({ name, mimeType, buffer: Buffer.from('%PDF-1.4') });
  };
  await page.goto('/documents?focus=MEDICAL');
  await expect(page.getByText('На снимке не видно печати врача')).toBeVisible();
  await button(page, 'Посмотреть загруженный документ: Медицинская справка').click();
  await button(page, 'Закрыть').click();

  await upload('справка.zip', 'application/zip');
  await expect(page.getByText('Не удалось загрузить: подойдёт снимок или PDF.')).toBeVisible();
  await upload('справка.pdf', 'application/pdf');
  await expect(page.getByText('Документ загружен. Медицинская справка')).toBeVisible();
  await expect(page.getByText('На проверке', { exact: true })).toBeVisible();
  // On arrays toMatchObject also compares the length, so this shows that the refused zip left no
  // upload behind.
  expect(server.world.uploads).toMatchObject([{ name: 'справка.pdf', field: 'file' }]);
});

test('the pulse is allowed before a link code and taken back, and the journal has both', async ({
  page,
  server,
}) => {
  // Installed before the page loads, so that the page's countdown runs on the controlled clock.
  // Time still passes by itself until it is moved.
  await page.clock.install();
  await page.goto('/account/garmin');
  await button(page, 'Получить код привязки').dblclick();
  // Fails one request only, so the second press of the same button gets through.
  server.trouble({ path: '/profile/consent', status: 500, times: 1 });
  await button(page, 'Разрешить сохранять пульс').click();
  await expect(page.getByText('Сервер не ответил.')).toBeVisible();
  await button(page, 'Разрешить сохранять пульс').click();
  // A few seconds may have gone by before the label is read, so 9:50 to 9:59 pass as well as
  // 10:00.
  await expect(page.getByText(/истечёт через (10:00|9:5\d)/)).toBeVisible();
  // One start, in spite of the double click and the repeated consent.
  expect(server.seen.filter(({ path }) => path === '/devices/link/start')).toHaveLength(1);

  await page.getByRole('switch', { name: 'Сохранять пульс с часов' }).click();
  await button(page, 'Отозвать').click();
  await expect(page.getByText('Выключено — часы передают только')).toBeVisible();

  await page.clock.fastForward('10:00'); // the phone has slept
  await expect(button(page, 'Получить код привязки')).toBeVisible();

  // Taking the consent back adds an entry and leaves the earlier one in place, so both are
  // expected.
  await page.goto('/account/consents');
  await expect(page.getByText('Отозвано · health-1.0')).toBeVisible();
  await expect(page.getByText('Дано · health-1.0')).toBeVisible();
});

test.describe('with watches', () => {
  // This group signs in as another user, who already has watches linked.
  test.use({ as: '+79000000002' });

  test('each screen has its own kind, which can be unlinked', async ({ page, server }) => {
    await page.goto('/account/amazfit');
    await expect(page.getByText('Amazfit (Zepp OS)', { exact: true })).toBeVisible();
    await expect(page.getByText('Fenix 7')).toBeHidden();
    await page.getByRole('switch', { name: 'Записывать личные поездки' }).click();
    await expect(page.getByRole('switch', { name: 'Записывать личные поездки' })).toBeChecked();
    await button(page, 'Отвязать часы').click();
    await button(page, 'Отвязать').click();
    await expect(page.getByText('Пока нет привязанных часов Amazfit')).toBeVisible();
    // Unlinking must remove only the watch of this screen; the other one is the single device
    // left.
    expect(server.world.devices).toMatchObject([{ label: 'Fenix 7' }]);
  });
});
