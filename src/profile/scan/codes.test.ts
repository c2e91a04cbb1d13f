import { codeReader } from './codes';

test('a foreign code is told at once and then every three seconds; the first own code ends the scanning', () => {
  const read = codeReader();
  const pictures: [number, string[], unknown][] = [
    [0, [''], null],
    [10, ['WIFI:S:paddock;;'], 'foreign'],
    [3010, ['WIFI:S:paddock;;'], null],
    [3011, ['WIFI:S:paddock;;'], 'foreign'],
    [3100, ['https://shop.example'], 'foreign'],
    [3200, ['4607001234567', 'ostra://passport/7?add=1'], { route: '/passport/7?add=1' }],
    [3300, ['ostra://p/1'], null],
    [9000, ['4607001234567'], null],
  ];
  expect(pictures.map(([now, texts]) => read(texts, now))).toEqual(pictures.map(([, , done]) => done));
});
