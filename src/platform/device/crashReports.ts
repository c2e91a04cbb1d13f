import * as Sentry from '@sentry/react-native';

import { type CrashReport, type CrashReports } from './crashReports.types';

export const crashReports: CrashReports | null = {
  start(address, scrub) {
    Sentry.init({
      dsn: address,
      enabled: address !== '',
      sendDefaultPii: false,
      tracesSampleRate: 0,
      maxBreadcrumbs: 0, // they hold addresses of requests, and a native crash is reported past `scrub`
      beforeSend: (event) => scrub(event as CrashReport) as typeof event | null,
    });
  },
  tag: (name, value) => Sentry.setTag(name, value),
  crash: (error) => void Sentry.captureException(error),
  warn: (message) => void Sentry.captureMessage(message, 'warning'),
};
