import { extKindOf } from './links';

test.each([
  ['  ', null],
  [' HTTPS://WWW.YouTube.com/@channel ', 'YOUTUBE'],
  ['https://rutube.ru:443?from=a@b', 'RUTUBE'],
  ['http://m.vkvideo.ru', 'VK'],
  ['youtu.be/abc', 'BAD'],
  ['https://music.youtube.com/', 'BAD'],
  ['https://youtube.com.evil.example/', 'BAD'],
  ['https://me@youtube.com/', 'BAD'],
  ['https://youtube.com:x@evil.example/', 'BAD'],
  ['https://youtube.com:\\evil.example/', 'BAD'],
  ['https://constructor/', 'BAD'],
])('"%s" is %s', (text, kind) => {
  expect(extKindOf(text)).toBe(kind);
});
