import { eventTarget, shortEventTarget } from './aliases';
import { redirectSystemPath } from './incomingLinks';

test.each([
  ['ab_12-x', '/event/ab_12-x', '/event/ab_12-x'],
  ['ab c', '/', '/event/ab%20c'],
  ['7/../../auth', '/', '/event/7%2F..%2F..%2Fauth'],
  [['1', '2'], '/', '/'],
  ['', '/', '/'],
  [undefined, '/', '/'],
])('the event id %p leads from a share text to %s and from the old address to %s', (id, short, old) => {
  expect([shortEventTarget({ id }), eventTarget({ id })]).toEqual([short, old]);
});

test.each([
  ['/event/7', '/event/7'],
  ['/event/7?x=dataUrl=1', '/'],
  ['ostra://dataUrl=ostraShareKey', '/'],
])('the system’s link %s opens %s', (path, opened) => {
  expect(redirectSystemPath({ path })).toBe(opened);
});
