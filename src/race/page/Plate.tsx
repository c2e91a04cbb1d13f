import { StyleSheet } from 'react-native';

import { Column } from '@/ui/layout';
import { Oswald } from '@/ui/Oswald';
import { C, readable, T, tone } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

type PlateProps = { number: number | null | undefined; color: string };

const DARK_INK = '#0b0c0f';

/** In the light appearance the greys and the purple are too dark for dark ink. */
const inkOn = (color: string) => tone(DARK_INK, [C.mu, C.mu2, C.pur].includes(color) ? '#ffffff' : DARK_INK);

/** A start number, as on the motorcycle. `struck` is one that was given back. */
export const Plate = ({ number, color, struck }: PlateProps & { struck?: boolean }) =>
  struck ? (
    <Column style={[styles.plate, styles.big, styles.struck]}>
      <Oswald bold size={34} color={C.mu2} allowFontScaling={false} style={styles.crossed}>
        {number ?? '—'}
      </Oswald>
    </Column>
  ) : (
    <Column gap={0} style={[styles.plate, styles.big, { backgroundColor: color }]}>
      <Txt kind="micro" color={inkOn(color)} allowFontScaling={false} style={styles.caption}>
        СТАРТОВЫЙ
      </Txt>
      <Oswald bold size={44} color={inkOn(color)} lines={1} allowFontScaling={false}>
        {number ?? '—'}
      </Oswald>
    </Column>
  );

export const DayPlate = ({ number, color }: PlateProps) => (
  <Column style={[styles.plate, styles.day, { backgroundColor: color }]}>
    <Oswald bold size={26} color={inkOn(color)} lines={1} allowFontScaling={false}>
      {number ?? '—'}
    </Oswald>
  </Column>
);

export const MiniPlate = ({ number, color }: PlateProps) => (
  <Column style={[styles.plate, styles.mini, { borderColor: color + '99', backgroundColor: color + '14' }]}>
    <Oswald size={14} color={readable(color)} lines={1} allowFontScaling={false}>
      {number ?? '—'}
    </Oswald>
  </Column>
);

const styles = StyleSheet.create({
  plate: { alignItems: 'center', justifyContent: 'center', borderRadius: T.radius.md },
  big: { width: 108, height: 88 },
  day: { minWidth: 64, height: 54, paddingHorizontal: 8 },
  mini: { minWidth: 42, height: 28, paddingHorizontal: 4, borderRadius: 6, borderWidth: 1.5 },
  caption: { letterSpacing: 1.2, marginTop: 4 },
  struck: { borderWidth: 1.5, borderStyle: 'dashed', borderColor: C.mu3 },
  crossed: { textDecorationLine: 'line-through' },
});
