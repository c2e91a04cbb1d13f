import { StyleSheet } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { Row } from '@/ui/layout';
import { C, readable, T, tone } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type VehicleType } from '../records';
import { VehicleIcon } from '../VehicleIcon';
import { VEHICLE_TYPES, vehicleColor } from '../vehicleTypes';

/** The sky blue and the green are too pale for letters on a light sheet. */
const ON_LIGHT: Partial<Record<VehicleType, string>> = { SNOW: '#0369a1', BIKE: C.grn };

type TypeCardsProps = { value: VehicleType; onChange: (type: VehicleType) => void };

export const TypeCards = ({ value, onChange }: TypeCardsProps) => (
  <Row wrap style={styles.grid}>
    {VEHICLE_TYPES.map(({ key, label }) => {
      const chosen = key === value;
      const tint = vehicleColor(key);
      const color = chosen ? (tone(undefined, ON_LIGHT[key]) ?? readable(tint)) : C.mu;
      return (
        <Pressable
          key={key}
          role="button"
          aria-label={label}
          aria-selected={chosen}
          onPress={() => !chosen && onChange(key)}
          style={[styles.card, chosen && { borderColor: tint, backgroundColor: tint + '1a' }]}
        >
          <VehicleIcon type={key} size={30} color={color} />
          <Txt kind="bodySm" weight="700" color={color} lines={1} maxFontSizeMultiplier={1.2}>
            {label}
          </Txt>
        </Pressable>
      );
    })}
  </Row>
);

const styles = StyleSheet.create({
  grid: { justifyContent: 'space-between', marginBottom: 16 },
  card: {
    width: '48.5%',
    minHeight: 50,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 10,
    borderRadius: T.radius.md,
    borderWidth: 1,
    borderColor: C.brd2,
    backgroundColor: C.bg,
  },
});
