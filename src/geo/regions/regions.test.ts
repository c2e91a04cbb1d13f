/*
 * Follows a region's name from typed text to a table entry, from there to a time zone, and from
 * coordinates to the name an outline bears. The tests run on the real tables and outline files, so
 * a changed name, alias or ring can fail them as well as changed code. Names alone tie these data
 * together, and the last test holds them to one spelling.
 */
import { RU_MAP } from './countryMap';
import { regionFromCoords, RU_GEO } from './outlines';
import { findRegion, pickTimezone, suggestRegions } from './regions';
import { zoneCity, zoneLabel } from './zones';

// A miss is null, which the optional chaining turns into the undefined of these rows. "Чеченская"
// misses because the fallback puts "республика" in front, while that region's name has it behind.
test.each([
  ['г. Москва', 'Москва'],
  ['Свердловская обл.', 'Свердловская область'],
  ['ханты мансийский авт. окр.', 'Ханты-Мансийский автономный округ'],
  ['СПб', 'Санкт-Петербург'],
  ['Алтай', 'Республика Алтай'],
  ['Башкирия респ', 'Республика Башкортостан'],
  ['Республика Удмуртия', 'Удмуртская Республика'],
  ['Северная Осетия — Алания', 'Республика Северная Осетия — Алания'],
  ['Чеченская', undefined],
  ['ХМАО-Югра', undefined],
  ['республика', undefined],
  ['', undefined],
])('"%s" is the region %s', (text, name) => expect(findRegion(text)?.name).toBe(name));

test.each([
  ['Свердловская область', 142.7, 'Asia/Yekaterinburg'],
  ['Сахалинская область', 142.7, 'Asia/Magadan'],
  ['Сахалинская область', NaN, 'Asia/Sakhalin'],
  ['', 37.6, 'Europe/Moscow'],
  ['', -172, 'Asia/Kamchatka'],
  ['', NaN, null],
])('an event in "%s" at longitude %d has the zone %s', (region, lng, tz) => {
  expect(pickTimezone(findRegion(region), { lat: 60, lng })).toBe(tz);
  // An unknown zone comes back as its bare id, so this also proves that the zone stands in the
  // tables.
  if (tz) expect(zoneLabel(tz)).toContain('МСК');
});

// "Республика Мордовия" comes after the first two because its name begins with another word;
// within each group the table's order holds.
test.each([
  ['Мо', ['Москва', 'Московская область', 'Смоленская область', 'Республика Мордовия', 'Приморский край']],
  ['м', []],
])('typing "%s" suggests %j', (text, names) =>
  expect(suggestRegions(text).map(({ name }) => name)).toEqual(names),
);

test.each([
  ['Asia/Sakhalin', 'Южно-Сахалинск'],
  ['Asia/Kathmandu', 'UTC+05:45'],
  ['America/Lima', 'UTC-05:00'],
  ['Mars/Base', 'Mars/Base'],
])('the zone %s is called "%s"', (zone, name) => expect(zoneCity(zone)).toBe(name));

test.each([
  [55.756, 37.617, 'Москва'],
  [59.939, 30.314, 'Санкт-Петербург'],
  [44.61, 40.101, 'Республика Адыгея'], // inside another region
  [43.586, 39.723, 'Краснодарский край'],
  [54.71, 20.452, 'Калининградская область'],
  [64.539, 40.519, 'Архангельская область'],
  [62.036, 129.676, 'Республика Саха (Якутия)'],
  [51.958, 85.96, 'Республика Алтай'],
  [67.87, -178.74, 'Чукотский автономный округ'], // past the 180th meridian
  [53.9, 27.56, null],
  [NaN, 37.6, null],
])('%d, %d lies in %s', (lat, lng, name) => expect(regionFromCoords(lat, lng)).toBe(name));

test('every outline bears the name of a region, and those of the small map are closed rings', () => {
  expect([RU_GEO, RU_MAP].map((all) => new Set(all.map(({ n }) => n)).size)).toEqual([85, 83]);
  // findRegion accepts aliases too, so the name it gives must equal the outline's own.
  for (const { n } of [...RU_GEO, ...RU_MAP]) expect(findRegion(n)?.name).toBe(n);
  // The back-reference demands that the last point repeat the first, with at least four others
  // between them. No minus sign passes.
  for (const { d } of RU_MAP) expect(d).toMatch(/^M([\d. ]+)(L\d+\.\d\d \d+\.\d\d){4,}L\1Z$/);
});
