import { StyleSheet } from 'react-native';

import { Column, Row } from './layout';
import { Oswald } from './Oswald';
import { C, ink, T } from './theme';
import { Txt } from './Txt';

export type Figure = { value: string | number; label: string; accent?: boolean };

/** A few large numbers side by side, each over its caption. `false` leaves one out. */
export const Figures = ({ figures }: { figures: readonly (Figure | false)[] }) => (
  <Row style={styles.figures}>
    {figures
      .filter((figure) => figure !== false)
      .map(({ value, label, accent }) => (
        <Column key={label} grow gap={0} style={styles.figure}>
          <Oswald bold size={22} color={accent ? C.accTxt : C.text} lines={1}>
            {value}
          </Oswald>
          <Txt kind="micro" weight="600" color={C.mu2} center>
            {label}
          </Txt>
        </Column>
      ))}
  </Row>
);

const styles = StyleSheet.create({
  figures: { alignItems: 'stretch' },
  figure: {
    alignItems: 'center',
    paddingHorizontal: 4,
    paddingVertical: 8,
    borderRadius: T.radius.md,
    backgroundColor: ink(0.05),
  },
});
