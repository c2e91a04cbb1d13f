import { ScrollView, StyleSheet } from 'react-native';

import { Dot } from '@/ui/Dot';
import { Icon } from '@/ui/Icon';
import { C } from '@/ui/theme';

import { ClassChip } from '../../ClassChip';
import { tableClass } from './classes';
import { type Filters } from './lines';

type FilterChipsProps = {
  codes: string[];
  filters: Filters;
  isOrganizer: boolean;
  onChange: (change: Partial<Filters>) => void;
};

export function FilterChips({
  codes,
  filters: { classCode, problems },
  isOrganizer,
  onChange,
}: FilterChipsProps) {
  // A class that was chosen on the other day keeps its chip, or the choice could not be taken back.
  const offered = classCode && !codes.includes(classCode) ? [...codes, classCode] : codes;
  const hasChoice = offered.length > 1 || classCode !== null;
  if (!hasChoice && !isOrganizer) return null;
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      style={styles.scroller}
      contentContainerStyle={styles.row}
    >
      {hasChoice ? (
        <>
          <ClassChip
            label="Общая"
            on={!classCode}
            color={C.acc}
            onPress={() => onChange({ classCode: null })}
          />
          {offered.map((code) => {
            const known = tableClass(code);
            return (
              <ClassChip
                key={code}
                label={known?.label ?? code}
                on={code === classCode}
                color={known?.color ?? C.acc}
                sign={<Dot color={known?.color ?? '#888'} />}
                onPress={() => onChange({ classCode: code === classCode ? null : code })}
              />
            );
          })}
        </>
      ) : null}
      {isOrganizer ? (
        <ClassChip
          label="Проблемные"
          on={problems}
          color={C.red}
          sign={<Icon name="alert-circle-outline" size={15} color={problems ? C.red : C.mu} />}
          onPress={() => onChange({ problems: !problems })}
        />
      ) : null}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  scroller: { flexGrow: 0, flexShrink: 0, marginTop: 10 },
  row: { gap: 8, paddingHorizontal: 16, paddingBottom: 4 },
});
