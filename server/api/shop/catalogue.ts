/*
 * Answers the parts shop from fixed lists of models, units, parts and products. Units refer to
 * parts by their index in the parts list, and products refer to the parts they replace by part
 * number; the helpers at the top resolve both links. Offers are derived from a price on each
 * request. The one write is the last handler, which ties a catalogue model to a vehicle in the
 * garage.
 */
import { matches } from '@/core/text/names';
import {
  type CatalogBrand,
  type CatalogSummary,
  type MaintenanceKit,
  type ModelPage,
  type PartPage,
  type ProductPage,
  type SearchResult,
  type UnitPage,
} from '@/shop/records';
import { ORIGIN } from '@server/http/api';
import { MODELS, offersAt, PARTS, PRODUCTS, UNITS } from '@server/world/catalogue';

import { Bytes, type Family, Refusal } from '../ask';
import { vehicleOf } from '../garage/records';

/**
 * Turns a failed find into a 404, so handlers can use the row without checking it.
 */
function found<Row>(row: Row | undefined): Row {
  if (!row) throw new Refusal(404, 'Нет в каталоге');
  return row;
}

const modelOf = (slug: unknown) => found(MODELS.find((model) => model.slug === slug));
/**
 * A part drawn at several places of a unit is listed once, in the order of its first place. The
 * result holds the very objects of PARTS, which lets other code compare parts by identity.
 */
const partsOf = ({ places }: (typeof UNITS)[number]) => [...new Set(places.map(([row]) => PARTS[row]!))];
const analogsOf = (partNo: string) => PRODUCTS.filter(({ replaces }) => replaces === partNo);
/**
 * Without a group this gives everything except gear, so gear has to be asked for by name.
 */
const productsIn = (group: string | null) =>
  PRODUCTS.filter(({ grp }) => (group ? grp === group : grp !== 'gear'));

export const catalogue: Family = {
  'GET /api/parts/app/catalog': ({ query }): CatalogSummary => ({
    gear: productsIn('gear').length,
    groups: query.has('model')
      ? [...new Set(productsIn(null).map(({ grp }) => grp))].map((grp) => ({
          grp,
          n: productsIn(grp).length,
        }))
      : [],
    units: query.has('model') ? { engine: 1, frame: 1 } : null,
  }),
  'GET /api/parts/app/kit'({ query }): MaintenanceKit {
    const kinds = query.get('kinds')?.split(',') ?? [];
    // Parts follow the order of the kinds in the query, and a kind named twice brings its parts
    // twice, into the total as well.
    const parts = kinds.flatMap((kind) => PARTS.filter((part) => part.kind === kind));
    // A part without a price counts as 0 in the total. The offer shown is the first in the list,
    // and shops is the length of that list.
    return {
      items: parts.map((part) => ({
        ...part,
        kind: part.kind!,
        offer: offersAt(part.price)[0],
        shops: offersAt(part.price).length,
      })),
      total: parts.reduce((sum, { price = 0 }) => sum + price, 0),
    };
  },
  'GET /api/parts/app/products': ({ query }) => ({ items: productsIn(query.get('grp')) }),

  'GET /api/parts/brands': (): CatalogBrand[] =>
    [...new Set(MODELS.map(({ brand }) => brand))].map((brand) => ({
      brand,
      years: [...new Set(MODELS.filter((model) => model.brand === brand).map(({ year }) => year))],
    })),
  'GET /api/parts/models': ({ query }) => ({
    models: MODELS.filter(
      ({ brand, year }) => brand === query.get('brand') && String(year) === query.get('year'),
    ),
  }),
  'GET /api/parts/models/:slug': ({ params }): ModelPage => ({
    model: modelOf(params.slug),
    units: UNITS.map((unit) => ({ ...unit, parts: partsOf(unit).length })),
  }),
  'GET /api/parts/models/:slug/units/:code'({ params }): UnitPage {
    const { brand_title, name, year } = modelOf(params.slug);
    const unit = found(UNITS.find(({ code }) => code === params.code));
    const { w, h, places } = unit;
    // Corners turn from drawing units into fractions of its size, with the vertical axis flipped
    // to start at the bottom. For h = 1000, a box from top 200 to bottom 300 gets y0 = 0.7 and y1
    // = 0.8, so y0 stays the smaller.
    return {
      unit: { ...unit, brand_title, model_name: name, year },
      points: places.map(([row, left, top, right, bottom]) => ({
        part_no: PARTS[row]!.part_no,
        x0: left / w,
        x1: right / w,
        y0: 1 - bottom / h,
        y1: 1 - top / h,
      })),
      items: partsOf(unit).map((part, i) => {
        const price = analogsOf(part.part_no)[0]?.price;
        // The quantity is the number of places on the drawing that point at this part.
        const qty = places.filter(([row]) => PARTS[row] === part).length;
        // Positions count from 1 in the order of partsOf. The analog price is that of the first
        // product replacing the part; with no such product, or a price of 0, analogs is null.
        return { ...part, pos: i + 1, qty, offers: offersAt(part.price), analogs: price ? { price } : null };
      }),
    };
  },
  'GET /api/parts/no/:no'({ params }): PartPage {
    const part = found(PARTS.find(({ part_no }) => part_no === params.no));
    // The first unit that holds the part gives the name, which is then repeated for every model. A
    // part on no drawing leaves it undefined.
    const unit_ru = UNITS.find((unit) => partsOf(unit).includes(part))?.name_ru;
    return {
      part,
      offers: offersAt(part.price),
      analogs: analogsOf(part.part_no),
      usage: MODELS.map((model) => ({ ...model, unit_ru })),
    };
  },
  'GET /api/parts/products/:slug'({ params }): ProductPage {
    const product = found(PRODUCTS.find(({ slug }) => slug === params.slug));
    // The same two models are given for every product outside the gear group.
    const fitment = ['300 EXC', '350 EXC-F'].map((name) => ({
      brand: 'ktm',
      brand_title: 'KTM',
      name,
      years: [2020, 2021, 2022, 2023],
    }));
    return { product, offers: offersAt(product.price), fitment: product.grp === 'gear' ? [] : fitment };
  },
  'GET /api/parts/search'({ query }): SearchResult {
    const text = query.get('q') ?? '';
    // Models are searched only while the query has no model; once one is chosen, just parts and
    // products are matched.
    return {
      parts: PARTS.filter(({ name_ru, part_no, display_no }) => matches(text, name_ru, part_no, display_no)),
      products: PRODUCTS.filter(({ name, mpn }) => matches(text, name, mpn)),
      models: query.has('model')
        ? []
        : MODELS.filter(({ brand_title, name }) => matches(text, `${brand_title} ${name}`)),
    };
  },

  // The outside shops are one page of this server.
  'GET /api/parts/go/:shop/:no': ({ params }) => ({
    url: `${ORIGIN}/api/outside-shop?${new URLSearchParams(params)}`,
  }),
  'open GET /outside-shop': () =>
    new Bytes('<h1>Здесь был бы сайт магазина</h1>', 'text/html; charset=utf-8'),

  'PUT /garage/:id/parts-model'(ask) {
    // A slug that is not in the catalogue throws before the assignment, so the vehicle keeps the
    // model it had.
    vehicleOf(ask).parts = ask.body.none ? null : { model: modelOf(ask.body.slug), supported: true };
    return { ok: true };
  },
};
