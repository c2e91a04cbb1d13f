import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

import { C } from '@/ui/theme';

import { VehicleIcon } from '../VehicleIcon';
import { BrandArt } from './BrandArt';
import { artOnTile, brandGround, brandKeyOf, LOGO_RADIUS } from './brands';

type BrandTileProps = {
  brand?: string | null;
  model?: string | null;
  vehicleType?: string | null;
  size?: number;
  style?: StyleProp<ViewStyle>;
};

/** Stands for a vehicle: its maker's logo where we have one, else the icon of its type. */
export function BrandTile({ brand, model, vehicleType, size = 48, style }: BrandTileProps) {
  const key = brandKeyOf(brand, model);
  const backgroundColor = key ? brandGround(key) : C.bg3;
  const tile = [
    styles.tile,
    { width: size, height: size, borderRadius: LOGO_RADIUS(size), backgroundColor },
    style,
  ];
  if (!key) {
    return (
      <View style={tile}>
        <VehicleIcon type={vehicleType} size={Math.round(size * 0.52)} color={C.mu} />
      </View>
    );
  }
  return (
    <View role="img" aria-label={`Логотип ${brand ?? ''}`} style={tile}>
      <BrandArt brand={key} {...artOnTile(key, size)} />
    </View>
  );
}

const styles = StyleSheet.create({
  tile: { alignItems: 'center', justifyContent: 'center', overflow: 'hidden' },
});
