import { type Page } from '@playwright/test';
import axe from 'axe-core';

import { expect, test } from './walk';

/** What is opened in a section beyond its first look: each entry is the buttons to press, one after another. */
const OPENED: Record<string, string[][]> = {
  views: [['Yamaha WR250F', 'Переименовать']],
  sheets: [
    ['Подтверждение'],
    ['Длинное меню'],
    ['Вопрос с текстом'],
    ['Готово'],
    ['К сведению'],
    ['Ошибка'],
    ['Форма', 'Спросить поверх листа'],
    ['Список'],
    ['Целый экран'],
  ],
  pickers: [['Дата'], ['Дата рождения'], ['Время сбора']],
  form: [['Опубликовать'], ['Пояснение: '], ['Регион']],
  camera: [['Камера']],
  people: [['Готовность к выездам: 2 из 5'], ['Готовность к выездам: 3 из 5']],
};

/** Colours of texts that the design fixes, weak as they are on some grounds. */
const FIXED_INKS = [
  '#22c55e', // a hold button that is given no colour
  '#756c64', // its second line
  '#491908', // the second line of a form's main button
];

async function faultsOf(page: Page): Promise<string[]> {
  await page.waitForTimeout(700); // a text that is still fading in is too pale
  await page.evaluate(axe.source);
  const { violations } = await page.evaluate(() =>
    (window as unknown as { axe: typeof axe }).axe.run({ resultTypes: ['violations'] }),
  );
  return violations
    .filter(({ impact }) => impact === 'critical' || impact === 'serious')
    .flatMap(({ id, nodes }) =>
      nodes.flatMap(({ html, any }) => {
        if (id !== 'color-contrast')
          return `${id}: ${html.replace(/ (class|style)=".*?"/g, '').slice(0, 200)}`;
        const { fgColor, bgColor, contrastRatio } = any[0]!.data;
        if (FIXED_INKS.includes(fgColor)) return [];
        return `${fgColor} on ${bgColor} is ${contrastRatio}: ${html.replace(/<.*?>/g, '').slice(0, 40)}`;
      }),
    );
}

for (const appearance of ['dark', 'light'] as const) {
  test.describe(`in the ${appearance} appearance`, () => {
    test.use({ appearance });

    test('every view of the kit can be read, by a screen reader and by the eye', async ({ page }) => {
      test.setTimeout(240_000);
      // Only what is on the screen is measured.
      await page.setViewportSize({ width: 390, height: 2000 });
      await page.goto('/catalogue');
      await expect(page.getByRole('link').first()).toBeVisible();
      const sections = await page.getByTestId('section').allTextContents();
      expect(sections).toEqual(expect.arrayContaining(Object.keys(OPENED)));

      const faults = new Set<string>();
      for (const section of sections) {
        for (const presses of [[], ...(OPENED[section] ?? [])]) {
          await page.goto(`/catalogue?section=${section}`);
          await expect(page.getByTestId('views')).toBeVisible();
          for (const name of presses)
            await page.getByRole('button', { name }).first().click({ timeout: 10_000 });
          for (const fault of await faultsOf(page)) faults.add(`${section}: ${fault}`);
        }
      }
      expect([...faults]).toEqual([]);
    });
  });
}
