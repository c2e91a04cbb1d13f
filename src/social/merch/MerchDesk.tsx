import { apiPath } from '@/core/api/apiPath';
import { write } from '@/core/api/write';
import { counted } from '@/core/text/numbers';
import { MERCH_SUPPLIER_URL } from '@/settings';
import { IconButton } from '@/ui/controls/IconButton';
import { Column, SectionTitle } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { LuxButton, LuxCard, ShimmerList } from '@/ui/lux';
import { Pill } from '@/ui/Pill';
import { type ActionOptions, openActions, runAction } from '@/ui/sheets';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { ClubLogo } from '../ClubLogo';
import { itemMeta, MERCH_ORDER_STATUSES, newOrderCount, orderDetails, orderMeta, statusOf } from './merch';
import { type MerchItem, type MerchOrder } from './records';
import { SupplierLink } from './SupplierLink';

type MerchDeskProps = {
  /** Undefined until they have loaded. */
  items?: MerchItem[];
  orders?: MerchOrder[];
  reload: () => Promise<unknown>;
  onAdd: () => void;
};

/** The organiser's side: the catalogue, and the orders of all members. */
export function MerchDesk({ items, orders, reload, onAdd }: MerchDeskProps) {
  const act = (send: () => Promise<unknown>, options?: ActionOptions) =>
    runAction(() => send().then(reload), options);

  const delMerch = ({ id, title }: MerchItem) =>
    act(() => write.delete(apiPath`/merch/${id}`), {
      confirm: {
        title: 'Убрать товар?',
        body: `«${title}» исчезнет из витрины вместе с заявками на него.`,
        confirmLabel: 'Убрать',
        tone: 'danger',
      },
    });

  const orderActions = (order: MerchOrder) =>
    openActions({
      title: `${order.userName ?? ''}: ${order.title ?? ''}`,
      subtitle: orderDetails(order),
      cancelLabel: 'Закрыть',
      items: MERCH_ORDER_STATUSES.filter(({ key }) => key !== order.status).map(({ key, label }) => ({
        label,
        icon: 'arrow-forward',
        onPress: () => act(() => write.patch(apiPath`/merch-orders/${order.id}`, { status: key })),
      })),
    });

  const waiting = newOrderCount(orders);
  return (
    <Column gap={10}>
      <SectionTitle>Клубный мерч</SectionTitle>
      <Txt kind="note">
        Витрина для состава: футболки, кепки, экипировка, наклейки. Оплаты в приложении нет — заявки
        обрабатываете вы. Каталог поставщика: <SupplierLink url={MERCH_SUPPLIER_URL} />
      </Txt>
      <LuxButton ghost icon="add" label="Добавить товар" onPress={onAdd} />
      {items?.length === 0 ? (
        <Txt kind="note" center>
          Каталог пуст
        </Txt>
      ) : null}
      {items?.map((item) => (
        <LuxCard key={item.id}>
          <ListRow
            left={<ClubLogo url={item.imageUrl} icon="cube-outline" />}
            title={item.title ?? ''}
            sub={itemMeta(item)}
            actions={
              <IconButton
                bare
                icon="trash-outline"
                color={C.mu}
                label={`Убрать ${item.title}`}
                onPress={() => delMerch(item)}
              />
            }
          />
        </LuxCard>
      )) ?? <ShimmerList count={2} height={64} />}

      <SectionTitle>
        {waiting ? `Заявки · ${counted(waiting, 'новая', 'новые', 'новых')}` : 'Заявки'}
      </SectionTitle>
      {orders?.length === 0 ? (
        <Txt kind="note" center>
          Заявок пока нет
        </Txt>
      ) : null}
      {orders?.map((order) => (
        <LuxCard key={order.id} tone={order.status === 'NEW' ? 'gold' : 'accent'}>
          <ListRow
            title={`${order.userName ?? ''} — ${order.title ?? ''}`}
            sub={orderMeta(order)}
            right={<Pill outlined label={statusOf(order).label} color={statusOf(order).color} />}
            onPress={() => orderActions(order)}
          />
        </LuxCard>
      )) ?? <ShimmerList count={2} height={64} />}
    </Column>
  );
}
