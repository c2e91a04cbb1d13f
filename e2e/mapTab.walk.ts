/*
 * Walks through the map tab with the unified map switched on: search, trail and host, then layers
 * and links, then a whole ride. The tests press through the app and check the result on the
 * screen, in the address, or in the server's own record of requests and rides. Faults are set on
 * the server just before the action they are meant for, since they are used up by the first
 * requests that match.
 */
import { type Page } from '@playwright/test';

import { SPOT, TRACK } from '../server/world/trails';
import { playRide } from '../src/platform/location/playRide';
import { handOf } from './hand';
import { answerStart, button } from './riding';
import { expect, test } from './walk';

test.use({ actionTimeout: 45_000 });
test.slow(); // a map is drawn without a graphics card here
// Set before each test opens a page, so that the app finds the flag at its first request.
test.beforeEach(({ server }) => void (server.world.config.unifiedMap = true));

const heading = (page: Page, name: string) => page.getByRole('heading', { name });

/** Until it has acted: on a busy machine a timed hold may end too soon. */
async function holdUntil(page: Page, name: string, hasActed: () => Promise<void>) {
  // The hand stays down until hasActed resolves. If that fails, the error ends the test and the
  // button is not let go.
  const hand = await handOf(page, 'mouse');
  await hand.down(button(page, name));
  await hasActed();
  await hand.up();
}

test('from the search to a trail, a bed near it, and its host', async ({ page, server }) => {
  const searches = () => server.seen.filter(({ path }) => path.startsWith('/map/search'));
  await page.goto('/map');
  await button(page, 'Поиск мест, троп, жилья и гидов').click();
  const field = page.getByPlaceholder('Места, тропы, жильё, гиды, события');
  await field.fill('п');
  await expect(page.getByText('Введите название места, тропы, базы, гида или события')).toBeVisible();
  await field.fill('пустыня');
  await expect(page.getByText('Ничего не найдено')).toBeVisible();

  // The answer to an earlier text comes last.
  server.trouble({ path: /^\/map\/search/, delayMs: 1500, times: 1 });
  await field.fill('камен');
  // Two searches so far: 'пустыня' and 'камен', none for the single letter. The wait also makes
  // sure that 'камен' has taken the delay; typed over too soon, it might not be sent, and the next
  // search would be the slow one.
  await expect.poll(searches).toHaveLength(2);
  await field.fill('просека ');
  await expect(button(page, /^Просека Лысого/)).toBeVisible();
  // Longer than the delay of 1500, so the late answer has come by now and the check below means
  // something.
  await page.waitForTimeout(1600);
  await expect(button(page, /^Каменная река/)).toHaveCount(0);
  expect(searches()).toHaveLength(3);

  await button(page, /^Просека Лысого/).click();
  await expect(heading(page, 'Просека Лысого')).toBeVisible();
  // Fails once only: the first press shows the error, the second goes through.
  server.trouble({ method: 'POST', path: /favorite$/, status: 500, body: {}, times: 1 });
  await button(page, 'В избранное').click();
  await expect(page.getByText(/^Не удалось добавить в избранное/)).toBeVisible();
  await button(page, 'В избранное').click();
  await expect(page.getByText('Трек добавлен в избранное')).toBeVisible();

  await button(page, /^Проживание рядом/).click();
  await button(page, /^Гостевой дом/).click();
  await expect(page.getByText('Сушка экипировки')).toBeVisible();
  // A double press must open the host's page once. With two entries in the history, the single
  // step back below would not reach the map.
  await button(page, 'Связаться с гостиницей').dblclick();
  await expect(page).toHaveURL(/\/provider\//);
  await page.goBack();
  await button(page, 'Просека Лысого').click(); // its sign on the map
  await expect(heading(page, 'Просека Лысого')).toBeVisible();

  // Events arrive several to a request, so the bodies are flattened into one list of names. The
  // poll calls this anew each time, and other events among them do no harm.
  const counted = () =>
    server.seen
      .filter(({ path }) => path === '/app-events')
      .flatMap(({ body }) => (body as { events: { name: string }[] }).events.map(({ name }) => name));
  await expect
    .poll(counted, { timeout: 15_000 })
    .toEqual(expect.arrayContaining(['map_open', 'map_search', 'map_sheet', 'contact_open']));
});

test('the chosen layers outlive a reload; a trail’s page leads to the map again and again', async ({
  page,
}) => {
  await page.goto(`/map?spot=${SPOT.ford}`);
  await button(page, /^В области карты: .*троп/).click();
  await expect(button(page, /^Тропы, \d/)).toBeVisible();
  await page.keyboard.press('Escape');
  await button(page, 'Слои карты').click();
  await page.getByText('Тропы райдеров', { exact: true }).click();
  // The address still names the spot, but not the layers, so the choice has to come from what the
  // app has kept.
  await page.reload();
  await button(page, 'Слои карты').click();
  await expect(page.getByRole('switch', { name: 'Тропы райдеров' })).not.toBeChecked();

  await page.goto(`/map?track=${TRACK.reviewed}`);
  await button(page, 'Подробнее').click();
  await button(page, 'На карте').click();
  await expect(button(page, 'Ехать по тропе')).toBeVisible();
  await button(page, 'Ехать по тропе').click();
  // The pattern leaves room for other parameters before the track.
  await expect(page).toHaveURL(new RegExp(`/ride\\?.*communityTrack=${TRACK.reviewed}`));
});

test('start, lock, unlock and stop a ride inside the map tab', async ({ page, server }) => {
  server.world.config.rideInMap = true;
  const ridesBefore = server.world.rides.length;
  const dock = page.getByRole('tab', { name: 'Профиль' });
  // The label's first 11 characters are 'Дистанция: '. What follows, such as '0,35 км', gets a
  // point for its comma, and parseFloat stops at the unit: 0.35.
  const ridden = async () =>
    parseFloat((await button(page, /^Дистанция: /).getAttribute('aria-label'))!.slice(11).replace(',', '.'));
  // Must come before goto: an init script runs ahead of the page's own scripts, so the played ride
  // is in place when the app starts.
  await page.addInitScript(playRide, { ride: 'forest', speed: 10 });
  await page.goto('/');
  await page.getByRole('tab', { name: /^Карта/ }).click();

  await button(page, 'Начать запись трека').click();
  await answerStart(page);
  await expect.poll(ridden, { timeout: 30_000 }).toBeGreaterThan(0.1);
  await expect(page).toHaveURL('/map');
  // The ride is drawn on the tab's own map; a second canvas would mean a second map.
  await expect(page.locator('canvas')).toHaveCount(1);
  await expect(dock).toBeHidden();

  await button(page, 'Слои карты').click();
  await expect(page.getByText('Что показывать на карте.')).toBeVisible();
  await page.keyboard.press('Escape');

  await button(page, 'На главную').click();
  await expect(dock).toBeVisible();
  await page.getByRole('tab', { name: /^Запись идёт/ }).click();
  await expect(dock).toBeHidden();

  await button(page, 'Заблокировать экран').click();
  // Force skips the check that nothing covers the button. The press lands where the button is, and
  // the locked screen has to swallow it.
  await button(page, 'Слои карты').click({ force: true });
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await holdUntil(page, 'Разблокировать экран', () =>
    expect(page.getByText('Экран заблокирован')).toBeHidden(),
  );

  // More than the 0.1 seen at the start, so the recording went on while the screen was locked.
  await expect.poll(ridden, { timeout: 30_000 }).toBeGreaterThan(0.35);
  await holdUntil(page, 'Завершить запись', () =>
    expect(page.getByLabel('Моточасы на счётчике')).toBeVisible(),
  );
  await button(page, 'Сохранить моточасы').click();
  await expect(button(page, 'Начать запись трека')).toBeVisible();
  await expect(dock).toBeVisible();
  // Counted against the number from before the ride, since the world may already hold some.
  expect(server.world.rides).toHaveLength(ridesBefore + 1);
});
