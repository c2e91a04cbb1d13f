/*
 * Holds the fixed data of the parts shop: bike models, the makers' parts, the drawings they stand
 * on, and the shop's own products. The tables are tied together by position and by number. A place
 * in UNITS begins with an index into PARTS, so reordering PARTS puts wrong parts on the drawings;
 * one part may have several boxes, as row 3 has. A product's `replaces` must equal a `part_no` in
 * PARTS, and its own number comes from its row: the first is TG650, the second TG651.
 */
import { type CatalogModel } from '@/garage/records';
import { type CatalogPart, type CatalogProduct, type PartOffer } from '@/shop/records';

import { mediaUrl } from './media';
import { at } from './time';

// The parts catalogue. Nobody writes to it, and every model is built of the same few units.

const picture = (name: string) => mediaUrl(`seed/parts/${name}.svg`);

/**
 * The slug joins brand, year, name and market in lower case, with hyphens for spaces: 2022, '350
 * EXC-F' and 'EU' give ktm-2022-350-exc-f-eu. All four are needed to tell the models apart.
 * `satisfies` checks the shape against CatalogModel and keeps the narrower type.
 */
const model = (brand: string, brand_title: string, year: number, name: string, market: string) =>
  ({
    slug: `${brand}-${year}-${name.toLowerCase().replaceAll(' ', '-')}-${market.toLowerCase()}`,
    brand,
    brand_title,
    year,
    name,
    market,
    moto_type: 'Эндуро',
    image: picture('bike'),
    image_url: picture('bike'),
  }) satisfies CatalogModel;

/**
 * Two of these bikes differ only in their market and two only in their year, so a search by brand
 * and name alone can find more than one.
 */
export const MODELS = [
  model('ktm', 'KTM', 2023, '350 EXC-F', 'EU'),
  model('ktm', 'KTM', 2022, '300 EXC', 'US'),
  model('ktm', 'KTM', 2022, '300 EXC', 'EU'),
  model('ktm', 'KTM', 2022, '350 EXC-F', 'EU'),
  model('husqvarna', 'Husqvarna', 2022, 'TE 300', 'EU'),
];

/** `kind` is the consumable that it is. Without a price no shop sells it. */
export const PARTS: (CatalogPart & { name_ru: string; price?: number; kind?: string })[] = [
  {
    part_no: '77338005100',
    display_no: '773.38.005.100',
    name_ru: 'Фильтр масляный',
    price: 1450,
    kind: 'oil_filter',
  },
  { part_no: '0770320020', name_ru: 'Кольцо уплотнительное 32 × 2', price: 290 },
  { part_no: '79038041000', name_ru: 'Крышка масляного фильтра' },
  { part_no: '0025050166', name_ru: 'Болт M5 × 16', price: 120 },
  { part_no: '79233129013', name_ru: 'Звезда ведущая, 13 зубьев', price: 2600 },
  { part_no: '58310051050', name_ru: 'Звезда ведомая, 50 зубьев', price: 6900 },
  { part_no: '79610167118', name_ru: 'Цепь 520, 118 звеньев', price: 11_400 },
  { part_no: '79006015000', name_ru: 'Фильтр воздушный', price: 2100, kind: 'air_filter' },
  { part_no: '55439093000', name_ru: 'Свеча зажигания', price: 1350, kind: 'spark_plug' },
];

/** Each place is a part's row in PARTS and its box on the drawing of 400 × 260: left, top, right, bottom. */
export const UNITS = [
  {
    code: '38',
    kind: 'engine',
    name_ru: 'Система смазки',
    scheme_url: picture('oil'),
    w: 400,
    h: 260,
    places: [
      [0, 40, 90, 140, 160],
      [1, 173, 83, 197, 167],
      [2, 232, 65, 280, 185],
      [3, 320, 74, 360, 90],
      [3, 320, 160, 360, 176],
    ],
  },
  {
    code: '10',
    kind: 'frame',
    name_ru: 'Цепной привод',
    scheme_url: picture('drive'),
    w: 400,
    h: 260,
    places: [
      [4, 30, 90, 110, 170],
      [5, 185, 35, 375, 225],
      [6, 62, 24, 266, 236],
    ],
  },
] as const;

/** `replaces` is the number of the maker's part. */
export const PRODUCTS: (CatalogProduct & { grp: string; part_no: string; replaces?: string })[] = [
  {
    slug: 'oil-filter-652',
    name: 'Фильтр масляный Taiga 652',
    price: 690,
    in_stock: true,
    grp: 'filters',
    image: picture('filter'),
    replaces: '77338005100',
  },
  {
    slug: 'sprocket-50',
    name: 'Звезда ведомая стальная, 50 зубьев',
    price: 3900,
    in_stock: true,
    grp: 'drive',
    image: picture('sprocket'),
    replaces: '58310051050',
  },
  {
    slug: 'handguards',
    name: 'Защита рук с алюминиевой дугой',
    price: 5200,
    in_stock: false,
    grp: 'controls',
  },
  { slug: 'radiator-guards', name: 'Защита радиаторов', price: null, in_stock: false, grp: 'body' },
  {
    slug: 'helmet-khrebet',
    name: 'Шлем кроссовый «Хребет»',
    price: 18_900,
    in_stock: true,
    grp: 'gear',
    image: picture('helmet'),
  },
  { slug: 'boots-brod', name: 'Мотоботы «Брод»', price: 27_500, in_stock: false, grp: 'gear' },
].map((product, i) => ({
  ...product,
  brand: 'Taiga',
  mpn: `TG-${650 + i}`,
  part_no: `TG${650 + i}`,
  shops: product.price ? 2 : 0,
}));

/**
 * Gives two offers for a priced part and an empty list when the price is missing, null or 0. The
 * second shop's prices are derived from the first's: 1450 becomes 1600, or 1490 as `price_order`.
 * The `shops` count in PRODUCTS is written by the same rule, 2 or 0, so change both together.
 */
export const offersAt = (price: number | null | undefined): PartOffer[] =>
  price
    ? [
        { shop: 'koleno', name: 'Колено', status: 'stock', qty: 3, price, checked_at: at(-1) },
        {
          shop: 'motosklad',
          name: 'Мотосклад',
          status: 'order',
          lead_text: '10–14 дней',
          price: price + 150,
          price_order: price + 40,
          checked_at: at(-9),
        },
      ]
    : [];
