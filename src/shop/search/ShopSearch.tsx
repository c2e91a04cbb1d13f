import { router, useLocalSearchParams } from 'expo-router';
import { useState } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { SearchField } from '@/ui/controls/SearchField';
import { SectionTitle } from '@/ui/layout';
import { LuxEmpty } from '@/ui/lux';
import { Screen, ScreenScroll } from '@/ui/screen';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { partRoute } from '../catalogue';
import { ProductRow } from '../offers/ProductRow';
import { RowCard } from '../offers/rows';
import { type SearchResult } from '../records';
import { SHOP_HOME } from '../ShopScreen';
import { modelTitle, modelYear, partName, partNumber } from '../vocabulary';
import { useShopSearch } from './useShopSearch';

export function ShopSearch() {
  const { model, q = '' } = useLocalSearchParams<{ model?: string; q?: string }>();
  const [typed, setTyped] = useState(String(q));
  const text = typed.trim();
  const { result, busy } = useShopSearch(text, model);
  return (
    <Screen title="Поиск" subtitle={model && 'по вашей модели'} fallback={SHOP_HOME}>
      <ScreenScroll gap={8}>
        <SearchField
          autoFocus
          aria-label="Поиск"
          placeholder="Деталь, номер, модель"
          value={typed}
          onChangeText={setTyped}
          busy={busy}
        />
        {result === 'failed' ? (
          <Txt color={C.mu}>Поиск не сработал. Проверьте интернет и попробуйте ещё раз.</Txt>
        ) : result ? (
          <Found result={result} text={text} model={model} />
        ) : null}
      </ScreenScroll>
    </Screen>
  );
}

function Found({
  result: { parts, products, models },
  text,
  model,
}: {
  result: SearchResult;
  text: string;
  model?: string;
}) {
  if (!parts?.length && !products?.length && !models?.length) {
    return (
      <LuxEmpty
        icon="search-outline"
        title={`Ничего не нашли по «${text}»`}
        sub="Проверьте номер или поищите по названию детали."
      />
    );
  }
  return (
    <>
      {parts?.length ? <SectionTitle>ОРИГИНАЛЬНЫЕ ДЕТАЛИ</SectionTitle> : null}
      {parts?.map((part) => (
        <RowCard
          key={part.part_no}
          title={partName(part)}
          sub={partNumber(part)}
          onPress={() => router.navigate(partRoute(part.part_no, model))}
        />
      ))}
      {products?.length ? <SectionTitle>ТОВАРЫ</SectionTitle> : null}
      {products?.map((p) => (
        <ProductRow key={p.slug} p={p} model={model} />
      ))}
      {models?.length ? <SectionTitle>МОДЕЛИ</SectionTitle> : null}
      {models?.map((one) => (
        <RowCard
          key={one.slug}
          title={modelTitle(one)}
          right={
            <Txt kind="bodySm" color={C.mu}>
              {modelYear(one)}
            </Txt>
          }
          onPress={() => router.navigate(apiPath`/shop/model/${one.slug}`)}
        />
      ))}
    </>
  );
}
