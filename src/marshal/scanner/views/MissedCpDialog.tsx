import { StyleSheet } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { CenterCard } from '@/ui/sheets/CenterCard';
import { C, readable, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type MissedCpPrompt } from '../state';

const Choice = ({
  label,
  sub,
  color,
  onPress,
}: {
  label: string;
  sub: string;
  color: string;
  onPress: () => void;
}) => (
  <Pressable
    role="button"
    aria-label={label}
    onPress={onPress}
    style={({ pressed }) => [
      styles.choice,
      { borderColor: color + '88', backgroundColor: color + (pressed ? '33' : '14') },
    ]}
  >
    <Txt kind="h1" color={readable(color)} center>
      {label}
    </Txt>
    <Txt kind="note" color={C.mu} center>
      {sub}
    </Txt>
  </Pressable>
);

type MissedCpDialogProps = { prompt: MissedCpPrompt; onForce: () => void; onClose: () => void };

export const MissedCpDialog = ({ prompt, onForce, onClose }: MissedCpDialogProps) => (
  <CenterCard
    unasked
    title={prompt.finalFinish ? 'Пропущен финиш последнего круга' : 'Подтвердите фиксацию'}
    onClose={onClose}
  >
    <Txt color={C.mu}>{prompt.text}</Txt>
    <Choice
      label="Зафиксировать (штраф)"
      sub="Пропущенные КП будут отмечены прочерком"
      color={C.gold}
      onPress={onForce}
    />
    <Choice label="Не фиксировать" sub="Участник должен пройти все КП" color={C.mu} onPress={onClose} />
  </CenterCard>
);

const styles = StyleSheet.create({
  choice: { gap: 2, padding: 12, borderRadius: T.radius.lg, borderWidth: 1 },
});
