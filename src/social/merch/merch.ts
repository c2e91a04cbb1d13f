import { listOf, sameId } from '@/core/api/record';
import { dotted } from '@/core/text/names';
import { money } from '@/core/text/numbers';
import { type FormFile } from '@/core/upload';
import { MERCH_SUPPLIER_URL } from '@/settings';
import { C } from '@/ui/theme';

import { dayAndMonth } from '../dates';
import { BLUE, GREEN } from '../vocabulary';
import { type MerchItem, type MerchOrder, type MerchStatus } from './records';

/** `label` is the organiser's word, `told` the member's. A cancelled order is not shown to the member. */
export const MERCH_ORDER_STATUSES: readonly {
  key: MerchStatus;
  label: string;
  color: string;
  told?: string;
}[] = [
  { key: 'NEW', label: 'Новая', color: C.gold, told: 'Заявка отправлена — организатор свяжется' },
  { key: 'ACCEPTED', label: 'Принята', color: BLUE, told: 'Заявка принята' },
  { key: 'ORDERED', label: 'Заказано', color: C.pur, told: 'Заказано у поставщика' },
  { key: 'DONE', label: 'Выдано', color: GREEN, told: 'Готово к выдаче' },
  { key: 'CANCELLED', label: 'Отменена', color: C.red },
];

export const statusOf = ({ status }: MerchOrder) =>
  MERCH_ORDER_STATUSES.find(({ key }) => key === status) ?? MERCH_ORDER_STATUSES[0]!;

export const MERCH_CATEGORIES = [
  { key: 'TSHIRT', label: 'Футболка' },
  { key: 'CAP', label: 'Кепка' },
  { key: 'GEAR', label: 'Экипировка' },
  { key: 'STICKER', label: 'Наклейки' },
  { key: 'OTHER', label: 'Другое' },
];

export const newOrderCount = (orders: MerchOrder[] | undefined): number =>
  listOf(orders).filter(({ status }) => status === 'NEW').length;

export const liveOrder = (item: MerchItem, mine: MerchOrder[] | null | undefined) =>
  listOf(mine).find(({ itemId, status }) => sameId(itemId, item.id) && status !== 'CANCELLED');

export const sizesOf = ({ sizes }: MerchItem): string[] => [
  ...new Set(
    (sizes ?? '')
      .split(/[,;]+/)
      .map((size) => size.trim())
      .filter(Boolean),
  ),
];

export const shortAddress = (url: string): string => url.replace(/^https?:\/\//, '').replace(/\/$/, '');

const pieces = ({ qty }: MerchOrder) => (qty ?? 1) > 1 && `${qty} шт.`;

export const itemMeta = ({ category, price, sizes, orders }: MerchItem): string =>
  dotted(
    MERCH_CATEGORIES.find(({ key }) => key === category)?.label,
    price ? money(price) : 'цена не указана',
    sizes,
    orders && `заявок: ${orders}`,
  );

export const orderMeta = (order: MerchOrder): string =>
  dotted(
    order.size,
    pieces(order),
    order.price && money(order.price * (order.qty ?? 1)),
    dayAndMonth(order.createdAt),
  );

export const orderDetails = ({ size, qty, comment, phone }: MerchOrder): string =>
  dotted(size, `${qty ?? 1} шт.`, comment, phone);

export const orderProgress = (order: MerchOrder): string =>
  dotted(statusOf(order).told, order.size, pieces(order));

export type ItemDraft = Record<'category' | 'title' | 'description' | 'price' | 'sizes', string> & {
  photo: FormFile | null;
};

export const NO_ITEM: ItemDraft = {
  category: 'TSHIRT',
  title: '',
  description: '',
  price: '',
  sizes: '',
  photo: null,
};

export const itemBody = ({ category, title, description, price, sizes }: ItemDraft, imageKey?: string) => ({
  title: title.trim(),
  description: description.trim() || undefined,
  category,
  price: price ? Number(price) : undefined,
  sizes: sizes.trim() || undefined,
  imageKey,
  supplierUrl: MERCH_SUPPLIER_URL,
});
