/*
 * Opens the sign-in above a ride screen in a real stack, once with a token and once without, and
 * checks the path and whether there is a way back.
 */
import { router, Stack } from 'expo-router';
import { act, renderRouter } from 'expo-router/testing-library';

import { clearToken, persistToken } from '@/core/api/token';

import { AuthScreen } from './AuthScreen';

const Blank = () => null;

test.each([
  ['a rider in mid-ride stays there', () => persistToken('token'), '/ride', true],
  ['whoever is signed out finds nothing behind it', clearToken, '/auth', false],
])('led to the sign-in, %s', async (_who, prepare, path, canGoBack) => {
  // Has to finish before the render: the screen reads the token when it mounts.
  await prepare();
  const app = renderRouter({ _layout: () => <Stack />, index: Blank, ride: Blank, auth: AuthScreen });
  await act(async () => router.push('/ride'));
  await act(async () => router.push('/auth'));
  expect([app.getPathname(), router.canGoBack()]).toEqual([path, canGoBack]);
});
