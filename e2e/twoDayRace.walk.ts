import { type Page } from '@playwright/test';

import { type World } from '../server/world';
import { EVENT } from '../server/world/events';
import { minutesAgo } from '../server/world/time';
import { trail } from '../server/world/valley';
import { button } from './riding';
import { expect, test } from './walk';

// A race of two days and two classes, played by two organisers and a marshal from its draft to its standings.

const RACE = EVENT.race.ahead;
const DAY_MS = 86_400_000;
const POINTS = { START: 1, CP: 2, FINISH: 3 } as const;
const idOf = (day: number, type: keyof typeof POINTS) => 900 + day * 10 + POINTS[type];

test.use({ as: '+79000000002' });

const sees = (page: Page, text: string | RegExp) => expect(page.getByText(text).last()).toBeVisible();

async function confirm(page: Page, row: string | RegExp, answer: string) {
  await button(page, row).click();
  await page.getByRole('dialog').getByText(answer, { exact: true }).click();
}

/** Where it is noon now: no race day begins in the night. */
function noonZone(): string {
  const ahead = 12 - new Date().getUTCHours();
  return `Etc/GMT${ahead > 0 ? '-' : '+'}${Math.abs(ahead)}`;
}

/** Two riders in each class: «Бронза» 301 and 302, «Серебро» 201 and 202. A fifth, 206, is still at the desk. */
function prepare({ events, course }: World) {
  const race = events.rows.find(({ id }) => id === RACE)!;
  const classes = race.classes!.slice(0, 2).map((one) => ({ ...one, laps: 1 }));
  Object.assign(race, {
    status: 'DRAFT',
    startDate: minutesAgo(1),
    timezone: noonZone(),
    durationDays: 2,
    classes,
  });
  race.staff[6] = 'organizer';
  events.registrations = events.registrations.filter(
    ({ eventId, startNumber }) => eventId !== RACE || [201, 202, 206, 301, 302].includes(startNumber!),
  );

  const { points } = trail('Чёртов трамплин');
  const classIds = classes.map(({ id }) => String(id));
  for (const day of [1, 2]) {
    course.routes.push({
      id: idOf(day, 'START'),
      eventId: RACE,
      day,
      name: 'Трамплин',
      classIds,
      points,
      asFile: false,
      createdAt: minutesAgo(60),
    });
    for (const type of day === 1 ? (['START', 'CP', 'FINISH'] as const) : (['START', 'FINISH'] as const)) {
      const { lat, lng } = points[POINTS[type]]!;
      course.checkpoints.push({
        id: idOf(day, type),
        eventId: RACE,
        day,
        type,
        name: type === 'CP' ? 'КП-1 Брод' : type,
        order: type === 'CP' ? 1 : 0,
        lat,
        lng,
        marshalId: 3,
        classIds: [],
      });
    }
  }
}

/** Until the same hour of the next day. */
function sleep({ events, timing }: World) {
  const earlier = (at: string) => new Date(Date.parse(at) - DAY_MS).toISOString();
  const race = events.rows.find(({ id }) => id === RACE)!;
  race.startDate = earlier(race.startDate!);
  for (const attempt of timing.attempts.filter(({ eventId }) => eventId === RACE)) {
    attempt.startTime = earlier(attempt.startTime);
    for (const mark of attempt.marks) mark.at = earlier(mark.at);
  }
}

/** In lines, which the start list has to have. */
async function buildList(page: Page) {
  await button(page, 'Создать ведомость').click();
  await button(page, /^По линиям/).click();
  await button(page, 'Сформировать ведомость').click();
  await sees(page, 'Черновик');
}

test('a race of two days goes from its draft to its standings', async ({ page: marina, server, pageOf }) => {
  test.setTimeout(180_000);
  const { world } = server;
  prepare(world);
  const anna = await pageOf('+79000000006');
  const timur = await pageOf('+79000000003');

  const startLines = async (day: number, count: number) => {
    await timur.goto(`/marshal/${idOf(day, 'START')}?eventId=${RACE}`);
    for (let line = 1; line <= count; line++) {
      await sees(timur, `Линия ${line} из 2`);
      await timur.waitForTimeout(1500); // a double tap must not start the next line
      await button(timur, `СТАРТОВАТЬ ЛИНИЮ ${line}`).click();
    }
    await sees(timur, count === 2 ? 'Все участники ведомости стартовали' : 'Линия 2 из 2');
  };
  const scan = async (day: number, type: 'CP' | 'FINISH', numbers: number[]) => {
    await timur.goto(`/marshal/${idOf(day, type)}?eventId=${RACE}`);
    for (const number of numbers) {
      for (const digit of String(number))
        await timur.getByRole('button', { name: digit, exact: true }).click();
      await button(timur, new RegExp(`^(ФИНИШ|ЗАФИКСИРОВАТЬ).* #${number}$`)).click();
    }
  };

  await marina.goto(`/organizer/manage-race?id=${RACE}`);
  await confirm(marina, /^Опубликовать событие/, 'Опубликовать');
  await expect(button(marina, /^Опубликовать событие/)).toBeHidden();

  // Marina has built the list when Anna admits a late entry, and builds it anew.
  await marina.goto(`/organizer/start-list?id=${RACE}`);
  await buildList(marina);
  await anna.goto(`/moderator/${RACE}`);
  await anna.getByRole('group', { name: 'Илья Пахомов' }).getByRole('button', { name: 'Допустить' }).click();
  await expect(button(anna, 'Допущены, 5')).toBeVisible();
  await anna.goto(`/organizer/start-list?id=${RACE}`);
  await confirm(anna, 'Настройки', 'Сформировать ведомость');
  await sees(anna, 'Илья Пахомов');
  await confirm(marina, 'Опубликовать', 'Опубликовать');
  await sees(marina, /^Ведомость тем временем изменилась/);
  await sees(marina, 'Илья Пахомов');
  await marina.getByRole('dialog').getByText('Опубликовать', { exact: true }).click();
  await sees(marina, 'Опубликована');

  await startLines(1, 2);
  await scan(1, 'CP', [301, 302, 201, 206]); // 202 rides past it
  await sees(timur, 'Журнал · 4');
  await scan(1, 'FINISH', [301, 302, 201, 206, 202]);
  await button(timur, 'Зафиксировать (штраф)').click();
  await sees(timur, 'Журнал · 5');

  await marina.goto(`/organizer/manage-race?id=${RACE}`);
  await expect(button(marina, /^Стартовая ведомость.*Опубликована/)).toBeVisible();
  await button(marina, /^Результаты$/).click();
  await sees(marina, 'РЕЗУЛЬТАТЫ ДНЯ 1');
  await marina.getByText('Сергей Морозов').click();
  await marina.getByText('начислить штраф').click();
  await marina.getByRole('textbox', { name: 'Минуты' }).fill('5');
  await button(marina, 'Начислить').click();
  await sees(marina, '+5:00');

  sleep(world);
  await marina.goto(`/organizer/manage-race?id=${RACE}`);
  await button(marina, /^Стартовая ведомость$/).click();
  await sees(marina, 'СТАРТОВАЯ ВЕДОМОСТЬ — ДЕНЬ 2');
  await buildList(marina);
  await confirm(marina, 'Опубликовать', 'Опубликовать');
  await sees(marina, 'Опубликована');

  // Nobody marks the second line's start, and its finishes are refused. Anna takes them on the sheet of the first day.
  await startLines(2, 1);
  await scan(2, 'FINISH', [201, 202, 206, 301, 302]);
  await sees(timur, 'Журнал · 3');
  await anna.goto(`/organizer/race-results?id=${RACE}&day=1`);
  for (const left of [2, 1]) {
    await sees(anna, `Непринятые отметки маршалов · ${left}`);
    await confirm(anna, 'Принять', 'Принять');
  }
  await expect(anna.getByText(/^Непринятые отметки/)).toHaveCount(0);

  await marina.goto(`/organizer/manage-race?id=${RACE}`);
  await confirm(marina, /Завершить событие/, 'Завершить');
  await expect(button(marina, /Завершить событие/)).toBeHidden();
  await expect(button(marina, /^Результаты$/)).toHaveCount(0); // the race day's bar
  await button(marina, /Итоговый зачёт/).click();
  await sees(marina, /^Итог = время дня 1/);
  const standings = await marina.locator('body').innerText();
  expect(standings.match(/№\d+( · неполный)?/g)).toEqual(['№301', '№302', '№201', '№206', '№202']);
  expect(standings).toMatch(/№202\s+5:\d\d\s+0:\d\d\s+5:\d\d/);
});
