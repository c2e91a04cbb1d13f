import { SPOT, TRACK } from '../server/world/trails';
import { expect, test } from './walk';

test('from the community map to a spot, its guide and one of its tracks', async ({ page, server }) => {
  const button = (name: string | RegExp) => page.getByRole('button', { name });
  const mend = server.trouble({ path: '/community-tracks', status: 500, body: {} });
  await page.goto('/tracks-map');
  await expect(page.getByText('Не удалось загрузить треки. Проверьте связь.')).toBeVisible();
  mend();
  await button('Повторить загрузку треков').click();
  await expect(page.getByText('17 треков · 5 спотов')).toBeVisible();

  await page.locator(`[data-pin="spot-${SPOT.ford}"]`).click();
  await expect(page.getByRole('heading', { name: 'Каменный Брод' })).toBeVisible();
  await button('Локация и услуги').click();
  await button('Связаться: Руслан Галеев').click();
  await expect(page.getByText('Telegram')).toBeVisible();
  await expect.poll(() => [...server.world.providers.contacted]).toEqual(['802 1']);
  await page.keyboard.press('Escape');

  await button(/^Просека Лысого/).click();
  await button('Поехать по треку').click();
  await expect(page).toHaveURL(`/ride?communityTrack=${TRACK.favourite}`);
});

test('the event layer is read once, and keeps its filter', async ({ page, server }) => {
  await page.goto('/events-map');
  const layer = page.getByRole('switch', { name: 'Слой событий' });
  const tours = page.getByRole('switch', { name: /^Туры/ });
  await tours.click();
  await layer.click();
  await expect(page.getByRole('button', { name: /^Событие .*Открыть/ })).toHaveCount(0);
  await layer.click();
  await expect(tours).toBeChecked();
  await expect(page.getByRole('button', { name: /^Событие .*Открыть/ }).first()).toContainText('Туры');
  expect(server.seen.filter(({ path }) => path === '/events?limit=300')).toHaveLength(1);
});

test('with a map in the dock the community map hands over to it', async ({ page, server }) => {
  server.world.config.unifiedMap = true;
  await page.goto('/tracks-map?layer=events');
  await expect(page).toHaveURL(/\/map(\?|$)/); // the wish leaves the address when the layer is on
  await expect.poll(() => server.seen.some(({ path }) => path === '/events?limit=300')).toBe(true);
});

test('a track is favoured, ridden, reviewed and deleted; a failure loses nothing', async ({
  page,
  server,
}) => {
  const button = (name: string) => page.getByRole('button', { name, exact: true });
  const track = server.world.trails.tracks.find(({ id }) => id === TRACK.own)!;
  await page.goto(`/spot/${SPOT.ford}`);
  // Both taps of a double one arrive before the page has covered the row.
  await page.getByText(track.title).evaluate((row: HTMLElement) => [row.click(), row.click()]);

  server.trouble({ method: 'POST', path: /favorite$/, status: 500, body: {}, times: 1 });
  await button('В избранное').click();
  await expect(page.getByText(/^Не удалось добавить в избранное/)).toBeVisible();
  await button('В избранное').click();
  await expect(button('Убрать из избранного')).toBeVisible();

  await button('Я проехал').click();
  await button('Оставить отзыв').click();
  await page.getByPlaceholder('Как трасса? Опасности, состояние…').fill(' Колея по колено ');
  await button('Опубликовать отзыв').click();
  await expect(page.getByText('Поставьте оценку — от одной до пяти звёзд')).toBeVisible();
  await page.getByRole('radio', { name: 'Оценка 3 из 5' }).click();
  server.trouble({ path: /reviews$/, status: 500, body: {}, times: 1 });
  await button('Опубликовать отзыв').click();
  await expect(page.getByText(/^Сервер не ответил/)).toBeVisible();
  await button('Опубликовать отзыв').click();
  await expect(page.getByText('Отзывы · 3')).toBeVisible();
  expect(server.seen.findLast(({ path }) => path.endsWith('/reviews'))!.body).toEqual({
    rating: 3,
    text: 'Колея по колено',
  });

  await button('Удалить').click();
  await page.getByRole('dialog').getByRole('button', { name: 'Удалить' }).click();
  await expect(page).toHaveURL(`/spot/${SPOT.ford}`);
  await expect(page.getByText(track.title)).toBeHidden();
  await page.goto(`/track/${track.id}`);
  await expect(page.getByText('Трек не найден')).toBeVisible();
});
