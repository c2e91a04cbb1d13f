import { type Page } from '@playwright/test';

import { button } from './riding';
import { expect, test } from './walk';
import { EVENT } from '../server/world/events';

const consoleOf = (id: string) => `/organizer/manage-race?id=${id}`;
const text = (page: Page, words: string | RegExp) => page.getByText(words).last();

async function confirm(page: Page, row: string | RegExp, answer: string) {
  await button(page, row).click();
  await page.getByRole('dialog').getByText(answer, { exact: true }).click();
}

test.use({ as: '+79000000002' });

test('a race is published, gets a moderator, closes its list, is called off and deleted', async ({
  page,
  server,
}) => {
  const race = server.world.events.rows.find(({ id }) => id === EVENT.race.ahead)!;
  race.status = 'DRAFT';
  delete race.staff[4];
  await page.goto(consoleOf(race.id));
  await expect(text(page, /^Назначьте модератора/)).toBeVisible();
  await confirm(page, 'Опубликовать событие', 'Опубликовать');
  await expect(text(page, 'Событие ещё не опубликовано')).toBeHidden();

  await button(page, 'Добавить модератора').click();
  await page.getByPlaceholder('+7 (___) ___-__-__').pressSequentially('89000000004');
  await button(page, /^Добавить$/).click();
  await expect(text(page, '✓ Модератор добавлен')).toBeVisible();
  await button(page, 'Понятно').click();
  await expect(button(page, 'Убрать: Олег Сорокин')).toBeVisible();

  await confirm(page, 'Приостановить регистрацию', 'Приостановить');
  await expect(button(page, 'Возобновить регистрацию')).toBeEnabled();
  race.registrationDeadline = new Date(Date.now() - 1000).toISOString();
  await page.reload();
  await confirm(page, 'Возобновить регистрацию', 'Закрыть');
  expect(race.status).toBe('REG_CLOSED');

  await confirm(page, /Событие будет отменено/, 'Отменить событие');
  await confirm(page, /Удалить событие/, 'Удалить');
  await expect(page).toHaveURL(/\/calendar$/);
  expect(server.world.events.rows).not.toContain(race);
});

test('a call for help is felt under another screen, taken and closed; then the race ends', async ({
  page,
  server,
}) => {
  await page.addInitScript(() => {
    navigator.vibrate = () => Boolean((document.title = 'buzz'));
  });
  await page.goto(consoleOf(EVENT.race.today));
  await button(page, /^Результаты$/).click();
  server.world.sos.push({
    ...{ id: 1, eventId: EVENT.race.today, reporterId: 9, type: 'OTHER', status: 'ACTIVE' },
    ...{ subject_start_number: 305, reporter_name: 'Игорь Лапин', created_at: new Date().toISOString() },
  });
  await expect(page).toHaveTitle('buzz', { timeout: 15_000 });
  await button(page, 'Назад').click();
  await expect(text(page, 'SOS · 1 активн.')).toBeVisible();
  await button(page, 'Принял').click();
  await expect(text(page, 'Принял: Марина Белова')).toBeVisible();
  await confirm(page, /^Закрыть$/, 'Закрыть');
  await expect(text(page, /^SOS · /)).toBeHidden();

  await confirm(page, /Снять маршалов с квалификации/, 'Снять');
  await expect(text(page, /^Снято маршалов: [1-9]/)).toBeVisible();
  await confirm(page, /Завершить событие/, 'Завершить');
  await expect(text(page, 'Событие завершено')).toBeVisible();
  await button(page, /Итоговый зачёт/).click();
  await expect(page).toHaveURL(/race-overall/);
});
