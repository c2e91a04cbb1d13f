import { type Sent } from '@/core/api/record';
import { type CatalogModel } from '@/garage/records';

// The parts catalogue, as the server sends it.

/** An outside shop's offer. The first of a list is the main choice. */
export type PartOffer = { shop: string } & Sent<{
  name: string;
  /** A key of `STATUS`. */
  status: string;
  qty: number;
  lead_text: string;
  price: number;
  /** When it is ordered instead of taken from stock. */
  price_order: number;
  checked_at: string;
}>;

/** An accessory, a piece of gear, or what can replace a maker's part. */
export type CatalogProduct = { slug: string; name: string } & Sent<{
  image: string;
  /** The lowest; null when no shop sells it. */
  price: number;
  in_stock: boolean;
  shops: number;
  brand: string;
  mpn: string;
  /** The number under which its shops' links are asked for. */
  part_no: string;
}>;

export type CatalogPart = { part_no: string } & Sent<{
  display_no: string;
  name_ru: string;
  name_en: string;
  name: string;
}>;

export type CatalogSummary = Sent<{
  gear: number;
  groups: { grp: string; n: number }[];
  units: Sent<{ engine: number; frame: number }>;
}>;

export type MaintenanceKitItem = CatalogPart & { kind: string } & Sent<{ offer: PartOffer; shops: number }>;
export type MaintenanceKit = Sent<{ items: MaintenanceKitItem[]; total: number }>;

export type CatalogBrand = { brand: string; years?: number[] | null };

/** An assembly that has a drawing. */
export type CatalogUnit = { code: string } & Sent<{
  /** "engine" or "frame". */
  kind: string;
  name_ru: string;
  name_en: string;
  parts: number;
  scheme_url: string;
  brand_title: string;
  model_name: string;
  year: number;
  /** The drawing's proportions. */
  w: number;
  h: number;
}>;
export type ModelPage = Sent<{ model: CatalogModel; units: CatalogUnit[] }>;

/** Where a part is drawn, in shares of the drawing, counted from its left and its bottom edge. */
export type SchemePoint = { part_no: string; x0: number; x1: number; y0: number; y1: number };
export type UnitPosition = CatalogPart &
  Sent<{ pos: string | number; qty: number; offers: PartOffer[]; analogs: { price: number } }>;
export type UnitPage = Sent<{ unit: CatalogUnit; points: SchemePoint[]; items: UnitPosition[] }>;

export type PartUsage = { slug: string; brand_title: string; name: string; year: number } & Sent<{
  unit_ru: string;
  unit_en: string;
}>;
export type PartPage = Sent<{
  part: CatalogPart;
  offers: PartOffer[];
  analogs: CatalogProduct[];
  usage: PartUsage[];
}>;

export type ProductFitment = { brand: string; brand_title: string; name: string; years: number[] };
export type ProductPage = Sent<{ product: CatalogProduct; offers: PartOffer[]; fitment: ProductFitment[] }>;

export type SearchResult = Sent<{ parts: CatalogPart[]; products: CatalogProduct[]; models: CatalogModel[] }>;
