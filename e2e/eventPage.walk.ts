/*
 * Walks through the page of an event as different riders see it: booking, paying, withdrawing,
 * waiting in the queue, and inviting others to a friendly ride. Each test first brings the
 * server's world or its answers into the state it needs, then acts on the page and compares the
 * screen with the registrations and the requests the server has seen. Reloads in between show that
 * a result was kept and not just drawn.
 */
import { type Page } from '@playwright/test';

import { type LocalServer } from '../server';
import { EVENT } from '../server/world/events';
import { answerStart, button, startRide } from './riding';
import { expect, test } from './walk';

const text = (page: Page, words: string | RegExp) => page.getByText(words).last();
const bookingsOf = ({ world }: LocalServer, eventId: string, userId: number) =>
  world.events.registrations.filter((one) => one.eventId === eventId && one.userId === userId);
/**
 * Puts the consent of user 1 straight into the world, so a booking is not held up by the sheet
 * that the first test goes through.
 */
const hasAccepted = ({ world }: LocalServer) =>
  world.consents.push({ scope: 'WAIVER', granted: true, ownerId: 1 });

test('a rider accepts the risks, books a tour with an extra, packs for it, and withdraws', async ({
  page,
  server,
}) => {
  await page.goto(`/e/${EVENT.tour.ahead}`);
  await page.getByRole('checkbox', { name: /^Одноместный номер/ }).click();
  // The slow answer leaves the first press unfinished when the second one comes, so the double
  // click really tries to book twice. The count of requests below must still be one.
  server.trouble({ path: '/profile/consents', delayMs: 400 });
  await button(page, 'Забронировать место, 34000 рублей').dblclick();
  await button(page, 'Читать согласие целиком').click();
  await button(page, 'Прочитал(а)').click();
  await button(page, 'Принимаю').click();
  await expect(text(page, 'Заявка направлена организатору')).toBeVisible();
  expect(server.seen.filter(({ path }) => path === '/registrations')).toHaveLength(1);
  expect(bookingsOf(server, EVENT.tour.ahead, 1)).toMatchObject([
    { status: 'PENDING', paymentAmount: 34_000 },
  ]);

  await page.reload();
  await button(page, /^Список снаряжения, отмечено 0/).click();
  await page.getByRole('checkbox').first().click();
  await expect(text(page, /^Отметки видны только Вам · 1 из/)).toBeVisible();
  // The mark has to survive a reload, so it cannot live only in the state of the page.
  await page.reload();
  await expect(button(page, /^Список снаряжения, отмечено 1/)).toBeVisible();

  await button(page, 'Отозвать заявку').click();
  await button(page, /^Отозвать$/).click();
  // The seat has gone to the head of the queue.
  await button(page, /Встать в лист ожидания/).click();
  await expect(text(page, 'Вы в листе ожидания · позиция 2')).toBeVisible();
  await button(page, 'Понятно').click();
  await page.reload();
  await button(page, 'Покинуть лист ожидания').click();
  await button(page, /^Покинуть$/).click();
  await expect(button(page, /Встать в лист ожидания/)).toBeVisible();
});

test('an admitted rider sends the receipt of a tour, and finds a companion by name', async ({
  pageOf,
  server,
}) => {
  // Chosen by state and not by id: admitted, nothing paid, no receipt sent. A rider who has paid a
  // part is offered the rest instead, as the next test shows.
  const owing = server.world.events.registrations.find(
    (one) =>
      one.eventId === EVENT.tour.ahead &&
      one.status === 'ADMITTED' &&
      !one.paidAmount &&
      !one.paymentDocStatus,
  )!;
  // The users' numbers end in their id, so id 12 gives a number ending in 12. This holds only for
  // ids of two digits.
  const page = await pageOf(`+790000000${owing.userId}`);
  await page.goto(`/events/${EVENT.tour.ahead}`);
  await button(page, /^Оплатить · /).click();
  await button(page, /^Карта: /).click();
  await button(page, /^Сумма: /).click();
  await button(page, 'Загрузить чек').click();
  // Both are started together, so the wait is already in place when the press opens the chooser.
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), button(page, 'Из галереи').click()]);
  await chooser.setFiles('server/media/seed/avatars/7.jpg');
  await expect(text(page, 'Организатор сверит поступление и подтвердит оплату.')).toBeVisible();

  await button(page, 'Поиск по участникам').click();
  await page.getByPlaceholder('Поиск по имени').pressSequentially('семёнов');
  await expect(page.getByRole('button', { name: /: открыть паспорт$/ })).toHaveCount(1);
  // The name was typed letter by letter, yet the participants were asked for once: the search
  // filters the list already loaded.
  expect(server.seen.filter(({ path }) => path.includes('tour-participants'))).toHaveLength(1);
});

test('a rider who has paid a part is given the rest to transfer, not the whole sum', async ({ pageOf }) => {
  const page = await pageOf('+79000000012');
  await page.goto(`/event/${EVENT.tour.ahead}`);
  // The \s also matches a no-break space between the thousands. The button and the sum to transfer
  // must name the same rest.
  await button(page, /^Оплатить остаток · 26\s000/).click();
  await expect(text(page, /^Сумма: 26\s000 ₽$/)).toBeVisible();
});

test('a training is booked at once; a page that cannot be read says so and comes back', async ({
  page,
  server,
}) => {
  hasAccepted(server);
  const mend = server.trouble({ path: '/events/221', status: 500 });
  await page.goto('/event/221');
  await button(page, 'Повторить').waitFor();
  mend();
  await button(page, 'Повторить').click();
  await button(page, 'Записаться на тренировку').click();
  await expect(text(page, /Оплата — в карточке «Ваша запись»/)).toBeVisible();
  await page.reload();
  await button(page, /^Погода .* прогноз по часам/).click();
  await expect(text(page, 'ПО ЧАСАМ')).toBeVisible();
  await page.getByRole('dialog').getByRole('button', { name: 'Закрыть' }).first().click(); // the other one is the backdrop
  await button(page, 'Отменить запись').click();
  await expect(text(page, 'Место освободится для других участников.')).toBeVisible();
  // The same name serves twice: the press above opened the question, and this one confirms it.
  await button(page, 'Отменить запись').click();
  await expect(button(page, 'Записаться на тренировку')).toBeVisible();
  // The booking must be gone from the world altogether, not kept with another status.
  expect(bookingsOf(server, '221', 1)).toEqual([]);
});

test.describe('a friendly ride', () => {
  test.use({
    as: '+79000000005',
    geolocation: { latitude: 55.17, longitude: 59.7 },
    permissions: ['geolocation'],
  });

  test('is answered, a club is called, and on the way one more rider', async ({ page, server }) => {
    // Triples the time allowed, as this test goes through the answer, the invitations and the
    // start of a recording in one run.
    test.slow();
    const event = server.world.events.rows.find(({ id }) => id === EVENT.friendly.today)!;
    event.startDate = new Date().toISOString(); // today both here and in the event's zone
    // Makes users 5 and 30 friends before the page loads, so that there is a friend to invite.
    server.world.friendships.push({ id: 900, from: 5, to: 30, status: 'ACCEPTED' });
    await page.goto(`/event/${event.id}`);
    await button(page, /^Участвую$/).click();
    await expect(text(page, /^Сбор .* в 18:00\.$/)).toBeVisible();
    await page.reload();
    await expect(text(page, /^В эфире: /)).toBeVisible();

    await button(page, 'Пригласить друзей или клуб').click();
    // The friend is invited at once by the button in the row, while the club below needs a second
    // press to confirm.
    await button(page, 'Пригласить Лев Архипов').click();
    await expect(text(page, /^приглашён — не ответил/)).toBeVisible();
    await page.getByRole('switch', { name: 'Пригласить клуб Уральские лешие' }).click();
    await button(page, /^Пригласить$/).click();
    await expect(text(page, /ответили 0 из 9/)).toBeVisible();
    await button(page, 'Готово · позвали 1').click();
    await expect(text(page, 'Приглашены клубы')).toBeVisible();

    await startRide(page, 'Начать запись трека');
    await answerStart(page, { consents: true });
    await expect(button(page, /^Позвать друзей/)).toContainText('4'); // those who are out on the trail
    await button(page, /^Позвать друзей/).click();
    await expect(text(page, 'на треке')).toBeVisible();
    await button(page, /^Команды/).click();
    await button(page, 'Всех').click();
    // With the whole club called already, choosing everybody must find nobody left to invite.
    await expect(text(page, 'все уже приглашены · из 9')).toBeVisible();
  });
});
