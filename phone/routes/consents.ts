import { openRoutes } from '../openRoutes';

openRoutes({
  '/account/consents': {},
  '/account/garmin': {},
  '/account/amazfit': {},
  '/account/apple-watch': {},
});
