import { useLocalSearchParams } from 'expo-router';

import { apiPath } from '@/core/api/apiPath';
import { dotted } from '@/core/text/names';
import { Panel, SectionTitle } from '@/ui/layout';
import { Txt } from '@/ui/Txt';

import { useShopData } from '../catalogue';
import { Offers } from '../offers/Offers';
import { FitCard, Hint, WidePicture } from '../offers/rows';
import { type ProductPage } from '../records';
import { ShopScreen } from '../ShopScreen';
import { fitmentLine, fits } from './fitment';

const MOST_LINES = 30;

export function ShopProduct() {
  const { slug, m } = useLocalSearchParams<{ slug: string; m?: string }>();
  const page = useShopData<ProductPage>(apiPath`/products/${slug}`);
  const product = page.data?.product;
  const fitment = page.data?.fitment ?? [];
  const isFitting = Boolean(m) && fits(fitment, String(m));
  return (
    <ShopScreen title={product?.name || 'Товар'} sub={dotted(product?.brand, product?.mpn)} query={page}>
      {({ offers }) => (
        <>
          {product?.image ? <WidePicture uri={product.image} height={220} label={product.name} /> : null}
          {m ? (
            <FitCard fits={isFitting}>
              {isFitting
                ? 'Подходит к вашей технике'
                : 'Не нашли вашу модель в списке применимости — проверьте у магазина'}
            </FitCard>
          ) : null}
          <Offers offers={offers} partNo={product?.part_no ?? ''} modelSlug={m} />
          {fitment.length ? (
            <>
              <SectionTitle>ПОДХОДИТ К</SectionTitle>
              <Panel gap={6}>
                {fitment.slice(0, MOST_LINES).map((line, i) => (
                  <Txt key={i} kind="bodySm">
                    {fitmentLine(line)}
                  </Txt>
                ))}
                {fitment.length > MOST_LINES ? <Hint>и ещё {fitment.length - MOST_LINES}</Hint> : null}
              </Panel>
            </>
          ) : null}
        </>
      )}
    </ShopScreen>
  );
}
