import { StyleSheet } from 'react-native';

import { money } from '@/core/text/numbers';
import { Button } from '@/ui/controls/Button';
import { IconButton } from '@/ui/controls/IconButton';
import { Icon } from '@/ui/Icon';
import { Column, Row } from '@/ui/layout';
import { LuxCard } from '@/ui/lux';
import { SmartImage } from '@/ui/media/SmartImage';
import { C, ink, readable, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { GREEN, merchCategory } from '../vocabulary';
import { orderProgress } from './merch';
import { type MerchItem, type MerchOrder } from './records';
import { SupplierLink } from './SupplierLink';

function OrderLine({ order, onCancel }: { order: MerchOrder; onCancel: () => void }) {
  const isDone = order.status === 'DONE';
  return (
    <Row style={styles.order}>
      <Icon
        name={isDone ? 'checkmark-circle' : 'time-outline'}
        size={18}
        color={isDone ? GREEN : readable(C.gold)}
      />
      <Txt kind="bodySm" weight="700" grow>
        {orderProgress(order)}
      </Txt>
      {order.status === 'NEW' ? (
        <IconButton bare icon="close" label="Отозвать заявку" size={36} color={C.mu} onPress={onCancel} />
      ) : null}
    </Row>
  );
}

type MerchCardProps = {
  item: MerchItem;
  /** The member's own, unless it is cancelled. */
  order?: MerchOrder;
  onOrder: () => void;
  onCancel: (order: MerchOrder) => void;
};

export function MerchCard({ item, order, onOrder, onCancel }: MerchCardProps) {
  const category = merchCategory(item.category);
  return (
    <LuxCard>
      {item.imageUrl ? <SmartImage uri={item.imageUrl} style={styles.photo} /> : null}
      <Column style={styles.body}>
        <Row gap={6}>
          <Icon name={category.icon} size={15} color={C.acc} />
          <Txt kind="caption" color={C.mu} grow>
            {category.label}
          </Txt>
          {item.price ? <Txt kind="h1">{money(item.price)}</Txt> : null}
        </Row>
        <Txt kind="h1">{item.title}</Txt>
        {item.description ? (
          <Txt kind="bodySm" color={C.mu}>
            {item.description}
          </Txt>
        ) : null}
        {item.sizes ? <Txt kind="note">Размеры: {item.sizes}</Txt> : null}
        {order ? (
          <OrderLine order={order} onCancel={() => onCancel(order)} />
        ) : (
          <Button
            icon="bag-handle-outline"
            label="Заказать"
            spoken={`Заказать: ${item.title}`}
            onPress={onOrder}
          />
        )}
        <Txt kind="note">
          Оплата и выдача — напрямую с организатором, сервис в расчётах не участвует.
          {item.supplierUrl ? (
            <>
              {' Поставщик: '}
              <SupplierLink url={item.supplierUrl} />
            </>
          ) : null}
        </Txt>
      </Column>
    </LuxCard>
  );
}

const styles = StyleSheet.create({
  photo: { width: '100%', height: 170 },
  body: { padding: 14 },
  order: {
    minHeight: 48,
    paddingVertical: 4,
    paddingLeft: 12,
    paddingRight: 6,
    borderRadius: T.radius.md,
    backgroundColor: ink(0.06),
  },
});
