import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { write } from '@/core/api/write';
import { useGoBack } from '@/core/links/goBack';
import { dotted } from '@/core/text/names';
import { type CatalogModel } from '@/garage/records';
import { GARAGE } from '@/garage/useGarage';
import { Button } from '@/ui/controls/Button';
import { ScreenScroll } from '@/ui/screen';
import { useAction } from '@/ui/sheets';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { useShopData } from '../catalogue';
import { Choices, RowCard } from '../offers/rows';
import { type CatalogBrand } from '../records';
import { SHOP_HOME, ShopScreen } from '../ShopScreen';
import { brandOf, BRANDS, modelRows } from './models';

/** Tells the garage which model of the catalogue a vehicle is. */
export function ShopPick() {
  const query = useLocalSearchParams<{ moto?: string; brand?: string; year?: string }>();
  const [{ brand, year: chosenYear }, choose] = useState({
    brand: brandOf(query.brand),
    year: Number(query.year),
  });
  const brands = useShopData<CatalogBrand[]>('/brands');
  const years = brands.data?.find?.((one) => one.brand === brand)?.years ?? [];
  const year = years.includes(chosenYear) ? chosenYear : years[0];
  const { data: list } = useShopData<{ models?: CatalogModel[] }>(
    year ? apiPath`/models?brand=${brand}&year=${year}` : null,
  );

  const goBack = useGoBack(SHOP_HOME);
  const [saving, run] = useAction();
  async function save(body: { slug: string } | { none: true }, done: string) {
    const put = () => write.put(apiPath`/garage/${query.moto ?? ''}/parts-model`, body);
    if (await run(put, { phrase: 'сохранить модель', done, drop: GARAGE })) goBack();
  }

  return (
    <ShopScreen
      title="Модель в каталоге"
      sub="Запчасти и комплект к ТО будут для неё"
      query={brands}
      scroll={false}
    >
      {() => (
        <ScreenScroll gap={8}>
          <Choices items={BRANDS} value={brand} onChange={(key) => choose({ brand: key, year: NaN })} />
          <Choices
            items={years.map((one) => ({ key: String(one), label: String(one) }))}
            value={String(year)}
            onChange={(key) => choose({ brand, year: Number(key) })}
          />
          {year && !list ? <Txt color={C.mu}>Загружаем модели…</Txt> : null}
          {modelRows(list?.models ?? []).map(({ slug, name, moto_type, markets }) => (
            <RowCard
              key={slug}
              title={name ?? ''}
              sub={dotted(moto_type, markets.join(', '))}
              spoken={`${name} ${year}`}
              disabled={saving}
              onPress={() => save({ slug }, `Модель каталога: ${name} ${year}`)}
            />
          ))}
          <Button
            look="plain"
            label="Моей модели здесь нет"
            disabled={saving}
            style={{ marginTop: 8 }}
            onPress={() => save({ none: true }, 'Хорошо, без модели каталога')}
          />
        </ScreenScroll>
      )}
    </ShopScreen>
  );
}
