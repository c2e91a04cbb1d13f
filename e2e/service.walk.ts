/*
 * Walks a service request between two people, and then a mechanic's answers to workshops. In the
 * first walk the owner and the mechanic each have a page open at the same time, and the request's
 * id, read from the server's world, leads both to it. The steps depend on one another: the owner's
 * page is left stale on purpose while the mechanic takes the work, and the final entry gathers
 * what was typed along the way.
 */
import { type Page } from '@playwright/test';

import { VEHICLE } from '../server/world/garage';
import { expect, test } from './walk';

/**
 * The last visible match is taken, because a sheet's button may bear the same name as the one on
 * the screen below it.
 */
const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true }).filter({ visible: true }).last();

test.use({ as: '+79000000002' });

test('a request goes from its owner to the mechanic and into the service book', async ({
  page: owner,
  pageOf,
  server,
}) => {
  test.slow();
  await owner.goto(`/garage/${VEHICLE.twoStroke}?request=1`);
  await owner.getByRole('textbox', { name: 'Комментарий' }).fill('Стучит подвеска');
  await owner.getByRole('radio', { name: /Олег Сорокин/ }).click();
  await button(owner, 'Отправить заявку').click();
  // Two requests are in the world from the start, so the third and last is the one just sent.
  await expect.poll(() => server.world.garage.requests.length).toBe(3);
  const { id } = server.world.garage.requests.at(-1)!;
  await owner.goto(`/service/requests/${id}`);
  await expect(button(owner, 'Отменить заявку')).toBeVisible();

  const mechanic = await pageOf('+79000000004');
  await mechanic.goto(`/service/requests/${id}?act=accept`);
  await mechanic.getByLabel('Примерная стоимость, ₽').fill('4 500');
  await button(mechanic, 'Принять').click();
  // A refusal of a field that no sheet shows is told all the same.
  const refusal = { error: 'Сначала назначьте день', field: 'plannedAt' };
  server.trouble({ path: /\/status$/, status: 400, body: refusal, times: 1 });
  await button(mechanic, 'Взял в работу').click();
  await expect(mechanic.getByText(refusal.error)).toBeVisible();
  await button(mechanic, 'Взял в работу').click();
  await expect(mechanic.getByText('Отмечено: в работе')).toBeVisible();

  // The owner's screen is overtaken: the work has begun.
  await button(owner, 'Отменить заявку').click();
  // The question has a button of the same name. Waiting for its text makes sure that the next tap
  // answers it and doesn't press the screen's button again.
  await expect(owner.getByText('Отменить заявку?')).toBeVisible();
  await button(owner, 'Отменить заявку').click();
  await expect(owner.getByText('Заявка уже изменилась.')).toBeVisible();
  await expect(button(owner, 'Отменить заявку')).toBeHidden();

  await button(mechanic, 'Готово').click();
  const extraWork = mechanic.getByPlaceholder(/^Другая работа/);
  await extraWork.fill('Замена колодок');
  await mechanic.waitForTimeout(500); // it is stored as it is typed
  await mechanic.reload();
  await button(mechanic, 'Готово').click();
  await expect(extraWork).toHaveValue('Замена колодок');
  // 1.5 hours is less than the counter already shows, so it is refused; 300.5 is taken. Both are
  // typed with a decimal comma.
  await mechanic.getByRole('textbox', { name: 'Моточасы' }).fill('1,5');
  await button(mechanic, 'Готово').click();
  await expect(mechanic.getByText(/^На счётчике уже/)).toBeVisible();
  await mechanic.getByRole('textbox', { name: 'Моточасы' }).fill('300,5');
  await button(mechanic, 'Готово').click();
  await expect(mechanic.getByText('Владелец получит уведомление', { exact: true })).toBeVisible();

  await owner.goto(`/service/requests/${id}?confirm=1`);
  await expect(owner.getByText('Сумма: 4 500 ₽')).toBeVisible();
  await button(owner, 'Принять').click();
  await expect(button(owner, 'Открыть журнал')).toBeVisible();
  // What was typed as `4 500` and `300,5` must be stored as the numbers 4500 and 300.5.
  expect(server.world.garage.entries.at(-1)).toMatchObject({
    motoId: VEHICLE.twoStroke,
    executor: 'MECHANIC',
    amount: 4500,
    motoHoursAtService: 300.5,
  });
});

test('two answers to workshops run side by side, each once', async ({ page, server }) => {
  await page.goto('/service-access');
  // Holds the first answer for 2.5 seconds, so that the refusal is given while it is still under
  // way.
  server.trouble({ path: /to-garage$/, delayMs: 2500 });
  await button(page, 'Добавить в журнал ТО').click();
  await button(page, /^KTM 300 EXC/).click();
  await button(page, 'Отклонить').click();
  await expect(page.getByText('ЗАПРАШИВАЮТ ДОСТУП')).toBeHidden();
  await expect(page.getByText('Работы записаны в журнал ТО')).toBeVisible();
  // The slow answer must not have been sent again when the other one finished.
  expect(server.seen.filter(({ path }) => path.endsWith('to-garage'))).toHaveLength(1);
  await button(page, 'Позже').click();
  await expect(page.getByText('Пока пусто')).toBeVisible();
});
