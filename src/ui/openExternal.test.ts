/*
 * Runs openExternal over links in several forms and checks that each is either handed to Linking,
 * trimmed but otherwise unaltered, or refused with one toast.
 */
import { Linking } from 'react-native';

import { openExternal } from './openExternal';
import { setToastListener } from './sheets/toasts';

test.each([
  [' HTTPS://club.ru/tour ', 'HTTPS://club.ru/tour'],
  ['http://club.ru', 'http://club.ru'],
  ['tel:+79000000000', null],
  ['javascript:alert(1)', null],
  ['club.ru', null],
  ['', null],
  [undefined, null],
])('the link %p opens %p', (url, opened) => {
  // Spying again on the same method returns the same mock, so the calls of earlier rows are
  // cleared first.
  const open = jest.spyOn(Linking, 'openURL').mockClear().mockResolvedValue(true);
  const refused = jest.fn();
  const stop = setToastListener(refused);
  openExternal(url);
  stop();
  expect(open.mock.calls).toEqual(opened === null ? [] : [[opened]]);
  expect(refused).toHaveBeenCalledTimes(opened === null ? 1 : 0);
});
