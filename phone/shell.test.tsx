import { screen } from '@testing-library/react-native';
import { StatusBar } from 'react-native';

import { launch, onThePhone, signInAs } from './app';
import { CACHE, phone } from './phone';
import { walk } from './steps';
import { expo } from '../app.json';

const server = onThePhone();
beforeEach(() => signInAs(server(), 1));

test('requests name the version of a build that has no address for updates', async () => {
  await launch('/');
  const named = server().seen.flatMap(({ headers }) => headers['x-app-version'] ?? []);
  expect([...new Set(named)]).toEqual([`${expo.version} rt=${expo.version} android emb`]);
});

test.each([
  ['light', 'dark-content'],
  ['dark', 'light-content'],
])('in the %s appearance the status bar has %s', async (appearance, icons) => {
  phone.secrets.set('appearance', appearance);
  await launch('/');
  expect(screen.UNSAFE_getByType(StatusBar).props.barStyle).toBe(icons);
});

test('the camera opens, and its pinch is a worklet throughout', async () => {
  await launch('/camera', { './camera.tsx': require('../catalogue/sections/camera').default });
  await walk({ press: 'Камера' }, { see: 'Видео' });
});

describe('a file shared into the app', () => {
  const ANY = 'application/octet-stream';
  const asks = (name: string) => `Добавить «${name}» в мои поездки?`;

  async function share(value: string, mimeType: string, content: string) {
    phone.files.set(value, Buffer.from(content));
    phone.shared = [{ value, mimeType, shareType: 'file' }];
    await launch('/');
  }

  test.each([
    ['primary%3ADownload%2F%D0%9B%D0%B5%D1%81.GPX', ANY, '', asks('Лес.GPX')],
    ['..%2Ffiles%2Ftracks%2Fride.gpx', ANY, '', asks('ride.gpx')],
    ['msf%3A41', 'application/vnd.garmin.tcx+xml', '', asks('track.tcx')],
    ['41', 'text/xml', '<?xml version="1.0"?>\n<kml xmlns="">', asks('track.kml')],
    ['41.bin', ANY, '\x0e\x10\0\0\0\0\0\0.FIT', asks('track.fit')],
    ['100%', ANY, 'Список покупок', /^Неподдерживаемый файл/],
  ])('as %s is copied under a name of ours', async (segment, type, content, said) => {
    const address = `content://sender/${segment}`;
    await share(address, type, content);
    await walk({ see: said });
    const copies = [...phone.files]
      .filter(([, bytes]) => bytes === phone.files.get(address))
      .map(([uri]) => uri);
    expect(copies).toEqual([address, expect.stringMatching(`^${CACHE}shared-[\\w-]+$`)]);
  });

  test('is not taken from among the app’s own', async () => {
    await share('file:///data/files/secret.gpx', ANY, '<gpx>');
    expect(screen.queryByText('Импорт трека')).toBeNull();
    expect(phone.shared).toEqual([]);
  });
});
