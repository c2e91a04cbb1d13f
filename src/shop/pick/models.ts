import { type CatalogModel } from '@/garage/records';

export const BRANDS = [
  { key: 'ktm', label: 'KTM' },
  { key: 'husqvarna', label: 'Husqvarna' },
  { key: 'gasgas', label: 'GASGAS' },
];

/** The brand that a vehicle's own spelling means: "gas gas". */
export const brandOf = (text: string | undefined): string =>
  BRANDS.find(({ key }) => key === String(text).replace(/\s/g, ''))?.key ?? 'ktm';

export type ModelRow = CatalogModel & { markets: string[] };

/** One row for all markets of a model. It stands for the European one, where there is one. */
export function modelRows(models: readonly CatalogModel[]): ModelRow[] {
  const rows = new Map<unknown, ModelRow>();
  for (const model of models) {
    const row = rows.get(model.name) ?? { ...model, markets: [] };
    if (model.market) row.markets.push(model.market);
    rows.set(model.name, model.market === 'EU' ? { ...row, slug: model.slug, market: model.market } : row);
  }
  return [...rows.values()];
}
