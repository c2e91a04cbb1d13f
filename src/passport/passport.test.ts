import { api, ApiError } from '@/core/api/client';
import { RU_MAP } from '@/geo/regions/countryMap';
import { WEB_ORIGIN } from '@/settings';

import { listToSave } from './achievements/entries';
import {
  factsLine,
  type Figure,
  reachItems,
  regionLine,
  seasonTiles,
  sportChips,
  vehicleLine,
} from './page/figures';
import { loadPassport } from './page/loadPassport';
import { passportText } from './page/share';
import { podiumOf, teamLine } from './rating/standings';
import { coverage, MAP_BOX, REGION_SHAPES, visitedRegions } from './regions/coverage';

const said = (figures: Figure[]) => figures.map(({ sign = '', value, label }) => `${sign}${value} ${label}`);

describe('a passport', () => {
  const busy = {
    summary: {
      km: 120.5,
      hours: 9,
      outings: 21,
      podiums: 2,
      citiesCount: 1,
      reach90: { followers: 1, views: 0 },
    },
    stats: { races: 22, racesFinished: 3, tours: 1, rating: 0 },
    user: { name: 'Артём', rating: 50, ostraId: 'os10137' },
    teams: [{ name: 'Таганай' }],
  };

  test('tells only the figures that are not 0, and four of them large', () => {
    expect(said(seasonTiles(busy))).toEqual([
      '120.5 км за всё время',
      '9 часов в седле',
      '21 выезд',
      '22 гонки',
    ]);
    expect(said(sportChips(busy))).toEqual(['22 гонки · 3 финиш.', '2 подиума', '1 тур']);
    expect(said(reachItems(busy))).toEqual(['+1 подписчик']);
    expect(factsLine(busy)).toBe('120.5 км  ·  1 регион');
    expect([seasonTiles({}), sportChips({}), factsLine({}), regionLine({})]).toEqual([[], [], '', '']);
    expect(regionLine({ summary: { cities: [...'абвгде'] }, user: { city: 'Тверь' } })).toBe('а · б · в · г');
    expect(vehicleLine({ id: 1, motoHours: 0 })).toBe('наработка не указана · ТО: —');
  });

  test('is shared as a text without its empty lines', () => {
    expect(passportText({})).toBe(`Райдер · паспорт райдера OSTRA.VELUND\n${WEB_ORIGIN}`);
    expect(passportText(busy).split('\n').slice(1, 4)).toEqual([
      'Таганай',
      '120.5 км · 21 выезд · 1 регион · 22 гонки',
      'Код райдера: OV-S10137 — найдите его в приложении',
    ]);
  });

  test.each([
    ['Статистика видна только друзьям', 'hidden'],
    ['Скрыто', 'hidden'],
    ['Нет друзей', 'a failure'],
    ['Нет соединения с сервером', 'a failure'],
  ])('refused with «%s» is %s', async (message, outcome) => {
    jest.spyOn(api, 'get').mockImplementation(async (path) => {
      if (path.endsWith('mutual-friends')) return { count: 0, mutual: [1, 2, 3] };
      throw new ApiError(message);
    });
    const hidden = { stats: null, posts: { total: 0, posts: [] }, status: 'NONE', mutual: 3 };
    expect(await loadPassport('8').catch((error: Error) => error.message)).toEqual(
      outcome === 'hidden' ? hidden : message,
    );
  });
});

describe('the map of regions', () => {
  test('counts a name once, and only as it is spelled in the table', () => {
    expect([...visitedRegions([' Москва ', 'Москва', 'москва', 'Севастополь', 7])]).toEqual(['Москва']);
  });

  test.each([
    [0, 3, /^Открывайте/],
    [12, 14, /^Карта пополняется/],
    [13, 16, /^Уже четверть/],
    [41, 49, /^Уже четверть/],
    [42, 51, /^Половина/],
  ])('with %i regions fills %i per cent of its bar', (count, barPercent, hint) => {
    expect(coverage(count)).toEqual({ barPercent, hint: expect.stringMatching(hint) });
  });

  test('fits its box, with the west on the left and the north above', () => {
    const pointsOf = (d: string) =>
      d
        .split(/[MLZ]+/)
        .filter(Boolean)
        .map((point) => point.split(' ').map(Number));
    const shape = (name: string) => REGION_SHAPES.find(({ n }) => n === name)!.d;
    const first = (name: string) => pointsOf(shape(name))[0]!;
    const outside = REGION_SHAPES.flatMap(({ d }) => pointsOf(d)).filter(
      ([x, y]) => !(x! >= 0 && x! <= MAP_BOX.width && y! >= 0 && y! <= MAP_BOX.height),
    );
    expect([REGION_SHAPES.length, outside]).toEqual([RU_MAP.length, []]);
    expect(shape('Краснодарский край')).toContain(shape('Республика Адыгея')); // a hole, or it would look visited
    expect(first('Москва')[0]).toBeLessThan(first('Приморский край')[0]!);
    expect(first('Мурманская область')[1]).toBeLessThan(first('Республика Дагестан')[1]!);
  });
});

test('a podium has its winner in the middle, and a team its stages', () => {
  const leaders = [1, 2, 3, 4].map((place) => ({ id: place, place }));
  expect([1, 2, 4].map((n) => podiumOf(leaders.slice(0, n)).map(({ place }) => place))).toEqual([
    [1],
    [2, 1],
    [2, 1, 3],
  ]);
  expect([1, 3].map((events) => teamLine({ teamId: 1, rank: 1, name: '', riders: 4, events }))).toEqual([
    '4 в зачёте · 1 этап',
    '4 в зачёте · 3 этапа',
  ]);
});

test('an achievement without a title is not saved', () => {
  expect(listToSave([{ title: ' Чемпион ' }, { title: ' ', desc: 'было дело' }])).toEqual([
    { title: 'Чемпион', desc: '' },
  ]);
});
