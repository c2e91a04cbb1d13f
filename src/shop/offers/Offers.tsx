/*
 * Lists the shops that sell a part, one card for each offer, and provides the button that opens a
 * shop's page. The part number and the model pass unchanged from the list through the card to the
 * button, which hands them to buyAt. The button is exported because the kit page uses it without
 * the cards.
 */
import { usePressLock } from '@/core/load/pressLock';
import { Button } from '@/ui/controls/Button';
import { Column, Panel, Row, SectionTitle } from '@/ui/layout';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { buyAt } from '../catalogue';
import { type PartOffer } from '../records';
import { offerLine, rub, shopName, stale, statusColor } from '../vocabulary';
import { Hint, Price } from './rows';

type Wanted = { partNo: string; modelSlug?: string | null };

export function BuyButton({
  offer,
  partNo,
  modelSlug,
  ...button
}: Wanted & { offer: PartOffer; label: string; spoken?: string; look: 'filled' | 'tinted' }) {
  // The promise of buyAt is returned to the lock, so it can follow the opening to its end.
  // Failures need no handling here, since buyAt reports them itself.
  const [busy, once] = usePressLock();
  return <Button {...button} busy={busy} onPress={() => once(() => buyAt(offer.shop, partNo, modelSlug))} />;
}

/**
 * The price to order gets its own line only when it differs from the main one: 900 and 900 show
 * one price, 900 and 1100 show both, with the lead time if known. A stale offer is dimmed and
 * carries a warning, but can still be bought.
 */
function OfferCard({ offer, isMain, ...wanted }: Wanted & { offer: PartOffer; isMain: boolean }) {
  const { price, price_order, lead_text } = offer;
  const isStale = stale(offer);
  return (
    <Panel>
      <Row style={{ alignItems: 'flex-start' }}>
        <Column grow gap={2}>
          <Txt kind="h2" lines={1}>
            {shopName(offer)}
          </Txt>
          <Txt kind="caption" color={statusColor(offer.status)}>
            {offerLine(offer)}
          </Txt>
          {price_order && price_order !== price ? (
            <Txt kind="caption" color={C.mu2}>
              Под заказ {[rub(price_order), lead_text].filter(Boolean).join(', ')}
            </Txt>
          ) : null}
          {isStale ? (
            <Txt kind="caption" color={C.mu2}>
              Цена могла измениться
            </Txt>
          ) : null}
        </Column>
        <Price muted={isStale}>{rub(price)}</Price>
      </Row>
      <BuyButton
        offer={offer}
        {...wanted}
        look={isMain ? 'filled' : 'tinted'}
        label="Купить в магазине"
        spoken={`Купить в магазине ${shopName(offer)}`}
      />
    </Panel>
  );
}

/**
 * The order of the offers is kept as received, and the first one gets the filled button, so
 * whoever supplies the list decides which shop stands out. Null, undefined and an empty list all
 * lead to the same panel.
 */
export const Offers = ({ offers, ...wanted }: Wanted & { offers?: PartOffer[] | null }) => (
  <Column>
    <SectionTitle>ГДЕ КУПИТЬ</SectionTitle>
    {offers?.length ? (
      <>
        {offers.map((offer, i) => (
          <OfferCard key={i} offer={offer} isMain={i === 0} {...wanted} />
        ))}
        <Hint>
          Заказ и оплата — на сайте магазина. Цены и наличие мы сверяем с магазинами регулярно, точные — у
          магазина.
        </Hint>
      </>
    ) : (
      <Panel>
        <Txt color={C.mu}>Сейчас ни один магазин не продаёт эту деталь. Мы обновляем цены каждую неделю.</Txt>
      </Panel>
    )}
  </Column>
);
