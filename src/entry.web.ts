import 'expo'; // first: it brings what import() needs

import { startUp } from '@/shell/startUp';

// The catalogue of the kit's views is a page of its own for the app's developers: no route of the app.
if (location.pathname === '/catalogue') {
  void import('../catalogue');
} else {
  startUp();
  // eslint-disable-next-line @typescript-eslint/no-require-imports -- only one of the two may start
  require('expo-router/entry');
}
