import { findRegion, pickTimezone } from './regions';
import { zoneLabel } from './zones';

test.each([
  ['г. Москва', 'Москва'],
  ['Свердловская обл.', 'Свердловская область'],
  ['ханты мансийский авт. окр.', 'Ханты-Мансийский автономный округ'],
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
  if (tz) expect(zoneLabel(tz)).toContain('МСК');
});
