import { useState } from 'react';
import { View } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { arrivals } from '@/core/api/arrived';
import { readFresh } from '@/core/api/readFresh';
import { listOf, sameId } from '@/core/api/record';
import { write } from '@/core/api/write';
import { money } from '@/core/text/numbers';
import { Button } from '@/ui/controls/Button';
import { IconButton } from '@/ui/controls/IconButton';
import { Label, TextField } from '@/ui/form';
import { Row } from '@/ui/layout';
import { LuxButton } from '@/ui/lux';
import { afterSheet, showToast, useAction } from '@/ui/sheets';
import { another } from '@/ui/sheets/another';
import { PaddedSheet } from '@/ui/sheets/PaddedSheet';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { teamPath } from '../team';
import { sizesOf } from './merch';
import { type MerchItem, type MerchReply } from './records';

const MOST_PIECES = 99;

type OrderSheetProps = {
  teamId: string;
  item: MerchItem | null;
  onClose: () => void;
  onSent: () => void;
};

function OrderForm({ teamId, item, onClose, onSent }: OrderSheetProps & { item: MerchItem }) {
  const [size, setSize] = useState<string>();
  const [qty, setQty] = useState(1);
  const [comment, setComment] = useState('');
  const [busy, run] = useAction();
  const [arrived] = useState(arrivals);
  const step = (by: number) => setQty((now) => Math.min(MOST_PIECES, Math.max(1, now + by)));

  async function send() {
    const order = { size, qty, comment: comment.trim() || undefined };
    await arrived({
      what: order,
      send: () => write.post(apiPath`/merch/${item.id}/order`, order),
      read: async () => listOf((await readFresh<MerchReply>(teamPath(teamId, '/merch'))).myOrders),
      isIt: (one) =>
        sameId(one.itemId, item.id) && (one.size || undefined) === size && (one.qty ?? 1) === qty,
      wantsAnother: another('заявка'),
    });
    onClose();
    onSent();
    afterSheet(() => showToast('Заявка отправлена. Организатор свяжется с вами по оплате и выдаче.'));
  }
  return (
    <>
      {item.sizes ? (
        <View>
          <Label>Размер</Label>
          <Row wrap>
            {sizesOf(item).map((one) => (
              <Button
                key={one}
                small
                look={one === size ? 'filled' : 'plain'}
                label={one}
                spoken={`Размер ${one}`}
                selected={one === size}
                onPress={() => setSize(one)}
                style={{ minWidth: 48 }}
              />
            ))}
          </Row>
        </View>
      ) : null}
      <View>
        <Label>Количество</Label>
        <Row gap={12}>
          <IconButton icon="remove" label="Меньше" onPress={() => step(-1)} />
          <Txt kind="title" center aria-live="polite" style={{ minWidth: 28 }}>
            {qty}
          </Txt>
          <IconButton icon="add" label="Больше" onPress={() => step(1)} />
          {item.price ? (
            <Txt kind="h1" color={C.mu} grow style={{ textAlign: 'right' }}>
              ≈ {money(item.price * qty)}
            </Txt>
          ) : null}
        </Row>
      </View>
      <TextField
        placeholder="Комментарий: цвет, пожелания"
        maxLength={500}
        value={comment}
        onChangeText={setComment}
        inputStyle={{ marginBottom: 0 }}
      />
      <LuxButton icon="bag-handle" label="Отправить заявку" busy={busy} onPress={() => void run(send)} />
    </>
  );
}

/** Shown while an item is chosen. Each opening begins anew. */
export const OrderSheet = ({ item, ...order }: OrderSheetProps) => (
  <PaddedSheet
    visible={item !== null}
    onClose={order.onClose}
    title={item?.title || 'Заказ'}
    hint="Это заявка организатору: оплаты в приложении нет, он свяжется с вами по цене и выдаче."
  >
    {item ? <OrderForm key={item.id} item={item} {...order} /> : null}
  </PaddedSheet>
);
