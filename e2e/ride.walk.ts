/*
 * Records rides from a played track, starting with sign-in by phone number, and follows them to
 * the summary and the server. setOff brings each walk to a ride that is already moving; from there
 * the walks wait by the distance shown on the screen, not by the clock. Between them they cover
 * leaving for the garage, a pause with a slow upload, and a reload without a network.
 */
import { type Page } from '@playwright/test';

import { playRide } from '../src/platform/location/playRide';
import { answerStart, button, finished, finishRide, startRide, untilStored } from './riding';
import { expect, test } from './walk';

// No account is signed in beforehand, as signIn goes through the login screen itself.
test.use({ as: null });
test.slow(); // a ride takes its time

async function signIn(page: Page) {
  await page.goto('/');
  await page.getByLabel('Номер телефона').pressSequentially('9000000001');
  await page.getByRole('checkbox').click();
  await button(page, 'Продолжить').click();
  // No button follows: the last digit of the code is enough to go on.
  await page.getByLabel('Код из SMS').pressSequentially('1234');
  await expect(page.getByRole('heading', { name: 'Лента' })).toBeVisible();
}

/** From the dock's button to the first metres. */
async function setOff(page: Page, speed: number) {
  // Has to come before signIn opens the first page. The script runs anew in each document, so
  // there is also a ride to play after a reload.
  await page.addInitScript(playRide, { ride: 'forest', speed });
  await signIn(page);
  await startRide(page);
  await answerStart(page);
  await riddenTo(page, 0.1);
}

/**
 * Takes the first number from the tile's label, so "Дистанция: 0.42" gives 0.42. A label without a
 * number gives NaN, which is greater than nothing, so riddenTo goes on polling.
 */
async function kmShown(page: Page) {
  const tile = await button(page, /^Дистанция: /).getAttribute('aria-label');
  return Number(tile?.match(/[\d.]+/)?.[0]);
}

const riddenTo = (page: Page, km: number) =>
  expect.poll(() => kmShown(page), { timeout: 30_000 }).toBeGreaterThan(km);

test('the way from a ride to the garage leads to the tabs that are there', async ({ page }) => {
  await setOff(page, 6);
  await button(page, /^Техника: /).click();
  await button(page, /Добавить технику в гараж/).click();
  await expect(page).toHaveURL(/\/garage/);
  await expect(page.getByRole('tab', { name: 'Профиль', includeHidden: true })).toHaveCount(1);
});

test('a ride from the first hold to the summary, and on to the server', async ({ page, server }) => {
  await setOff(page, 2); // who rides on ends his pause in half a minute: time enough to end it by hand
  await button(page, 'Поставить запись на паузу').click();
  await expect(page.getByText('на паузе')).toBeVisible();
  await button(page, 'Продолжить запись').click();
  await riddenTo(page, 0.2);

  // Holds the upload back for two seconds, so that the buttons can be seen disabled while the ride
  // is being saved.
  server.trouble({ path: '/rides', delayMs: 2000, times: 1 });
  // Whoever left now would lose the summary and the engine hours.
  await finishRide(page, page.getByRole('button', { name: 'На главную', disabled: true }));
  await expect(button(page, /^Свернуть/)).toBeDisabled();
  await expect(finished(page)).toBeVisible();
  const hours = page.getByLabel('Моточасы на счётчике');
  await hours.fill('');
  await button(page, 'Записать моточасы и закрыть').click();
  await expect(page.getByText(/Моточасы: укажите число/)).toBeVisible();
  // A decimal comma has to be understood: the entry checked at the end holds 120.5.
  await hours.fill('120,5');
  await button(page, 'Записать моточасы и закрыть').click();
  await expect(page.getByRole('heading', { name: 'Лента' })).toBeVisible();

  // Taking the rest apart as well proves that a single ride arrived.
  const [ride, ...others] = server.world.rides;
  expect(others).toEqual([]);
  expect(ride).toMatchObject({ ownerId: 1, eventId: null, note: null });
  expect(ride!.distanceM).toBeGreaterThan(200);
  expect(ride!.points.some(({ brk }) => brk === 'pause')).toBe(true); // a slow machine also rides to the next halt
  expect(server.world.garage.hoursEntries).toMatchObject([{ motoId: '101', rideId: ride!.id, hours: 120.5 }]);
});

test('a ride outlives a reload and a dead network, and arrives once and whole', async ({ page, server }) => {
  await setOff(page, 20);
  const networkIsBack = server.trouble({ cut: 'before' });
  await riddenTo(page, 0.4);
  // Something must be on the disk before the reload, or there would be no ride to continue.
  await untilStored(page, /^tracks\/active\/seg-\d+\.json$/, 3000); // some thirty seconds of riding
  await page.reload();
  await button(page, /^Продолжить запись/).click();
  await riddenTo(page, 0.6);
  // Measured from what the tile shows now: at 0.63 it waits for more than 0.83. That makes sure of
  // fresh metres after the reload.
  await riddenTo(page, (await kmShown(page)) + 0.2);
  await finishRide(page, page.getByText(/^Нет сети — поездка сохранена на телефоне/));
  await button(page, 'Готово').click();
  expect(server.world.rides).toEqual([]);

  networkIsBack();
  await page.reload();
  await expect.poll(() => server.world.rides.length, { timeout: 30_000 }).toBe(1);
  const [{ distanceM, points }] = server.world.rides as [(typeof server.world.rides)[0]];
  expect(distanceM).toBeGreaterThan(600);
  // The point marked 'lost' is where the recording broke off. If there were none, the index would
  // be -1 and the next check would fail; with more than ten points on either side, both halves
  // have arrived.
  const reloadedAt = points.findIndex(({ brk }) => brk === 'lost');
  expect(reloadedAt).toBeGreaterThan(10);
  expect(points.length - reloadedAt).toBeGreaterThan(10);
});
