import { scrub } from './crashReporting';

test('a report leaves without what was asked, who rode and where', () => {
  const exception = { values: [{ value: 'x is undefined' }] };
  expect(
    scrub({
      exception,
      request: { url: '/rides' },
      user: { id: 1 },
      breadcrumbs: [{ category: 'xhr', data: { url: '/weather?lat=55.04&lng=60.1' } }],
      contexts: { geo: { city: 'Миасс' }, os: {} },
    }),
  ).toEqual({ exception, contexts: { os: {} } });
});

test('a watch removed twice is reported nowhere', () => {
  const value = 'LocationEventEmitter.removeSubscription is not a function';
  expect(scrub({ exception: { values: [{ value }] } })).toBeNull();
});
