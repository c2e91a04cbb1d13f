/*
 * Tests the recording screen's map: following a trail, choosing a route, saving an area for use
 * offline, calling for help and showing riders to each other. Where the exact place matters, the
 * phone is moved by hand with positions in metres from one starting point, so the expected
 * distances can be worked out on paper. Elsewhere playRide supplies the movement and has to be
 * installed before the page opens. The server's world is both prepared and read directly, and a
 * status changed there must reach the screen by itself.
 */
import { type Page } from '@playwright/test';

import { EVENT } from '../server/world/events';
import { TRACK } from '../server/world/trails';
import { placeAt } from '../server/world/valley';
import { gpxOf } from '../src/geo/gpx';
import { planeAround } from '../src/geo/place';
import { playRide } from '../src/platform/location/playRide';
import { handOf, holdUntil } from './hand';
import { answerStart, button, finishRide, startRide, untilStored } from './riding';
import { expect, test } from './walk';

test.slow(); // a ride takes its time
test.use({ permissions: ['geolocation'], actionTimeout: 20_000 });

const START = placeAt('Каменный Брод');
/**
 * Takes metres north first and east second, while the plane wants x for east and y for north.
 * Negative values lie south or west of the start.
 */
const at = (north: number, east = 0) => planeAround(START).from({ x: east, y: north });
/**
 * One point each 50 metres with both ends included: 2000 gives 41 points, from 0 to 2000. The
 * length should be a multiple of 50, or the line stops short of it.
 */
const northwards = (metres: number) => Array.from({ length: metres / 50 + 1 }, (_, i) => at(i * 50));

const moveTo = (page: Page, north: number, east = 0) => {
  const { lat, lng } = at(north, east);
  return page.context().setGeolocation({ latitude: lat, longitude: lng, accuracy: 5 });
};

/** At a pace that the recorder believes. */
async function rideThrough(page: Page, places: [north: number, east?: number][]) {
  for (const place of places) {
    await moveTo(page, ...place);
    // The steps in these walks are at most about 30 metres, and 30 metres in 1.2 seconds is 25
    // m/s, or 90 km/h. Shorter waits or longer steps would look like a faster ride.
    await page.waitForTimeout(1200);
  }
}

test('a rider finds a trail, is led along it, leaves it and returns', async ({ page, server }) => {
  server.world.config.unifiedMap = true;
  // A straight line of 2 km due north makes the sums below easy: metres north are the progress,
  // metres east the distance from the route.
  server.world.trails.tracks.find(({ id }) => id === TRACK.favourite)!.route = [northwards(2000)];
  await moveTo(page, -60);
  await page.goto(`/track/${TRACK.favourite}`);
  await button(page, 'Ехать по тропе').click();
  await answerStart(page);
  // At 58 metres from the first point the screen says 60, so the distance is shown rounded. The
  // next step, to 30 metres, is near enough to count as being on the route.
  await rideThrough(page, [[-58]]);
  await expect(page.getByText('До маршрута 60 м')).toBeVisible();

  await rideThrough(page, [[-30]]);
  await expect(page.getByText('Вы на маршруте — ведём')).toBeVisible();
  await rideThrough(page, [[0], [30], [60], [90]]);
  // 90 of 2000 metres are done and 1910 remain, shown as 1,9.
  await expect(page.getByText('Осталось 1,9 км')).toBeVisible();
  await button(page, /^Карта по ходу движения/).click();
  await expect(button(page, /^Карта: север вверху/)).toBeVisible();

  await rideThrough(
    page,
    Array.from({ length: 13 }, (_, i) => [90, Math.min(30 * (i + 1), 90 + i)]),
  );
  await expect(page.getByText('Сход с маршрута: 100 м')).toBeVisible();
  const hand = await handOf(page, 'mouse');
  await hand.down(page.getByRole('timer'));
  // Pulling the timer down folds the recording panel. The warning must not vanish along with it.
  await hand.drag(0, 120);
  await hand.up();
  await expect(button(page, 'Развернуть панель записи')).toBeVisible();
  await expect(page.getByText('Сход с маршрута: 100 м')).toBeVisible();
  await rideThrough(page, [[100, 70], [110, 40], [120, 10], [150]]);
  await expect(page.getByText(/^Сход с маршрута/)).toBeHidden();

  // The screen goes; the route, the progress and the turn of the map stay.
  await button(page, 'На главную').click();
  await rideThrough(page, [[180], [210], [240]]);
  await page.getByRole('tab', { name: /Открыть экран записи$/ }).click();
  // At 240 metres 1760 remain, shown as 1,8, and 240 of 2000 is 12 %. Progress was therefore
  // counted while another screen was open.
  await expect(page.getByText('Осталось 1,8 км')).toBeVisible();
  await expect(page.getByText(/^(9|1[0-2]) %$/)).toBeVisible(); // by how many places the phone has caught
  await expect(button(page, /^Карта: север вверху/)).toBeVisible();
  // Counts the reads of this trail over the whole walk; a return to the recording screen that
  // loaded it once more would raise the number.
  expect(server.seen.filter(({ path }) => path === `/community-tracks/${TRACK.favourite}`)).toHaveLength(2);
});

test('a route comes from a trail on the map, the favourites or a file', async ({ page, server }) => {
  const track = (id: string) => server.world.trails.tracks.find((one) => one.id === id)!;
  // The quad trail begins some 28 metres from the phone, so its pin is on the map at hand. The
  // favourite is left without a line, to bring up the refusal further down.
  track(TRACK.quad).route = [[at(20, 20), at(40, 40)]];
  track(TRACK.favourite).route = [];
  await moveTo(page, 0);
  await page.goto('/ride');
  await expect(page.getByText('GPS готов · ±5 м')).toBeVisible();
  await page.locator(`[data-pin="trail-ic-${TRACK.quad}"]`).click();
  await expect(page.getByText(/широкая тропа, квадроцикл/)).toBeVisible();
  await button(page, 'Ехать по этой тропе').click();
  // This button is there while a route is laid and gone once it is removed, so the walk uses it as
  // the sign of a route.
  await expect(button(page, /^Карта по ходу движения/)).toBeVisible();

  await button(page, 'Загрузить трек').click();
  await button(page, /^Убрать маршрут с карты/).click();
  await expect(button(page, /^Карта по ходу движения/)).toBeHidden();
  await button(page, 'Загрузить трек').click();
  await button(page, /^Избранное/).click();
  await button(page, /^Просека Лысого/).click();
  await expect(page.getByText('В этом треке нет маршрута для следования')).toBeVisible();

  const pick = async (text: string) => {
    await button(page, 'Загрузить трек').click();
    // The wait is set up before the click and awaited after it; begun later, it could miss the
    // chooser opening.
    const chooser = page.waitForEvent('filechooser');
    await button(page, /^Файл GPX/).click();
    await (
      await chooser
    ).setFiles({ name: 'круг.gpx', mimeType: 'application/gpx+xml', buffer: Buffer.from(text) });
  };
  // Latitude ends at 90, so the first point is impossible, and the one that remains does not make
  // a line.
  await pick('<gpx><wpt lat="91" lon="60"/><wpt lat="55" lon="60"/></gpx>');
  await expect(page.getByText(/^Трек не распознан/)).toBeVisible();
  await pick(gpxOf('Круг', northwards(500)));
  await expect(button(page, /^Карта по ходу движения/)).toBeVisible();
});

test('a ride saves its area, and that opens without a network', async ({ page, server }) => {
  await page.addInitScript(playRide, { ride: 'forest', speed: 4 });
  await page.goto('/');
  await startRide(page);
  await answerStart(page);
  await untilStored(page, /^offline\/[\w-]+\/meta\.json$/); // a pack's description is written last
  await untilStored(page, /^tracks\/active\/seg-\d+\.json$/, 3000); // or the ride may be too short to keep
  await finishRide(page);
  // One request for the map over the whole ride: its area is not fetched again as the rider moves.
  expect(server.seen.filter(({ path }) => path === '/map-pack')).toHaveLength(1);

  // The app itself is on the phone; all else is out of reach.
  await page.route(/\/(api|fallback|mapcdn|maptiles)\//, (route) => route.abort());
  await page.goto('/offline-packs');
  await button(page, /^Район записи/).click();
  await expect(page.getByRole('heading', { name: 'Офлайн-карта', exact: true })).toBeVisible();
  await expect(page.locator('canvas.maplibregl-canvas')).toBeVisible();
  // The picture of an empty map takes a few kilobytes, that of woods and hills hundreds.
  await expect
    .poll(async () => (await page.screenshot()).length, { timeout: 60_000 })
    .toBeGreaterThan(100_000);
});

test.describe('at an event', () => {
  test.use({ as: '+79000000005' });

  test('a rider calls for help, and sees it answered', async ({ page, server }) => {
    const path = `/events/${EVENT.race.today}/sos`;
    // A ride of a single point stands still, so the call for help must carry exactly the latitude
    // of START.
    await page.addInitScript(playRide, { ride: 'hurt', points: [START] });
    await page.goto('/');
    await startRide(page);
    await answerStart(page, { consents: true });

    const sos = button(page, 'SOS: вызвать помощь');
    // A mere click must not open the sheet; the button has to be held.
    await sos.click();
    await expect(page.getByText('Вызов помощи')).toBeHidden();
    await holdUntil(sos, button(page, /^Мне нужна помощь/));
    await button(page, /^Мне нужна помощь/).click();
    // Pressed twice in haste, it must still send one call. The list compared below has to match in
    // length too, so a second call would fail the test.
    await button(page, /^Вызвать помощь$/).dblclick();
    await expect(page.getByText(/^Организатор и маршалы получили вашу геопозицию/)).toBeVisible();
    await button(page, 'Понятно').click();
    await expect(page.getByRole('status', { name: /^Сигнал SOS отправлен/ })).toBeVisible();
    const calls = server.world.sos.slice(1); // after the seeded one
    expect(calls).toMatchObject([{ type: 'SELF', reporterId: 5, lat: START.lat }]);

    // The slice above copied the list but not its rows, so this changes the server's own call. The
    // phone is not told and has to find out by asking, hence the long wait.
    calls[0]!.status = 'ACKNOWLEDGED';
    await expect(page.getByRole('status', { name: /^Помощь в пути/ })).toBeVisible({ timeout: 20_000 });
    calls[0]!.status = 'RESOLVED';
    await expect(button(page, 'SOS: вызвать помощь')).toBeVisible({ timeout: 20_000 });

    // The same locator works again because it is looked up afresh at each use, and a resolved call
    // has brought the button back.
    await holdUntil(sos, button(page, /^Сообщить о происшествии/));
    await button(page, /^Сообщить о происшествии/).click();
    await button(page, 'Отправить сигнал').click();
    await expect(page.getByText('Введите стартовый номер райдера')).toBeVisible();
    // The x is dropped and the digits stop at four: 0, 0, 4, 2 stay and the 7 is lost. The leading
    // zeros are gone in the message at the end, which names rider 42.
    await page.getByPlaceholder('напр. 42').pressSequentially('0x0427');
    await page.setViewportSize({ width: 844, height: 390 }); // the phone has been turned
    await expect(page.getByPlaceholder('напр. 42')).toHaveValue('0042');
    await page.setViewportSize({ width: 390, height: 844 });
    // One failure, after which the form must still hold the number, as the second press sends it
    // without typing it again.
    server.trouble({ path, status: 503, body: {}, times: 1 });
    await button(page, 'Отправить сигнал').click();
    await expect(page.getByText(/Не удалось отправить|Сервер/)).toBeVisible();
    await button(page, 'Отправить сигнал').click();
    await expect(page.getByText('Сообщение о райдере №42 отправлено организатору.')).toBeVisible();
    // During this race the phone does not ask where the others are, unlike at the friendly ride in
    // the next walk, where their pins are shown.
    expect(server.seen.filter((asked) => asked.path.endsWith('/peers'))).toEqual([]);
  });

  test('a rider sees the others, hides from them, and locks the screen', async ({ page, server }) => {
    const id = EVENT.friendly.today;
    await page.addInitScript(playRide, { ride: 'forest', speed: 4 });
    await page.goto(`/ride?eventId=${id}&type=FRIENDLY`);
    await startRide(page, 'Начать запись');
    await answerStart(page, { consents: true });
    await expect(page.locator('[data-pin^="rider-"]')).toHaveCount(4);
    // Gives undefined until the event has any positions, so the first poll keeps waiting. After
    // the switch it must be exactly false: the event's positions are still there, without this
    // rider.
    const isShown = () => server.world.live.positions.get(id)?.has(5);
    await expect.poll(isShown, { timeout: 20_000 }).toBe(true);
    await page.getByRole('switch', { name: 'Показывать меня онлайн' }).click();
    await expect(page.getByText('вас не показываем')).toBeVisible();
    await expect.poll(isShown).toBe(false);

    await button(page, 'Заблокировать экран').click();
    // Force skips Playwright's wait for an uncovered button, so the click lands on whatever lies
    // on top. The lock must swallow it, and a press of 200 ms is too short to open it; only the
    // longer hold further down does.
    await button(page, 'На главную').click({ force: true });
    await button(page, 'Разблокировать экран').click({ delay: 200 });
    const locked = page.getByText('Экран заблокирован');
    await expect(locked).toBeVisible();
    await holdUntil(button(page, 'Разблокировать экран'), locked, 'hidden');
    // A button of the screen itself answers again, which shows that the lock has really gone.
    await button(page, 'Погаснет экран — остановится запись').click();
    await expect(page.getByText('Что мешает записи')).toBeVisible();
  });
});
