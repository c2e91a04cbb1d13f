/* eslint-disable @typescript-eslint/no-require-imports -- only one of the two pages may start, and in this order */
import 'expo'; // first: it brings what import() needs

import { startUp } from '@/shell/startUp';

// The catalogue of the kit's views is a page of its own for the app's developers: no route of the app.
if (location.pathname === '/catalogue') {
  void import('../catalogue');
} else {
  startUp();
  // Routes load when they are opened. These three open at nearly every start, each inside the one before: fetched one
  // after the other they would double the wait for the first screen.
  require('./routes/_layout');
  require('./routes/(tabs)/_layout');
  require('./routes/(tabs)/index');
  require('expo-router/entry');
}
