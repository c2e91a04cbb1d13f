import { StyleSheet, View } from 'react-native';

import { type Id } from '@/core/api/record';
import { Button } from '@/ui/controls/Button';
import { fk, GrowInput, Label, TextField, mayLeave, useKeptForm } from '@/ui/form';
import { ListRow, type ListRowProps } from '@/ui/ListRow';
import { useAction } from '@/ui/sheets';
import { AppSheet } from '@/ui/sheets/AppSheet';
import { C, DARK } from '@/ui/theme';

import { type VehicleRecord } from '../records';

type Offer = { price: string; description: string };

type SaleModalProps = {
  visible: boolean;
  motoId: Id;
  moto?: VehicleRecord | null;
  onToggleSale: (isForSale: boolean, priceText: string, description: string) => Promise<void>;
  onService: () => void;
  onMechanic: () => void;
  onEdit: () => void;
  onShare: () => Promise<void>;
  onTransfer: () => void;
  onDelete: () => void;
  onClose: () => void;
};

/** What can be done with a vehicle, its sale among it. */
export function SaleModal({
  visible,
  motoId,
  moto,
  onToggleSale,
  onShare,
  onDelete,
  onClose,
  ...on
}: SaleModalProps) {
  const { touched, change, ...kept } = useKeptForm<Offer>(`sale of ${motoId}`, { visible, onClose });
  // A field follows the record until it is touched. An offer that stands is the record's: one that was typed before it,
  // and whose fields are hidden by now, must not take its place.
  const typed: Partial<Offer> = moto?.isForSale ? {} : touched;
  const price = typed.price ?? String(moto?.salePrice || '');
  const description = typed.description ?? moto?.saleDescription ?? '';
  const [sharing, share] = useAction();
  const toggleSale = () => void kept.save(() => onToggleSale(!moto?.isForSale, price, description));

  // Most rows leave the sheet, and an offer that is being written with it.
  async function leaveBy(next: () => void) {
    if (await mayLeave(kept.changed && !moto?.isForSale)) next();
  }

  const rows: ListRowProps[] = [
    {
      title: 'Обратиться в сервис (СТО)',
      sub: 'Механики клубов и верифицированные СТО',
      icon: 'build',
      color: C.acc,
      onPress: () => void leaveBy(on.onService),
    },
    {
      title: 'Мой механик',
      sub: 'Заявки по этой технике уходят ему в один тап',
      icon: 'person',
      color: C.grn,
      onPress: () => void leaveBy(on.onMechanic),
    },
    {
      title: 'Редактировать технику',
      sub: 'Марка, модель, год, VIN',
      icon: 'create',
      color: C.mu,
      onPress: () => void leaveBy(on.onEdit),
    },
    {
      title: 'Сервисная книжка',
      sub: 'Публичная страница истории — для продажи',
      icon: 'book',
      color: C.blu,
      disabled: sharing,
      onPress: () => void share(onShare),
    },
    {
      title: 'Передать владение · Продать',
      sub: 'Вся история обслуживания сохранится и перейдёт к новому владельцу',
      icon: 'swap-horizontal',
      color: C.pur,
      onPress: () => void leaveBy(on.onTransfer),
    },
  ];

  return (
    <AppSheet
      scroll
      visible={visible}
      title="Управление техникой"
      onClose={() => kept.saving || void leaveBy(kept.leave)}
    >
      {rows.map((row) => (
        <ListRow key={row.title} disabled={kept.saving} {...row} />
      ))}
      <View style={styles.sale}>
        {moto?.isForSale ? (
          <Button look="plain" label="Снять с продажи" busy={kept.saving} onPress={toggleSale} />
        ) : (
          <>
            <TextField
              label="Цена продажи"
              placeholder="0 ₽"
              keyboardType="number-pad"
              value={price}
              onChangeText={(text) => change({ price: text })}
            />
            <Label>Описание состояния</Label>
            <GrowInput
              aria-label="Описание состояния"
              placeholder="Пробег, что менялось, что просит внимания…"
              minHeight={64}
              style={fk.inp}
              value={description}
              onChangeText={(text) => change({ description: text })}
            />
            <Button
              color={C.gold}
              style={styles.gold}
              label="Выставить на продажу"
              busy={kept.saving}
              onPress={toggleSale}
            />
          </>
        )}
        <Button
          look="link"
          icon="trash-outline"
          label="Удалить технику"
          onPress={onDelete}
          style={styles.delete}
        />
      </View>
    </AppSheet>
  );
}

const styles = StyleSheet.create({
  sale: { marginHorizontal: 16, marginTop: 8, paddingTop: 14, borderTopWidth: 1, borderTopColor: C.brd },
  gold: { backgroundColor: DARK.gold, borderColor: DARK.gold }, // the light one is made for texts
  delete: { marginTop: 6 },
});
