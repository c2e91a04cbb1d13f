import { StyleSheet } from 'react-native';

import { dotted } from '@/core/text/names';
import { fmtClock } from '@/core/time/clock';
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

type MissedCpDialogProps = {
  prompt: MissedCpPrompt;
  onForce: () => void;
  onRefuse: () => void;
  /** Nothing is decided yet. */
  onClose: () => void;
};

export const MissedCpDialog = ({ prompt, onForce, onRefuse, onClose }: MissedCpDialogProps) => (
  <CenterCard
    unasked
    title={prompt.finalFinish ? 'Пропущен финиш последнего круга' : 'Подтвердите фиксацию'}
    onClose={onClose}
  >
    <Txt weight="800" style={T.text.num}>
      {dotted(`#${prompt.rider.num}`, prompt.rider.name, fmtClock(prompt.passedAt))}
    </Txt>
    <Txt color={C.mu}>{prompt.text}</Txt>
    <Choice
      label="Зафиксировать (штраф)"
      sub="Пропущенные КП будут отмечены прочерком"
      color={C.gold}
      onPress={onForce}
    />
    <Choice label="Не фиксировать" sub="Участник должен пройти все КП" color={C.mu} onPress={onRefuse} />
  </CenterCard>
);

const styles = StyleSheet.create({
  choice: { gap: 2, padding: 12, borderRadius: T.radius.lg, borderWidth: 1 },
});
