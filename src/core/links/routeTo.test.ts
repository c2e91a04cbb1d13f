import { Linking } from 'react-native';

import { openRouteTo } from './routeTo';

const WEB = 'https://yandex.ru/maps/?rtext=~55.1,60.25&rtt=auto';

test.each([
  ['navigator', true, ['yandexnavi://build_route_on_map?lat_to=55.1&lon_to=60.25']],
  ['maps', false, ['yandexmaps://maps.yandex.ru/?rtext=~55.1,60.25&rtt=auto', WEB]],
] as const)(
  'the way to a point in the %s app, on a phone that opens links: %s',
  async (app, opens, tried) => {
    const links: string[] = [];
    jest.spyOn(Linking, 'openURL').mockImplementation(async (link) => {
      links.push(link);
      if (!opens) throw new Error('No activity');
    });
    await openRouteTo(app, 55.1, 60.25);
    expect(links).toEqual(tried);
  },
);
