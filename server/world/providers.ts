/*
 * Seeds the catalogue of service providers and the reviews of them. `newProviders` gives a world
 * its rows, its dated reviews and two empty sets that record who has asked for contacts or claimed
 * a card. Rows, reviews and the keys of both sets are tied together by the provider's id, which is
 * a string throughout. The small helpers only shorten the seed: they number the services, place a
 * provider in its town and name the spots.
 */
import { type LatLng } from '@/geo/distance';
import { type ProviderRecord, type ProviderService } from '@/service/provider/records';

import { mediaUrl, photo } from './media';
import { at } from './time';
import { placeAt } from './valley';

/** `rating` is the one from open sources: it holds until the first review. */
export type ProviderRow = Omit<ProviderRecord, 'id'> &
  LatLng & {
    id: string;
    name: string;
    /**
     * The seed gives one to the claimed providers only; the rows with `claimed: false` have none.
     */
    ownerId?: number;
    /**
     * The riding spots that the provider is tied to, with the name copied beside the id. It is an
     * empty list when there are none, never absent.
     */
    spots: { id: string; name: string }[];
    amenities?: string[];
  };

/**
 * A review has no id of its own: it is known by its provider and its author. `text` may be empty,
 * as one seeded review shows, when a rider leaves only a rating.
 */
export type ReviewRow = {
  providerId: string;
  userId: number;
  rating: number;
  text: string;
  createdAt: string;
};

/**
 * Ids by the part that each provider plays in the seed, so that rows and reviews name the same one
 * without repeating the number.
 */
export const PROVIDER = {
  workshop: '801',
  guide: '802',
  trainer: '803',
  base: '804',
  unclaimed: '805',
  silent: '806',
  guestHouse: '807',
  hostel: '808',
};

/**
 * A price of 0 stands in the seed for a transfer whose cost depends on the distance, with the
 * description saying so. `more` carries what only some services have, such as `maxGroup`.
 */
type Offer = [type: string, title: string, price: number, priceUnit: string, more?: Partial<ProviderService>];

/**
 * Ids count from 1 within one provider, so the first service of every provider that has any is 1.
 * A service is only identified together with its provider, and moving a row here changes its id.
 */
const offers = (...rows: Offer[]): ProviderService[] =>
  rows.map(([type, title, price, priceUnit, more], i) => ({
    id: i + 1,
    type,
    title,
    price,
    priceUnit,
    ...more,
  }));

/**
 * Gives `city` along with whatever `placeAt` finds for it, so the name must be one that the valley
 * knows. Fields written after the spread win: the hostel uses this to move its `lat` by 0.001 of a
 * degree, about 111 metres, off the guest house in the same town.
 */
const inTown = (city: string) => ({ city, ...placeAt(city) });
const spot = (id: string, name: string) => ({ id, name });
/**
 * This spot and the two below are single objects that several rows share, in every world. Replace
 * a row's spot, and do not change it in place.
 */
const FORD = spot('901', 'Каменный Брод');
const RIDGE = spot('902', 'Хребтовое');
const LAKE = spot('903', 'Озёрный Лог');

/**
 * A function, so that each world gets fresh rows and lists. The two rows with a `rating` of their
 * own have no seeded reviews, so that rating still holds for them.
 */
const rows = (): ProviderRow[] => [
  {
    id: PROVIDER.workshop,
    name: 'Мотосервис «Колено»',
    role: 'SERVICE',
    ownerId: 13,
    claimed: true,
    ...inTown('Таймас'),
    bio: 'Моторы и подвеска эндуро с 2014 года. Расходники в наличии, технику можно оставить на ночь.',
    contacts: {
      telegram: '@koleno_example',
      whatsapp: '+7 (900) 000-00-13',
      phone: '+7 900 000-00-13',
      site: 'koleno.example',
    },
    spots: [FORD],
    services: offers(
      [
        'SERVICE',
        'ТО по регламенту',
        3500,
        'ITEM',
        { description: 'Масло, фильтры, протяжка, осмотр по списку.' },
      ],
      ['SERVICE', 'Переборка вилки', 7000, 'ITEM'],
      ['SERVICE', 'Ремонт двигателя', 1800, 'HOUR'],
    ),
  },
  {
    id: PROVIDER.guide,
    name: 'Руслан Галеев',
    role: 'GUIDE',
    ownerId: 7,
    claimed: true,
    ...inTown('Ключегорск'),
    avatarUrl: mediaUrl('seed/avatars/7.jpg'),
    bio: 'Вожу по хребтам двенадцатый сезон. Подберу маршрут под самого слабого в группе и вытащу из любого брода.',
    contacts: { telegram: '@galeev_example', vk: 'galeev_example', phone: '+7 900 000-00-07' },
    spots: [FORD, RIDGE, LAKE],
    services: offers(
      [
        'GUIDING',
        'День по хребтам',
        6000,
        'DAY',
        { maxGroup: 6, description: '60–80 км, обед у костра, рации на группу.' },
      ],
      ['GUIDING', 'Кругосветка с ночёвкой', 14_000, 'ITEM', { maxGroup: 4 }],
      ['OTHER', 'Трансфер техники', 0, 'ITEM', { description: 'Цена зависит от расстояния.' }],
    ),
  },
  {
    id: PROVIDER.trainer,
    name: 'Денис Волков',
    role: 'TRAINER',
    ownerId: 6,
    claimed: true,
    ...inTown('Воскресенка'),
    avatarUrl: mediaUrl('seed/avatars/6.jpg'),
    bio: 'Баланс, сцепление, брёвна и подъёмы. Каждое занятие разбираем по видео.',
    contacts: { telegram: 'volkov_example', phone: '+7 900 000-00-06' },
    spots: [RIDGE],
    services: offers(
      ['TRAINING', 'Личная тренировка', 2500, 'HOUR'],
      ['TRAINING', 'Группа выходного дня', 4500, 'DAY', { maxGroup: 8 }],
    ),
  },
  {
    id: PROVIDER.base,
    name: 'База «Озёрный Лог»',
    role: 'BASE',
    ownerId: 22,
    claimed: true,
    ...inTown('Озёрный Лог'),
    avatarUrl: photo('meadow').url,
    bio: 'Домики у воды, баня, мойка и тёплый бокс. Тропы начинаются за воротами.',
    contacts: { vk: 'ozlog_example', phone: '+7 900 000-00-22', site: 'https://ozlog.example' },
    spots: [LAKE],
    amenities: ['moto_parking', 'wash', 'repair', 'trail_access', 'trailer'],
    services: offers(
      ['RENTAL', 'Эндуро 250 с экипировкой', 7500, 'DAY'],
      ['LODGING', 'Домик', 4800, 'NIGHT', { maxGroup: 4 }],
    ),
  },
  {
    id: PROVIDER.unclaimed,
    name: 'Прокат «Медвежий Угол»',
    role: 'BASE',
    claimed: false,
    contactsLocked: true,
    ...inTown('Медвежий Угол'),
    rating: 4.6,
    contacts: { phone: '+7 900 000-00-99', site: 'ugol.example' },
    spots: [RIDGE],
    services: offers(['RENTAL', 'Квадроцикл', 3000, 'HOUR']),
  },
  {
    id: PROVIDER.silent,
    name: 'Гараж на Рудничной',
    role: 'SERVICE',
    ownerId: 34,
    claimed: true,
    ...inTown('Рудничный'),
    contacts: {},
    spots: [],
    services: [],
  },
  // Two houses in one street: no zoom of the map parts them.
  {
    id: PROVIDER.guestHouse,
    name: 'Гостевой дом «У брода»',
    role: 'BASE',
    ownerId: 28,
    claimed: true,
    ...inTown('Каменный Брод'),
    bio: 'Четыре комнаты, закрытый двор и печь, у которой к утру сохнут мотоботы.',
    contacts: { phone: '+7 900 000-00-28' },
    spots: [],
    amenities: ['moto_parking', 'wash', 'drying', 'early_breakfast'],
    services: offers(['LODGING', 'Комната на двоих', 3200, 'NIGHT']),
  },
  {
    id: PROVIDER.hostel,
    name: 'Приют «Сплав»',
    role: 'BASE',
    claimed: false,
    rating: 4.2,
    ...inTown('Каменный Брод'),
    lat: placeAt('Каменный Брод').lat + 0.001,
    contacts: { phone: '+7 900 000-00-98' },
    spots: [],
    services: offers(['LODGING', 'Место в общей комнате', 900, 'NIGHT']),
  },
];

/**
 * Ages are in days before the start, and each provider's reviews run from the oldest to the
 * newest.
 */
const REVIEWS: [providerId: string, userId: number, rating: number, daysAgo: number, text: string][] = [
  [PROVIDER.workshop, 1, 5, 150, 'Перебрали вилку за два дня, старые сальники отдали в пакете.'],
  [PROVIDER.workshop, 9, 4, 64, 'Сделали хорошо, но в сезон очередь на неделю.'],
  [PROVIDER.workshop, 17, 5, 11, ''],
  [
    PROVIDER.guide,
    12,
    5,
    80,
    'Первый раз в горах, и ни разу не было страшно. Руслан ждёт на каждой развилке.',
  ],
  [PROVIDER.guide, 24, 5, 45, 'Приехали из Тюмени на три дня — маршруты ни разу не повторились.'],
  [PROVIDER.guide, 15, 4, 8, 'Темп бодрый. Берите больше воды.'],
  [PROVIDER.trainer, 16, 5, 21, 'За два занятия поехала брёвна.'],
  [PROVIDER.base, 11, 4, 33, 'Баня отличная, прокатные мотоциклы уставшие.'],
];

/**
 * `at` is called without an hour, so each review is dated to noon in the valley: an age of 11 is
 * noon eleven days ago. The sets hold plain strings, so asking or claiming twice leaves one entry.
 */
export const newProviders = () => ({
  rows: rows(),
  reviews: REVIEWS.map(([providerId, userId, rating, daysAgo, text]): ReviewRow => ({
    providerId,
    userId,
    rating,
    text,
    createdAt: at(-daysAgo),
  })),
  /** "801 1": the provider, and the account that has asked for its contacts, or has claimed its card. */
  contacted: new Set<string>(),
  claims: new Set<string>(),
});
