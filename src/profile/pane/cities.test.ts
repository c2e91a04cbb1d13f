import { findCity, suggestCities } from './cities';
import { RU_CITIES } from './cityList';

test('every city of the list is found by its own name', () => {
  expect(RU_CITIES.filter((city) => findCity(city.name) === city)).toHaveLength(335);
});

test.each([
  [' ОРЕЛ ', { name: 'Орёл', tz: 'Europe/Moscow' }],
  ['миасс', { name: 'Миасс', tz: 'Asia/Yekaterinburg' }],
  ['Ростов на Дону', null],
  [' ', null],
])('the name %p is the city %p', (name, city) => {
  expect(findCity(name)).toEqual(city);
});

test.each([
  ['к', ''],
  ['ка', 'Калининград, Казань, Калуга, Кашира, Кандалакша, Камышин'],
  ['бор', 'Борзя, Выборг, Сосновый Бор'],
  ['ск', 'Москва, Курск, Брянск, Смоленск, Архангельск, Мурманск'],
  ['королев', 'Королёв'],
])('for %p the rider is offered %p', (typed, offered) => {
  expect(
    suggestCities(typed)
      .map(({ name }) => name)
      .join(', '),
  ).toBe(offered);
});
