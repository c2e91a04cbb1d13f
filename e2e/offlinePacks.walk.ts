/*
 * Checks that downloaded map areas serve without a network. One test plants a finished pack in the
 * browser's IndexedDB, adds satellite pictures, opens the map while recording requests, and
 * deletes the pack. The other downloads the area of a trail through the page and then goes offline
 * before following it. In both, the first request for /map-pack fails, so that the retry is
 * exercised too.
 */
import { type Page } from '@playwright/test';

import { TRACK } from '../server/world/trails';
import { expect, test } from './walk';

/**
 * Serves both as the eventId in the pack's description and as the folder in its storage keys, so
 * the two agree.
 */
const KEY = 'g11z13_1364_647_1366_649';

test.slow(); // a map is drawn without a graphics card here

/** What a ride on a mobile network leaves on the phone. */
const cacheArea = (page: Page) =>
  page.evaluate(async (key) => {
    // This body runs in the browser and cannot see the constants of the test, which is why KEY
    // comes in as an argument. The files are fetched before the transaction opens: IndexedDB
    // commits a transaction left without requests, and a fetch in between would end it.
    const files: Record<string, string | Blob> = {};
    for (const name of [
      'map.pmtiles',
      'contours.pmtiles',
      'terrain.pmtiles',
      'fonts/NotoSans/1024-1279.pbf',
    ]) {
      files[name] = await (await fetch(`/maptiles/${name}`)).blob();
    }
    files['meta.json'] = JSON.stringify({
      eventId: key,
      bbox: [60.05, 55, 60.2, 55.1],
      maxzoom: 13,
      auto: true,
      createdAt: Date.now(),
      sizes: { map: 2 ** 20 },
      style: await (await fetch('/maptiles/style.json')).json(),
    });
    // No version is given, so an existing database opens as it is, while a missing one would be
    // created without the files store. The page must therefore have been opened first.
    const opening = indexedDB.open('ostra-documents');
    await new Promise((opened) => (opening.onsuccess = opened));
    const writing = opening.result.transaction('files', 'readwrite');
    for (const [name, content] of Object.entries(files)) {
      writing.objectStore('files').put({ content, at: Date.now() }, `offline/${key}/${name}`);
    }
    // Waiting for the whole transaction, not for single puts, makes sure that the reload in the
    // test finds the complete pack.
    await new Promise((written) => (writing.oncomplete = written));
  }, KEY);

test('a pack gets its pictures, is drawn from the phone alone, and is removed', async ({ page, server }) => {
  const button = (name: string | RegExp) => page.getByRole('button', { name });
  await page.goto('/offline-packs');
  await expect(page.getByText('Скачанных районов пока нет')).toBeVisible();
  await cacheArea(page);
  await page.reload();

  server.trouble({ path: '/map-pack', status: 503, body: {}, times: 1 });
  await button('Добавить спутник').click();
  await expect(page.getByText('Сервер не нарезал спутник (503)')).toBeVisible();
  await page.keyboard.press('Escape');
  await button('Добавить спутник').dblclick();
  await expect(page.getByText(/со спутником/)).toBeVisible();
  // Three clicks give two requests: the refused one, and a single one for the double click.
  expect(server.seen.filter(({ path }) => path === '/map-pack')).toHaveLength(2);

  // Recording begins only now, because planting the pack fetched from maptiles itself and those
  // requests would spoil the empty list expected below.
  const asked: string[] = [];
  page.on('request', (request) => asked.push(request.url()));
  await button(/^Район записи/).click();
  await expect(page.getByRole('heading', { name: 'Офлайн-карта', exact: true })).toBeVisible();
  await expect(page.locator('canvas.maplibregl-canvas')).toBeVisible();
  await expect(page.getByText('Загрузка карты…')).toBeHidden({ timeout: 30_000 }); // by then it has asked for its tiles
  expect(asked.filter((url) => url.includes('maptiles'))).toEqual([]);
  await button('Назад').click();

  await button('Убрать').click();
  await expect(page.getByText('Освободится 2.7 МБ.')).toBeVisible();
  await page.getByRole('dialog').getByRole('button', { name: 'Удалить' }).click();
  await expect(page.getByText('Скачанных районов пока нет')).toBeVisible();
});

test('the area of a trail is downloaded at home, and the trail is followed without a network', async ({
  page,
  context,
  server,
}) => {
  const button = (name: string | RegExp) => page.getByRole('button', { name }).last();
  // Set before the page is opened, so that the page loads with it.
  server.world.config.unifiedMap = true;
  await page.goto(`/track/${TRACK.favourite}`);
  server.trouble({ path: '/map-pack', status: 503, body: {}, times: 1 });
  await button('Скачать район офлайн').click();
  await expect(page.getByText(/^Не удалось скачать офлайн-карту/)).toBeVisible();
  await button('Скачать район офлайн').click();
  await expect(button('Район скачан')).toBeVisible({ timeout: 30_000 });

  // From here on there is no goto or reload: the map and the trail are reached by buttons, with
  // the area saved above.
  await context.setOffline(true);
  await button('На карте').click();
  await expect(page.getByText('протяжённость')).toBeVisible();
  await button('Ехать по тропе').click();
  await expect(button('Сменить маршрут')).toBeVisible({ timeout: 30_000 });
});
