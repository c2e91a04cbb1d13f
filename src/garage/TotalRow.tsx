import { StyleSheet } from 'react-native';

import { Row } from '@/ui/layout';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

/** What the fields of a form add up to. */
export const TotalRow = ({ total }: { total: string }) => (
  <Row style={styles.row}>
    <Txt color={C.mu} grow>
      Итого
    </Txt>
    <Txt kind="h1" style={T.text.num}>
      {total}
    </Txt>
  </Row>
);

const styles = StyleSheet.create({
  row: { padding: 12, marginBottom: 11, borderRadius: T.radius.sm, backgroundColor: C.bg3 },
});
