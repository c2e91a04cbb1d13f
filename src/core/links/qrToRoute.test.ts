import { qrToRoute } from './qrToRoute';

test.each([
  [' https://ostra.example/passport/7?add=1\n', '/passport/7?add=1'],
  ['https://www.OSTRA.example/en/passport/7', '/passport/7'],
  ['ostra.example//event/3/results', '/event/3/results'],
  ['ostra://p/5', '/p/5'],
  ['OSTRA:///c/a.b_c?from=../x', '/c/a.b_c?from=../x'],
])('the code %j opens %s', (text, route) => {
  expect(qrToRoute(text)).toBe(route);
});

test.each([
  null,
  'ostra://p/',
  'ostra://t?x=1/2',
  'ostra://Passport/7',
  'ostra://news/7',
  'ostra://p/7#top',
  'ostra://p/7 8',
  'https://ostra.example:8443/p/7',
  'https://ostra.example.evil.example/p/7',
  'https://ostra-example/p/7',
  'https://evil.example/ostra.example/p/7',
  'ostra://p/../admin/reports',
  'ostra://p/%2e%2E/admin',
  'ostra://p/.',
  'ostra://p/7%2F..%2Fadmin',
  'ostra://p/..\\admin',
  'ostra://p/%E0%A4%A',
])('%j is not a code of the app', (text) => {
  expect(qrToRoute(text)).toBeNull();
});
