/*
 * Pushes the routes that need no parameters one after another in a single session, and gathers
 * those that show the error text, so one broken screen does not hide the next.
 */
import { act, screen } from '@testing-library/react-native';

import { launch, onThePhone, ROUTE_FILES, routeName, signInAs } from './app';
import { walk } from './steps';

const server = onThePhone();

test('every screen opens without its parameters: a link may lack them', async () => {
  // "./garage/index.tsx" becomes ".", "garage", "index"; slice drops the ".", and routeName makes
  // "/garage".
  const routes = ROUTE_FILES.filter((file) => !/_layout|\+|\[|\(tabs\)/.test(file)).map((file) =>
    routeName(
      file
        .replace(/\.tsx?$/, '')
        .split('/')
        .slice(1),
    ),
  );
  signInAs(server(), 2);
  await launch('/');
  const { router } = require('expo-router') as typeof import('expo-router');
  const broken: string[] = [];
  for (const route of routes) {
    await walk(() => router.push(route));
    if (screen.queryByText('Экран не открылся')) broken.push(route);
    await act(async () => router.canDismiss() && router.dismissAll());
  }
  expect(broken).toEqual([]);
}, 300_000);
