/*
 * Pins down how links are cut out of a text and what their cards leave unsaid.
 */
import { firstUrl, linkParts } from './links';
import { cardOf } from './preview';

test.each([
  ['(см. https://a.example/b).', '(см. |https://a.example/b|).', 'https://a.example/b'],
  [
    '«HTTP://A.Example» и "https://b.example"',
    '«|HTTP://A.Example|» и "|https://b.example|"',
    'http://a.example/',
  ],
  ['вотhttps://a.example/брод', 'вот|https://a.example/брод', 'https://a.example/%D0%B1%D1%80%D0%BE%D0%B4'],
  ['https://... https://a.example', 'https://|... |https://a.example', null],
  ['www.a.example, javascript:alert(1)', 'www.a.example, javascript:alert(1)', null],
  [null, '', null],
])('the text %j falls into %j, and its first link is %j', (text, pieces, first) => {
  // The bars mark where the text was cut; joined without them, the pieces give the whole text
  // back.
  expect([
    linkParts(text)
      .map(({ t }) => t)
      .join('|'),
    firstUrl(text),
  ]).toEqual([pieces, first]);
});

test.each([
  [
    { siteName: 'Тропы', title: ' тропы ' },
    { site: 'Тропы', title: null, host: 'a.example', ratio: 0.52 },
  ],
  [
    { siteName: 'WWW.a.example', image: { w: 1000, h: 2000 } },
    { host: null, ratio: 1 },
  ],
  [
    { title: 'Брод', image: { w: 2000, h: 400 } },
    { site: 'a.example', title: 'Брод', host: null, ratio: 0.4 },
  ],
])('the card of %j shows %j', (preview, card) => {
  expect(cardOf({ url: 'https://a.example', host: 'a.example', ...preview })).toMatchObject(card);
});
