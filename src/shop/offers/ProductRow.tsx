/*
 * Shows one catalogue product as a pressable row with its picture, lowest price and stock. The
 * model given by the caller is carried into the product's route, so the next page keeps it.
 */
import { router } from 'expo-router';
import { memo } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { dotted } from '@/core/text/names';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { forModel } from '../catalogue';
import { type CatalogProduct } from '../records';
import { NOT_SOLD, rub, shopCount, STATUS } from '../vocabulary';
import { Price, RowCard, Thumb } from './rows';

/**
 * A missing price outweighs in_stock: the line then says NOT_SOLD and leaves out the number of
 * shops.
 */
const stockLine = ({ price, in_stock, shops }: CatalogProduct): string =>
  price == null ? NOT_SOLD : dotted(in_stock ? STATUS.stock : STATUS.unknown, shopCount(shops));

/**
 * memo skips drawing while `p` is the same object and `model` is equal.
 */
export const ProductRow = memo(function ProductRow({
  p,
  model,
}: {
  p: CatalogProduct;
  model?: string | null;
}) {
  return (
    <RowCard
      left={<Thumb uri={p.image} />}
      title={p.name}
      spoken={p.price ? `${p.name}, от ${rub(p.price)}` : p.name}
      beside={p.price == null ? null : <Price atEnd>от {rub(p.price)}</Price>}
      right={null}
      onPress={() => router.navigate(apiPath`/shop/product/${p.slug}` + forModel(model))}
    >
      <Txt kind="caption" color={p.in_stock ? C.grn : C.mu}>
        {stockLine(p)}
      </Txt>
    </RowCard>
  );
});
