import { type Page } from '@playwright/test';

import { button } from './riding';
import { expect, test } from './walk';
import { signIn } from '../server/world';
import { EVENT } from '../server/world/events';

const { today } = EVENT.race;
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

test('a call for help is felt under another screen, taken and closed', async ({ page, server }) => {
  await page.addInitScript(() => {
    navigator.vibrate = () => Boolean((document.title = 'buzz'));
  });
  await page.goto(consoleOf(today));
  await confirm(page, /^Закрыть$/, 'Закрыть');
  await expect(text(page, /^SOS · /)).toBeHidden();
  await expect(page).not.toHaveTitle('buzz'); // that call had been taken

  await button(page, /^Результаты$/).click();
  await page.request.post(`${server.origin}/api/events/${today}/sos`, {
    headers: { Authorization: `Bearer ${signIn(server.world, server.world.accounts[8]!)}` },
    data: { type: 'OTHER', startNumber: 301 },
  });
  await expect(page).toHaveTitle('buzz', { timeout: 15_000 });
  await button(page, 'Назад').click();
  await expect(text(page, 'SOS · 1 активн.')).toBeVisible();
  await expect(text(page, 'Райдер №301 · Вера Громова')).toBeVisible();
  await expect(text(page, 'Сообщил: Игорь Лапин')).toBeVisible();
  await button(page, 'Принял').click();
  await expect(text(page, 'Принял: Марина Белова')).toBeVisible();
  await expect(text(page, 'SOS · 0 активн.')).toBeVisible();
});

test('a shortcut is confirmed, the race ends, and its standings are read', async ({ page, server }) => {
  await page.goto(consoleOf(today));
  await button(page, /^Соответствие эталону/).click();
  await button(page, /Вера Громова/).click();
  await confirm(page, 'Применить штраф', 'Применить');
  await expect(text(page, /штраф применён$/)).toBeVisible();
  expect(server.world.timing.penalties.at(-1)).toMatchObject({ type: 'GPS', registrationId: `${today}-5` });
  await page.goBack();
  await page.goBack();

  await confirm(page, /Снять маршалов с квалификации/, 'Снять');
  await expect(text(page, /^Снято маршалов: [1-9]/)).toBeVisible();

  // What cannot be read at the next load is still set up.
  const mend = server.trouble({ path: /\/(routes|qualification)/, status: 403 });
  await confirm(page, /Завершить событие/, 'Завершить');
  await expect(text(page, 'Событие завершено')).toBeVisible();
  await expect(button(page, /Завершить событие/)).toBeHidden();
  await expect(page.getByText('Все 3 класс(а) покрыты треками')).toHaveCount(2);
  await expect(text(page, 'Трек загружен, кол-во кругов настроено')).toBeVisible();
  mend();

  await button(page, /Итоговый зачёт/).click();
  await expect(text(page, /^Итог = время дня 1/)).toBeAttached();
});

test('what cannot be read is not shown as nothing', async ({ page, server }) => {
  const screens: [string, RegExp, RegExp, string?][] = [
    [`race-overall?id=${today}`, /overall$/, /· неполный/],
    [`race-results?id=${today}`, /mark-rejects$/, /^Непринятые отметки маршалов · /],
    [`conformance?eventId=${today}`, /conformance/, /^Принять все/],
    [`qualification?eventId=${today}&tab=penalties`, /penalties$/, /^Назначить всем \(/],
    [`manage-race?id=${today}`, /announcement$/, /^Опубликовать анонс$/, 'Анонс в ленту'],
  ];
  for (const [screen, path, shown, opener] of screens) {
    const mend = server.trouble({ path, status: 403 });
    await page.goto(`/organizer/${screen}`);
    if (opener) await button(page, opener).click();
    await expect(button(page, 'Повторить')).toBeVisible();
    mend();
    await button(page, 'Повторить').click();
    await expect(text(page, shown)).toBeAttached();
  }
});
