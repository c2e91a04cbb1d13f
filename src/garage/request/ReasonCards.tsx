import { StyleSheet } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { fk } from '@/ui/form';
import { Icon } from '@/ui/Icon';
import { Row } from '@/ui/layout';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { REASONS, type RequestReason } from '../serviceRequest';

type ReasonCardsProps = { value: RequestReason; onChange: (reason: RequestReason) => void };

export const ReasonCards = ({ value, onChange }: ReasonCardsProps) => (
  <Row wrap role="radiogroup" aria-label="Причина" style={styles.cards}>
    {REASONS.map(([code, label, icon]) => {
      const on = code === value;
      return (
        <Pressable
          key={code}
          role="radio"
          aria-label={label}
          aria-checked={on}
          onPress={() => onChange(code)}
          style={[fk.chip, styles.card, on && styles.chosen]}
        >
          <Icon name={icon} color={on ? C.accTxt : C.mu} />
          <Txt kind="bodySm" weight="700" color={on ? C.accTxt : C.mu}>
            {label}
          </Txt>
        </Pressable>
      );
    })}
  </Row>
);

const styles = StyleSheet.create({
  cards: { alignItems: 'stretch', marginBottom: 14 },
  card: { flexGrow: 1, flexBasis: '40%', gap: 4, paddingVertical: 10 },
  chosen: { borderColor: C.acc, backgroundColor: C.acc + '1a' },
});
