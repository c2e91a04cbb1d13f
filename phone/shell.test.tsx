/*
 * Starts the whole app on a simulated phone against a simulated server and checks what holds
 * across screens: headers, appearance, faults, sign-out, ride links and shared files. The tests
 * set the phone's state first, call launch, and then let walk take the steps. Results are read
 * from the screen, from whereNow and from the phone and server objects. Anything the app reads at
 * its start must be in place before launch.
 */
import { screen } from '@testing-library/react-native';
import { StatusBar } from 'react-native';

import { EVENT } from '@server/world/events';

import { expo } from '../app.json';
import { launch, onThePhone, signInAs, takeFaults, whereNow } from './app';
import { CACHE, phone } from './phone';
import { type Step, walk } from './steps';

/**
 * Calls require each time it is used, so it takes the router from the module registry in force at
 * that moment and not one kept since the file was loaded.
 */
const router = () => (require('expo-router') as typeof import('expo-router')).router;

/**
 * A function and not the server itself, so it is called inside hooks and tests.
 */
const server = onThePhone();
beforeEach(() => signInAs(server(), 1));

test('requests name the version of a build that has no address for updates', async () => {
  await launch('/');
  // A request without the header adds an empty list and so vanishes from the result.
  const named = server().seen.flatMap(({ headers }) => headers['x-app-version'] ?? []);
  // Repeats collapse in the set, so exactly one distinct value is allowed, and no header at all
  // fails too. With version 1.2.3 the text would be '1.2.3 rt=1.2.3 android emb'.
  expect([...new Set(named)]).toEqual([`${expo.version} rt=${expo.version} android emb`]);
});

// The icons contrast with the background, so the light appearance goes with dark ones and the
// other way round.
test.each([
  ['light', 'dark-content'],
  ['dark', 'light-content'],
])('in the %s appearance the status bar has %s', async (appearance, icons) => {
  phone.secrets.set('appearance', appearance);
  await launch('/');
  expect(screen.UNSAFE_getByType(StatusBar).props.barStyle).toBe(icons);
});

test('the camera opens, and its pinch is a worklet throughout', async () => {
  // The second argument adds a route under a file name, which makes /camera an address for this
  // launch.
  await launch('/camera', { './camera.tsx': require('../catalogue/sections/camera').default });
  await walk({ press: 'Камера' }, { see: 'Видео' });
});

test('a screen that cannot be drawn leads home, and the recording goes on', async () => {
  await launch('/', {
    './broken.tsx': () => {
      // Thrown while the screen is being drawn, so it reaches the error screen and not the step
      // that pushed the route.
      throw new Error('broken');
    },
  });
  // The recording is started and given two seconds before the broken screen is pushed; otherwise
  // there would be nothing whose survival could be checked.
  await walk(
    { hold: 'Начать запись поездки' },
    { wait: 2000 },
    () => router().push('/broken'),
    { see: 'Экран не открылся' },
    { press: 'На главную' },
    { see: /^Идёт запись/ },
  );
  expect([whereNow().path, phone.service]).toEqual(['/', true]);
  // The faults are joined into one string, so the expected message is found at whatever place in
  // the list it stands.
  expect(takeFaults().join()).toContain('reported: Error: broken');
});

// The rows are built while the file loads, before any server or router is ready for a test, so
// both are called inside the steps. The second row clears the sessions on the server alone and
// then opens the settings, where the app has to notice it.
test.each<[string, Step[]]>([
  ['a sign-out', [() => router().push('/settings'), { press: /^Выйти/ }, { press: 'Выйти' }]],
  [
    'the server has ended the session',
    [() => server().world.auth.sessions.clear(), () => router().push('/settings')],
  ],
])('after %s the phone’s shade shows nobody’s messages', async (_, end) => {
  // A message is put in the shade beforehand, so that the empty list at the end proves a removal.
  phone.shade = ['Олег: встречаемся у брода'];
  await launch('/');
  await walk(...end);
  expect([whereNow().path, phone.shade]).toEqual(['/auth', []]);
});

describe('the ride’s address', () => {
  // Encoded because it goes into a query. The decoded words must not appear anywhere on the ride's
  // screen.
  const FORGED = encodeURIComponent('Прогноз погоды');
  const address = `/ride?autostart=1&eventId=${EVENT.race.today}&type=RACE&title=${FORGED}`;
  const content = { dataString: JSON.stringify({ url: address }) };
  // The same address as the link, wrapped as a notification response whose dataString is JSON
  // text.
  const notice = { notification: { request: { identifier: 'forged', content, trigger: null } } };

  // The long tail is 15,000 characters, and decoding it once leaves 5000 percent signs, which are
  // themselves no valid escapes.
  test.each([
    ['a link', () => launch(address)],
    ['a link as to an organiser’s track', () => launch(`${address}&target=x&name=${FORGED}`)],
    ['a link with a tail of signs', () => launch(`${address}&x=${'%25'.repeat(5000)}`)],
    [
      'a notice',
      async () => {
        // The app has to be running before the event is emitted, since an emitter does not keep
        // events for later listeners.
        await launch('/');
        await walk(() =>
          phone.modules.ExpoNotificationsEmitter!.emit('onDidReceiveNotificationResponse', notice),
        );
      },
    ],
  ])('in %s starts nothing, and the question before a start names the event itself', async (_, open) => {
    await open();
    // Waits five seconds on the start button, so a delayed automatic start would be caught by the
    // next check.
    await walk({ see: /^Начать запись/ }, { wait: 5000 });
    expect([whereNow().route, phone.task, phone.service]).toEqual(['/ride', null, false]);
    expect(screen.queryByText('Прогноз погоды')).toBeNull();
    // The expected name is taken from the server's row, as the title in the address must not be
    // believed.
    const { title } = server().world.events.rows.find(({ id }) => id === EVENT.race.today)!;
    await walk({ hold: 'Начать запись' }, { see: new RegExp(`^Событие: «${title}»`) });
  });

  test('starts a recording after a press, and a link that comes meanwhile renames nothing', async () => {
    await launch('/');
    await walk({ hold: 'Начать запись поездки' }, { wait: 3000 });
    expect(phone.service).toBe(true);
    // Goes home first and then opens the address while the recording is still running, as a link
    // from outside would.
    await walk(
      () => router().navigate('/'),
      () => router().push(address),
      { press: 'Переключить' },
      { press: 'Разрешить и начать' },
      { wait: 3000 },
    );
    const { title } = server().world.events.rows.find(({ id }) => id === EVENT.race.today)!;
    // The general wording must be absent and the event's real title present exactly once;
    // queryAllByText gives an empty list instead of throwing when there is no match.
    expect([screen.queryAllByText('это событие').length, screen.queryAllByText(title!).length]).toEqual([
      0, 1,
    ]);
  });
});

describe('a file shared into the app', () => {
  // A type that says nothing of the format, so the name or the content has to decide.
  const ANY = 'application/octet-stream';
  const asks = (name: string) => `Добавить «${name}» в мои поездки?`;

  // The file and the share are registered before launch, because the app picks the share up as it
  // starts.
  async function share(value: string, mimeType: string, content: string) {
    phone.files.set(value, Buffer.from(content));
    phone.shared = [{ value, mimeType, shareType: 'file' }];
    await launch('/');
  }

  // The name is the last part after decoding: '..%2Ffiles%2Ftracks%2Fride.gpx' becomes
  // ../files/tracks/ride.gpx and is offered as ride.gpx. Without a usable ending, the type gives
  // track.tcx, or the content gives track.kml and track.fit. '100%' is not a valid escape, so
  // decoding it must not break the app, which answers that the file is unsupported.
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
    // Copies are found by identity of the buffer and not by equal content, since several rows
    // share an empty file. A Map keeps insertion order, so the original address comes first.
    const copies = [...phone.files]
      .filter(([, bytes]) => bytes === phone.files.get(address))
      .map(([uri]) => uri);
    // The pattern allows letters, digits, underscores and hyphens after 'shared-', so no dot,
    // slash or percent sign of the sender's name can be part of the path.
    expect(copies).toEqual([address, expect.stringMatching(`^${CACHE}shared-[\\w-]+$`)]);
  });

  // In the third address %40 stands for @ and %2E for a dot, so the app's own provider shows in it
  // after decoding and not in the raw text.
  test.each([
    'file:///data/files/secret.gpx',
    'content://ru.ostra.app.FileSystemFileProvider/files/secret.gpx',
    'content://0%40ru.ostra%2Eapp.SharingFileProvider/files/secret.gpx',
  ])('is not taken from among the app’s own, as %s', async (address) => {
    await share(address, ANY, '<gpx>');
    expect(screen.queryByText('Импорт трека')).toBeNull();
    // The refused share must also be gone from the phone, so it is not merely left waiting.
    expect(phone.shared).toEqual([]);
  });
});
