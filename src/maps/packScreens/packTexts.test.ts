/*
 * Checks the texts of the pack cards at their turning points: the change of unit, the kinds of key
 * and the failures that are put into other words.
 */
import { packFacts, packTitle, sizeText, topUpFailure } from './packTexts';

// The unit is chosen from the bytes before they are rounded, so one byte below the limit reads
// 1024 КБ and not 1.0 МБ.
test.each([
  [0, '1 КБ'],
  [1_048_575, '1024 КБ'],
  [1_048_576, '1.0 МБ'],
])('%i bytes read "%s"', (bytes, text) => {
  expect(sizeText(bytes)).toBe(text);
});

// The key `g7` starts like a grid key but is none, so its pack is titled as an event's.
test.each([
  [{ eventId: 'g11z13_1_1_1_1', auto: true, maxzoom: 13 }, 'Район записи', 'авто-кэш записи · обзорная'],
  [{ eventId: 'g11z14_1_1_1_1', maxzoom: 14 }, 'Скачанный район', 'скачан вручную · подробная'],
  [{ eventId: 'g7', hasSat: true }, 'Карта события', 'скачан вручную · со спутником'],
])('the pack %j is "%s"', (meta, title, facts) => {
  const pack = { bytes: 0, hasSat: false, ...meta };
  expect([packTitle(pack), packFacts(pack)]).toEqual([title, facts]);
});

// The last message is in Russian already and passes through unchanged.
test.each([
  ['write failed: ENOSPC (No space left on device)', /^На телефоне нет места/],
  ['unexpected end of stream', /^Нет связи/],
  ['Для этого района снимков нет', /^Для этого/],
])('a top-up that fails with "%s" says why', (message, text) => {
  expect(topUpFailure(new Error(message))).toMatch(text);
});
