/*
 * Shows the consumables for a service as a list, with the best offer for each and a total. The
 * route's model and kinds are turned back into the same query that the home page builds, and
 * ShopScreen handles loading and failure before the items are drawn. Each item leads two ways: the
 * row opens the part's page with all shops, and the button goes straight to the shop of the offer.
 */
import { router, useLocalSearchParams } from 'expo-router';
import { View } from 'react-native';

import { dotted } from '@/core/text/names';
import { Icon } from '@/ui/Icon';
import { Panel, Row } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { LuxEmpty } from '@/ui/lux';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { kitQuery, partRoute, useShopData } from '../catalogue';
import { BuyButton } from '../offers/Offers';
import { Hint, Price } from '../offers/rows';
import { type MaintenanceKit, type MaintenanceKitItem } from '../records';
import { ShopScreen } from '../ShopScreen';
import {
  NOT_SOLD,
  partName,
  partNumber,
  rub,
  shopName,
  statusColor,
  statusLabel,
  unbroken,
} from '../vocabulary';

export function ShopKitScreen() {
  const { model = '', kinds = '' } = useLocalSearchParams<{ model?: string; kinds?: string }>();
  // String() also covers a parameter repeated in the address, which arrives as an array: ['a',
  // 'b'] becomes "a,b" and splits the same way. kitQuery joins the kinds with plain commas again,
  // so equal kinds in equal order give the same path as on the home page. Empty kinds still make a
  // request, with nothing after "kinds=".
  const kit = useShopData<MaintenanceKit>(`/app/kit${kitQuery(model, String(kinds).split(','))}`);
  return (
    <ShopScreen title="Комплект к ТО" query={kit}>
      {({ items, total }) =>
        items?.length ? (
          <>
            {items.map((item) => (
              <KitItem key={item.kind} item={item} model={model} />
            ))}
            {total ? (
              <Panel>
                <Row>
                  <Txt kind="h2" grow>
                    Итого по лучшим ценам
                  </Txt>
                  <Price>{rub(total)}</Price>
                </Row>
              </Panel>
            ) : null}
            <Hint>
              Корзины пока нет: каждую деталь покупаете у магазина, где она дешевле. Можно сравнить все
              магазины — тап по детали.
            </Hint>
          </>
        ) : (
          <LuxEmpty
            icon="construct-outline"
            title="Комплект не собрался"
            sub="Для работ к сроку в каталоге нет расходников этой модели."
          />
        )
      }
    </ShopScreen>
  );
}

/**
 * Items are keyed by kind in the list above, so a kit must not hold two of the same kind. Without
 * an offer the row still opens the part's page, but says NOT_SOLD and has no button.
 */
function KitItem({ item, model }: { item: MaintenanceKitItem; model: string }) {
  const { offer, part_no } = item;
  // The shop of the offer is not counted: 3 shops leave 2 others. A missing count gives -1, and
  // the test for more than 0 below keeps both 0 and -1 out of the text.
  const others = (item.shops ?? 0) - 1;
  return (
    <Panel flush>
      <ListRow
        title={partName(item)}
        sub={partNumber(item)}
        spoken={`${partName(item)}, все магазины`}
        right={
          <>
            <Price>{rub(offer?.price)}</Price>
            <Icon name="chevron-forward" size={16} color={C.mu2} />
          </>
        }
        onPress={() => router.navigate(partRoute(part_no, model))}
      >
        <Txt kind="caption" color={statusColor(offer?.status)}>
          {offer
            ? dotted(statusLabel(offer.status), shopName(offer), others > 0 && unbroken(`ещё ${others}`))
            : NOT_SOLD}
        </Txt>
      </ListRow>
      {offer ? (
        <View style={{ padding: 14, paddingTop: 2 }}>
          <BuyButton
            look="tinted"
            offer={offer}
            partNo={part_no}
            modelSlug={model}
            label={`Купить в ${shopName(offer)}`}
          />
        </View>
      ) : null}
    </Panel>
  );
}
