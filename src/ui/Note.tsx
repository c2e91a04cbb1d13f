import { type ReactNode } from 'react';
import { StyleSheet } from 'react-native';

import { Icon, type IconName } from './Icon';
import { Row } from './layout';
import { C, readable, T } from './theme';
import { Txt } from './Txt';

/** A few sentences on a tinted ground: what a screen is for, a warning, why something was refused. */
export const Note = ({
  icon = 'information-circle',
  color = C.blu,
  children,
}: {
  icon?: IconName;
  color?: string;
  children: ReactNode;
}) => (
  <Row gap={10} style={[styles.note, { backgroundColor: color + '14', borderColor: color + '33' }]}>
    <Icon name={icon} size={18} color={readable(color)} />
    <Txt kind="bodySm" grow>
      {children}
    </Txt>
  </Row>
);

const styles = StyleSheet.create({
  note: { alignItems: 'flex-start', padding: 12, borderRadius: T.radius.md, borderWidth: 1 },
});
