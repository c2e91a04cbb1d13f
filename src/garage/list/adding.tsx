import { StyleSheet } from 'react-native';

import { Button } from '@/ui/controls/Button';
import { Column } from '@/ui/layout';
import { IconTile } from '@/ui/ListRow';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { VehicleIcon } from '../VehicleIcon';
import { ListCard } from './ListCard';

export const AddTile = ({ onAdd }: { onAdd: () => void }) => (
  <ListCard label="Добавить технику" onPress={onAdd} style={styles.tile}>
    <IconTile icon="add" color={C.acc} size={48} />
    <Column grow gap={2}>
      <Txt kind="h2" color={C.accTxt}>
        Добавить технику
      </Txt>
      <Txt kind="note" color={C.mu}>
        Три шага: модель, моточасы, регламент
      </Txt>
    </Column>
  </ListCard>
);

export const EmptyGarage = ({ onAdd }: { onAdd: () => void }) => (
  <Column gap={12} style={styles.empty}>
    <VehicleIcon type="MOTO" size={52} />
    <Txt kind="title" center>
      Гараж — сервисная книжка вашей техники
    </Txt>
    <Txt color={C.mu} center>
      Регламент из руководства производителя, напоминания до наступления срока и полная история работ — всё,
      что поднимает цену при продаже.
    </Txt>
    <Button icon="add-circle" label="Добавить технику — 30 секунд" onPress={onAdd} style={styles.call} />
  </Column>
);

const styles = StyleSheet.create({
  tile: { borderStyle: 'dashed', borderColor: C.acc + '88', backgroundColor: C.acc + '0d' },
  empty: { alignItems: 'center', paddingTop: 64, paddingHorizontal: 16 },
  call: { marginTop: 10, paddingHorizontal: 20 },
});
