/*
 * Checks the rules that shape a row and its swipe, without rendering anything. `rows` fills
 * partial messages up with defaults and sends them through the real `rowsOf`, so names, faces,
 * bareness and the time's place are tested on real row data.
 */
import { applyMeta } from '../conversation/meta';
import { NEW_THREAD } from '../conversation/thread';
import { type ChatMediaItem, type ChatMessage } from '../records';
import { isBare, metaPlace, rowsOf } from './rows';
import { ARMED_AT, isReplySwipe, replyOffset } from './swipe';

const at = (day: number) => new Date(2026, 4, day, 12).toISOString();
/**
 * By default all messages are by author 2 on the same day; a test names only what differs. The
 * `event` kind makes the chat a group, without which no row would have a name or a face.
 */
const rows = (...fields: Partial<ChatMessage>[]) =>
  rowsOf({
    ...NEW_THREAD,
    meta: applyMeta(null, { kind: 'event' }),
    messages: fields.map((one, i) => ({ id: i, seq: i, userId: 2, createdAt: at(1), ...one })),
  });

test('a run of one author has the name at its top and the face at its end, and a new day begins a new run', () => {
  const shown = rows({}, {}, { createdAt: at(2) }, { createdAt: at(2), userId: 1, mine: true });
  // The third message is a run of its own: the day changes before it and the author after it. The
  // fourth is an own one, so it has neither name nor face.
  expect(shown.map(({ day, showsName, showsFace }) => [Boolean(day), showsName, showsFace])).toEqual([
    [true, true, false],
    [false, false, true],
    [true, true, true],
    [false, false, false],
  ]);
});

const file = (kind: ChatMediaItem['kind'], round = false): ChatMediaItem => ({
  id: kind,
  url: '',
  kind,
  round,
});
const photos = [file('image'), file('video')];

test.each<[string, Partial<ChatMessage>, boolean, string]>([
  ['own photos', { mine: true, media: photos }, true, 'picture'],
  ['photos under an author’s name', { media: photos }, false, 'line'],
  ['photos that answer a message', { mine: true, media: photos, replyTo: { id: 1 } }, false, 'line'],
  ['a forwarded round video', { media: [file('video', true)], fwd: { name: 'Олег' } }, true, 'picture'],
  ['deleted photos', { mine: true, media: photos, deleted: true }, false, 'line'],
  ['a voice message', { media: [file('voice')] }, false, 'corner'],
  ['a text with a link’s card', { text: 'a', linkPreview: { url: '', host: '' } }, false, 'line'],
])('%s: bare and the time’s place', (_name, message, bare, place) => {
  // The message stands alone, so somebody else's shows the author's name. That is why such photos
  // are not bare, while a round video is accepted before the name is looked at.
  const [row] = rows(message);
  expect([isBare(row!), metaPlace(row!)]).toEqual([bare, place]);
});

test('only a pull to the left is a reply, from 77 points on, and the row never goes beyond 78', () => {
  const moves = [
    [-11, 6],
    [-10, 0],
    [-18, 10],
    [40, 0],
  ] as const;
  // 11 is more than 1.8 · 6 = 10.8, so the first passes. The second is not beyond 10, and the
  // third only equals 1.8 · 10 = 18.
  expect(moves.map(([dx, dy]) => isReplySwipe(dx, dy))).toEqual([true, false, false, false]);
  // A pull of 76 gives about 51.7 and one of 77 about 52.04, on either side of `ARMED_AT`.
  expect([76, 77].map((pull) => replyOffset(pull) >= ARMED_AT)).toEqual([false, true]);
  expect([replyOffset(-30), Math.ceil(replyOffset(900))]).toEqual([0, 78]);
});
