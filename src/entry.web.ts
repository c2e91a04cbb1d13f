/* eslint-disable @typescript-eslint/no-require-imports -- only one of the two pages may start, and in this order */
import 'expo'; // first: it brings what import() needs
import '@/platform/location/playback.web'; // a ride at the desk sets the page's clock before anybody reads it

import { startUp } from '@/shell/startUp';

// The catalogue of the kit's views is a page of its own for the app's developers: no route of the app.
if (location.pathname === '/catalogue') {
  void import('../catalogue');
} else {
  startUp();
  require('expo-router/entry');
}
