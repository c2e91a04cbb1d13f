let mediaHosts: typeof import('./mediaHosts');
let phone: typeof import('@/platform/storage/secureStore.memory');

/** Starts the app with what the last start left, and answers the probe. */
async function start(stored: string | null, delivery: number | 'net', direct: number | 'net') {
  jest.resetModules();
  phone = require('@/platform/storage/secureStore.memory');
  if (stored) phone.stored.set('media_cdn_off', stored);
  mediaHosts = require('./mediaHosts');
  jest.spyOn(globalThis, 'fetch').mockImplementation(async (url) => {
    const answer = String(url).startsWith(mediaHosts.CDN) ? delivery : direct;
    if (answer === 'net') throw new TypeError('network');
    return { status: answer } as Response;
  });
  await mediaHosts.mediaHostReady;
}

beforeEach(() => jest.useFakeTimers());

test.each([
  ['the delivery host is cut off', null, 'net', 200, true],
  ['it answers, even with an error', '1', 403, 200, false],
  ['nothing answers', null, 'net', 'net', false],
  ['nothing answers, and it was off', '1', 'net', 404, true],
] as const)('%s', async (_, stored, delivery, direct, off) => {
  await start(stored, delivery, direct);
  const told = jest.fn();
  mediaHosts.onCdnOff(told);
  expect(mediaHosts.cdnOff()).toBe(stored === '1');
  await jest.advanceTimersByTimeAsync(3000);
  expect(mediaHosts.cdnOff()).toBe(off);
  expect(told).toHaveBeenCalledTimes(off && stored !== '1' ? 1 : 0);
  if (off !== (stored === '1')) expect(phone.stored.get('media_cdn_off')).toBe(off ? '1' : '0');
});

test('while it is off, every address in a reply leads to the host behind it', async () => {
  await start('1', 'net', 'net');
  const { CDN, DIRECT, MAP_CDN, MAP_DIRECT } = mediaHosts;
  expect(mediaHosts.rewriteMedia(`["${CDN}a.jpg","${CDN}b.jpg"]`)).toBe(
    `["${DIRECT}a.jpg","${DIRECT}b.jpg"]`,
  );
  expect(mediaHosts.rewriteMap(`${MAP_CDN}x`)).toBe(`${MAP_DIRECT}x`);
  expect([
    mediaHosts.directOf(`${CDN}a.jpg`),
    mediaHosts.directOf(`/x?${CDN}`),
    mediaHosts.directOf(null),
  ]).toEqual([`${DIRECT}a.jpg`, `/x?${CDN}`, null]);
});
