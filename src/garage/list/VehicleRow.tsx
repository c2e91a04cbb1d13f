import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { Icon } from '@/ui/Icon';
import { Column } from '@/ui/layout';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { BrandTile } from '../brand/BrandTile';
import { fmtHours } from '../format';
import { type VehicleRecord } from '../records';
import { bikeName, vehicleHours } from '../vehicles';
import { vehicleTypeOf } from '../vehicleTypes';
import { attentionOf, type AttentionKind } from './attention';
import { ListCard } from './ListCard';

const MARKS = {
  warn: {
    icon: 'alert',
    color: C.accTxt,
    tint: { backgroundColor: 'rgba(232,80,26,.12)', borderColor: 'rgba(232,80,26,.35)' },
    label: 'Требует внимания: обслуживание просрочено',
    inRow: '. Требует внимания',
  },
  info: {
    icon: 'document-text-outline',
    color: C.blu,
    tint: { backgroundColor: 'rgba(74,144,240,.12)', borderColor: 'rgba(74,144,240,.35)' },
    label: 'Есть заказ-наряд',
    inRow: '. Есть заказ-наряд',
  },
} as const;

function Attention({ kind }: { kind: AttentionKind }) {
  const { icon, color, tint, label } = MARKS[kind];
  return (
    <View role="img" aria-label={label} style={[styles.mark, tint]}>
      <Icon name={icon} size={19} color={color} />
    </View>
  );
}

export function VehicleRow({ vehicle }: { vehicle: VehicleRecord }) {
  const name = bikeName(vehicle);
  const hours = `${fmtHours(vehicleHours(vehicle))} моточасов`;
  const attention = attentionOf(vehicle);
  return (
    <ListCard
      label={`${name}, ${hours}${attention ? MARKS[attention].inRow : ''}. Открыть`}
      onPress={() => router.navigate(apiPath`/garage/${vehicle.id}`)}
    >
      <BrandTile brand={vehicle.brand} model={vehicle.model} vehicleType={vehicleTypeOf(vehicle)} />
      <Column grow gap={2}>
        <Txt kind="h1" lines={1}>
          {name}
        </Txt>
        <Txt kind="bodySm" color={C.mu}>
          {vehicle.is_default ? `${hours} · основной` : hours}
        </Txt>
      </Column>
      {attention ? <Attention kind={attention} /> : null}
    </ListCard>
  );
}

const styles = StyleSheet.create({
  mark: {
    width: 36,
    height: 36,
    borderRadius: 11,
    borderWidth: 1,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
