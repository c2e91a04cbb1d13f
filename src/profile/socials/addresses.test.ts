import { buildSocialUrl, linksToSend, prettyHandle } from './addresses';
import { restrictionNotes, signOf } from './socials';

test.each([
  ['telegram', ' @@ivan ', 'https://t.me/ivan'],
  ['telegram', '@/ivan', 'https://t.me/ivan'],
  ['telegram', '/@ivan', 'https://t.me/@ivan'],
  ['telegram', '@', null],
  ['youtube', '@chan', 'https://www.youtube.com/@chan'],
  ['vk', 'HTTP://club.example/a', 'HTTP://club.example/a'],
  ['vk', 'www.club.example', 'https://www.club.example'],
  ['whatsapp', '+7 (900) 000-00-01', 'https://wa.me/79000000001'],
  ['whatsapp', 'иван', null],
  ['site', '//name', 'https://name'],
  ['site', '//', null],
  ['constructor', 'https://club.example', null],
])('%s: %p leads to %p', (platform, text, url) => {
  expect(buildSocialUrl(platform, text)).toBe(url);
});

test.each([
  ['telegram', null, 'https://t.me/ivan/', '@ivan'],
  ['youtube', ' ', 'https://www.youtube.com/@chan', '@chan'],
  ['rutube', null, 'https://rutube.ru/channel/42', 'channel/42'],
  ['site', null, 'http://name/a/', 'name/a'],
  ['telegram', null, 'https://t.me/', '—'],
  ['vk', 'я'.repeat(30), '', 'я'.repeat(30)],
  ['vk', 'я'.repeat(31), '', `${'я'.repeat(29)}…`],
])('the row of %s with the handle %p and the address %p reads %p', (platform, handle, url, text) => {
  expect(prettyHandle({ platform, handle, url })).toBe(text);
});

test('a save keeps an emptied link and one of an unknown network, and drops a row that was left empty', () => {
  const unknown = { platform: 'forum', url: 'https://forum.example/u/7', since: 2020 };
  expect(
    linksToSend([
      { platform: 'vk', handle: ' ', url: 'https://vk.com/id42' },
      unknown,
      { platform: 'ok', handle: '', url: '' },
      { platform: 'telegram', handle: ' @ivan', url: 'https://t.me/old', isPublic: false },
    ]),
  ).toEqual([
    { platform: 'vk', handle: null, url: 'https://vk.com/id42', isPublic: true },
    unknown,
    { platform: 'telegram', handle: '@ivan', url: 'https://t.me/ivan', isPublic: false },
  ]);
});

test.each([
  ['youtube', 'https://m.youtube.com/@chan', 'youtube'],
  ['vk', 'vk.com/id42', 'vk'],
  ['vk', 'https://vk.com@evil.example/', 'site'],
  ['telegram', 'https://evil.example/t.me', 'site'],
  ['site', 'https://club.example', 'site'],
  ['forum', 'https://forum.example', undefined],
])('under the name of %s the address %s has the sign of %s', (platform, url, sign) => {
  expect(signOf({ platform, url })?.key).toBe(sign);
});

test('a legal footnote comes once, and only for the network that needs it', () => {
  expect(restrictionNotes(['instagram', 'vk', { platform: 'instagram', url: '' }])).toHaveLength(1);
  expect(restrictionNotes(['vk'])).toEqual([]);
});
