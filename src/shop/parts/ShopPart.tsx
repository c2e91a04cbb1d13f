/*
 * Shows one part: whether it fits the given model, where to buy it, its analogs and how widely it
 * is used. All of it comes from a single request, whose path includes the model when the route has
 * one. The same model is passed on to the offers and the analogs.
 */
import { useLocalSearchParams } from 'expo-router';

import { apiPath } from '@/core/api/apiPath';
import { dotted } from '@/core/text/names';
import { plural } from '@/core/text/numbers';
import { SectionTitle } from '@/ui/layout';

import { forModel, useShopData } from '../catalogue';
import { Offers } from '../offers/Offers';
import { ProductRow } from '../offers/ProductRow';
import { FitCard, Hint } from '../offers/rows';
import { type PartPage } from '../records';
import { ShopScreen } from '../ShopScreen';
import { partName, partNumber } from '../vocabulary';

/**
 * Analogs past this number are cut off without a notice.
 */
const MOST_ANALOGS = 20;

export function ShopPart() {
  const { no, m } = useLocalSearchParams<{ no: string; m?: string }>();
  const page = useShopData<PartPage>(apiPath`/no/${no}` + forModel(m));
  const part = page.data?.part;
  return (
    <ShopScreen title={partName(part)} sub={part && partNumber(part)} query={page}>
      {({ offers, analogs, usage }) => {
        // Used only when the route names a model; otherwise the fit card is not drawn at all.
        const use = usage?.find(({ slug }) => slug === m);
        // One model can occur in several usage entries, so slugs are counted once: a, a, b makes
        // 2. Missing usage gives 0, and the hint needs at least 2.
        const models = new Set(usage?.map(({ slug }) => slug)).size;
        return (
          <>
            {m ? (
              <FitCard fits={Boolean(use)}>
                {use
                  ? dotted(
                      `Подходит к вашей технике: ${use.brand_title} ${use.name} ${use.year}`,
                      use.unit_ru || use.unit_en,
                    )
                  : 'Не подходит к вашей технике'}
              </FitCard>
            ) : null}
            <Offers offers={offers} partNo={part?.part_no ?? no} modelSlug={m} />
            {analogs?.length ? <SectionTitle>АНАЛОГИ</SectionTitle> : null}
            {analogs?.slice(0, MOST_ANALOGS).map((p) => (
              <ProductRow key={p.slug} p={p} model={m} />
            ))}
            {models > 1 ? (
              <Hint>
                Деталь стоит на {models} {plural(models, 'модели', 'моделях', 'моделях')} каталога.
              </Hint>
            ) : null}
          </>
        );
      }}
    </ShopScreen>
  );
}
