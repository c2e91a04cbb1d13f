/*
 * Compares the route files with the keys that the files of phone/routes hand to openRoutes, in
 * both directions, so that a failure names the missing side.
 */
import { readdirSync } from 'node:fs';

import { ROUTE_FILES, routeName } from './app';
import { type Routes } from './openRoutes';

test('every screen of src/routes has its line in phone/routes, and every line its screen', () => {
  const lines: string[] = [];
  // Has to precede the requires, which then record their keys instead of opening screens. Unlike
  // jest.mock, doMock is not hoisted, so it may use `lines`.
  jest.doMock('./openRoutes', () => ({ openRoutes: (routes: Routes) => lines.push(...Object.keys(routes)) }));
  for (const file of readdirSync('phone/routes')) require(`./routes/${file}`);

  const screens = ROUTE_FILES.filter((file) => !/(_layout|\+native-intent)\./.test(file)).map((file) =>
    routeName(
      file
        .replace(/\.tsx?$/, '')
        .split('/')
        .slice(1),
    ),
  );

  expect({
    withoutLine: screens.filter((route) => !lines.includes(route)),
    withoutScreen: lines.filter((route) => !screens.includes(route)),
  }).toEqual({ withoutLine: [], withoutScreen: [] });
});
