import { artOnTile, brandKeyOf } from './brands';

test.each([
  [' Husqvarna ', 'TE 300i', 'husqvarna'],
  ['Husqvarna', 'с мотором KTM', 'ktm'],
  ['Gas Gas', null, 'gasgas'],
  ['BRP', 'Outlander 650', 'canam'],
  ['Betamotor', null, 'beta'],
  ['Хонда', null, null],
  [null, null, null],
])('%j %j has the logo of %j', (brand, model, key) => {
  expect(brandKeyOf(brand, model)).toBe(key);
});

test.each([
  ['ktm', 13, 9],
  ['gasgas', 23, 16],
  ['beta', 33, 23],
  ['suzuki', 23, 16],
  ['yamaha', 8, 8],
  ['honda', 34, 24],
  ['husqvarna', 28, 20],
  ['canam', 32, 23],
] as const)('the logo of %s keeps its shape on both tiles', (key, large, small) => {
  expect([artOnTile(key, 48), artOnTile(key, 34)]).toEqual([
    { width: 34, height: large },
    { width: 24, height: small },
  ]);
});
