/*
 * Lists the current warnings in a sheet, in the order given, each with its explanation and, where
 * the warning carries them, a help link and a remedy button. With no warnings the same sheet
 * changes its title and shows `allWell`, so it stays meaningful if the last problem goes away
 * while it is open.
 */
import { StyleSheet, View } from 'react-native';

import { Button } from '@/ui/controls/Button';
import { Icon } from '@/ui/Icon';
import { openExternal } from '@/ui/openExternal';
import { AppSheet } from '@/ui/sheets/AppSheet';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type HealthNotes, type RideWarning } from './notes';
import { openRemedy } from './remedy';
import { WARNING_COLORS } from './StatusChip';

/**
 * The caller owns `visible`; the sheet can merely ask to be closed.
 */
type WarningsSheetProps = { visible: boolean; health: HealthNotes; onClose: () => void };

/** Every present problem of the recording, with its remedy. */
export const WarningsSheet = ({ visible, health: { warnings, allWell }, onClose }: WarningsSheetProps) => (
  <AppSheet
    visible={visible}
    onClose={onClose}
    title={warnings.length ? 'Что мешает записи' : 'Запись идёт нормально'}
    scroll
  >
    <View style={styles.content}>
      {warnings.length ? null : <Txt color={C.mu}>{allWell}</Txt>}
      {warnings.map((warning) => (
        <WarningRow key={warning.key} warning={warning} />
      ))}
    </View>
  </AppSheet>
);

/**
 * Link and action are independent: the battery optimisation warning has both, the one about a lost
 * network neither. Pressing either does not call onClose. The tone colours the icon and the remedy
 * button alike.
 */
function WarningRow({ warning: { tone, icon, title, text, link, action } }: { warning: RideWarning }) {
  const color = WARNING_COLORS[tone];
  return (
    <View style={styles.row}>
      <Icon name={icon} size={24} color={color} />
      <View style={styles.texts}>
        <Txt kind="h2">{title}</Txt>
        <Txt kind="bodySm" color={C.mu}>
          {text}
        </Txt>
        {link ? (
          <Button label="Пошаговая инструкция" look="link" small onPress={() => openExternal(link)} />
        ) : null}
      </View>
      {action ? (
        <Button
          label={action.label}
          look="filled"
          color={color}
          small
          onPress={() => openRemedy(action.remedy)}
        />
      ) : null}
    </View>
  );
}

/**
 * `flex: 1` gives the texts the width left between icon and button, so long text wraps instead of
 * pushing the button out.
 */
const styles = StyleSheet.create({
  content: { gap: 18, paddingHorizontal: 20, paddingTop: 6, paddingBottom: 12 },
  row: { flexDirection: 'row', alignItems: 'flex-start', gap: 10 },
  texts: { flex: 1, alignItems: 'flex-start', gap: 2 },
});
