import { own } from '@/core/ownKey';
import { dotted } from '@/core/text/names';
import { money, counted } from '@/core/text/numbers';
import { type CatalogModel } from '@/garage/records';
import { C, readable } from '@/ui/theme';

import { type CatalogPart, type CatalogSummary, type PartOffer } from './records';

export const STATUS = {
  stock: 'В наличии',
  order: 'Под заказ',
  preorder: 'Ожидается',
  unknown: 'Наличие уточняйте',
  none: 'Нет',
};
export const NOT_SOLD = 'Нет в продаже';

export const GROUPS = {
  body: 'Пластик и кузов',
  controls: 'Управление',
  engine: 'Двигатель',
  drive: 'Привод',
  suspension: 'Подвеска',
  stand: 'Подставки',
  other: 'Разное',
  brakes: 'Тормоза',
  wheels: 'Колёса',
  filters: 'Фильтры',
  exhaust: 'Выхлоп',
  electric: 'Электрика',
  hardware: 'Крепёж',
  gear: 'Экипировка',
};

const WEEK_MS = 604_800_000;

export const statusLabel = (status: string | null | undefined): string =>
  own(STATUS, status) ?? STATUS.unknown;

export const statusColor = (status: string | null | undefined): string =>
  status === 'stock' ? C.grn : status === 'order' || status === 'preorder' ? readable(C.gold) : C.mu;

export const offerLine = ({ status, qty, lead_text }: PartOffer): string =>
  [statusLabel(status), status === 'stock' && qty && `${qty} шт.`, status === 'order' && lead_text]
    .filter(Boolean)
    .join(', ');

/** Its price may have changed since the server last looked. */
export const stale = ({ checked_at }: PartOffer, now = Date.now()): boolean =>
  now - Date.parse(checked_at ?? '') > WEEK_MS;

export const shopName = ({ name, shop }: PartOffer): string => name || shop;

export const partName = (part: CatalogPart | null | undefined): string =>
  part?.name_ru || part?.name_en || part?.name || 'Деталь';
export const partNumber = ({ display_no, part_no }: CatalogPart): string => display_no || part_no;

export const modelTitle = ({ brand_title, name }: CatalogModel): string =>
  [brand_title, name].filter(Boolean).join(' ');
export const modelYear = ({ year, market }: CatalogModel): string => dotted(year, market);
export const modelPicture = ({ image_url, image }: CatalogModel) => image_url || image;

export const rub = (amount: number | string | null | undefined): string =>
  amount == null ? '' : money(Number(amount));

/** A narrow row breaks between its pieces, never inside one. */
export const unbroken = (piece: string): string => piece.replaceAll(' ', '\u00a0');

/** Said only of more than one shop. */
export const shopCount = (shops: number | null | undefined): string =>
  shops && shops > 1 ? unbroken(counted(shops, 'магазин', 'магазина', 'магазинов')) : '';

export const accessoryCount = (summary: CatalogSummary | undefined): number =>
  (summary?.groups ?? []).reduce((sum, { n }) => sum + n, 0);
