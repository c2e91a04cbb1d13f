/*
 * Opens the tab screens without steps; '/' is also tried signed out, which leads to '/auth'.
 */
import { openRoutes } from '../openRoutes';

openRoutes({
  '/': [{}, { as: null, leadsTo: '/auth' }],

  '/calendar': {},

  '/community': {},

  '/garage': {},

  '/activity': {},

  '/map': {},
});
