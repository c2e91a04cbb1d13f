import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { View } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { own } from '@/core/ownKey';
import { ChipRow } from '@/ui/controls/ChipRow';
import { LuxEmpty } from '@/ui/lux';
import { ScreenList } from '@/ui/screen';

import { useShopData } from '../catalogue';
import { ProductRow } from '../offers/ProductRow';
import { type CatalogProduct } from '../records';
import { ShopScreen } from '../ShopScreen';
import { GROUPS } from '../vocabulary';

const FILTERS = [
  { key: 'all', label: 'Все' },
  { key: 'stock', label: 'В наличии' },
];
const keyOf = ({ slug }: CatalogProduct) => slug;

export function ShopProducts() {
  const query = useLocalSearchParams<{ model?: string; grp?: string }>();
  const { grp } = query;
  const model = grp === 'gear' ? null : (query.model ?? ''); // gear fits the rider, not the motorcycle
  const list = useShopData<{ items?: CatalogProduct[] }>(
    model === null
      ? '/app/products?grp=gear'
      : apiPath`/app/products?model=${model}` + (grp ? apiPath`&grp=${grp}` : ''),
  );
  const [filter, setFilter] = useState('all');
  const inStock = filter === 'stock';
  return (
    <ShopScreen title={own(GROUPS, grp) ?? 'Аксессуары'} query={list} scroll={false}>
      {({ items }) => (
        <ScreenList
          gap={8}
          data={(items ?? []).filter((item) => !inStock || item.in_stock)}
          keyExtractor={keyOf}
          renderItem={({ item }) => <ProductRow p={item} model={model} />}
          ListHeaderComponent={
            <View style={{ marginBottom: 10 }}>
              <ChipRow inset={0} items={FILTERS} value={filter} onChange={setFilter} />
            </View>
          }
          ListEmptyComponent={
            <LuxEmpty
              icon="cube-outline"
              title="Здесь пока пусто"
              sub={
                inStock
                  ? 'В наличии сейчас ничего нет. Посмотрите все товары.'
                  : 'Магазины ещё не прислали товары этого раздела.'
              }
            />
          }
        />
      )}
    </ShopScreen>
  );
}
