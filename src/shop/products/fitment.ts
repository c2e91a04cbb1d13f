import { type ProductFitment } from '../records';

/** A model's slug is "ktm-2021-350-exc-f": its brand, its year, and somewhere after them its name. */
export function fits(fitment: readonly ProductFitment[], modelSlug: string): boolean {
  const [brand, year] = modelSlug.split('-');
  const inSlug = (name: string) =>
    `-${name
      .toLowerCase()
      .replace(/[^a-z0-9]+/g, '-')
      .replace(/^-|-$/g, '')}-`;
  return fitment.some(
    (line) =>
      line.brand === brand &&
      line.years.includes(Number(year)) &&
      `${modelSlug}-`.includes(inSlug(line.name)),
  );
}

export const fitmentLine = ({ brand_title, name, years }: ProductFitment): string =>
  `${brand_title} ${name} · ${years.length > 2 ? `${years[0]}–${years.at(-1)}` : years.join(', ')}`;
