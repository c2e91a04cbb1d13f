/*
 * Draws the sheet that explains what inviting friends to a ride means and asks for consent to show
 * the rider's position. It keeps no state: the parent decides whether it is visible and busy, and
 * learns of the rider's choice through two callbacks.
 */
import { StyleSheet, Text, View } from 'react-native';

import { Icon, type IconName } from '@/ui/Icon';
import { AppSheet } from '@/ui/sheets/AppSheet';
import { CancelButton, MainButton } from '@/ui/sheets/parts';
import { C, T } from '@/ui/theme';

/**
 * `icon` also serves as the React key of its line, so two lines must not share one.
 */
const LINES: { icon: IconName; text: string; unified: string }[] = [
  {
    icon: 'people',
    text: 'Позовёте друзей из контактов, клуба или по ссылке — им придёт приглашение.',
    unified: 'Приглашение получат друзья из контактов, клуба или по ссылке.',
  },
  {
    icon: 'location',
    text: 'Участники увидят вас на карте, вы — их. Скрыться можно в любой момент кнопкой с глазом.',
    unified: 'Ваша позиция будет видна участникам, их позиции — вам. Скрыть позицию можно кнопкой с глазом.',
  },
  {
    icon: 'radio-button-on',
    text: 'Запись не прерывается: трек этой поездки станет треком выезда.',
    unified: 'Запись продолжается. Трек этой поездки будет привязан к выезду.',
  },
];

type GatherSheetProps = {
  visible: boolean;
  /**
   * Chooses between two sets of wording; the behaviour is the same with both.
   */
  unified: boolean;
  /** The outing is being made: the sheet stays. */
  busy: boolean;
  /**
   * Pressing the main button does not close the sheet: the parent has to clear `visible` when it
   * is done.
   */
  onGather: () => void;
  /**
   * Not called while `busy` is set.
   */
  onClose: () => void;
};

/** Company for a ride of one's own: says what it means, then makes the outing. */
export function GatherSheet({ visible, unified, busy, onGather, onClose }: GatherSheetProps) {
  // Shared by the sheet's own closing and the cancel button, so neither gets past `busy`.
  const close = () => {
    if (!busy) onClose();
  };
  // The consent text quotes this label, so both come from one constant and the rider agrees to the
  // very words on the button.
  const action = unified ? 'Разрешить и пригласить' : 'Разрешить и позвать';
  return (
    <AppSheet
      visible={visible}
      onClose={close}
      title={unified ? 'Пригласить друзей' : 'Позвать друзей'}
      scroll
    >
      <View style={styles.content}>
        {LINES.map((line) => (
          <View key={line.icon} style={styles.line}>
            <Icon name={line.icon} size={22} color={C.blu} />
            <Text style={styles.text}>{unified ? line.unified : line.text}</Text>
          </View>
        ))}
        <Text style={styles.consent}>
          {`Нажимая «${action}», вы соглашаетесь показывать свою геопозицию участникам этого выезда.`}
        </Text>
        <MainButton label={action} tone="accent" busy={busy} onPress={onGather} />
        <CancelButton label={unified ? 'Отмена' : 'Не сейчас'} busy={busy} onPress={close} />
      </View>
    </AppSheet>
  );
}

/**
 * `flex: 1` on the text gives it the width that the icon leaves, so long lines wrap beside the
 * icon.
 */
const styles = StyleSheet.create({
  content: { paddingHorizontal: 20 },
  line: { flexDirection: 'row', gap: 14, paddingVertical: 9 },
  text: { ...T.text.body, flex: 1, color: C.text },
  consent: { ...T.text.caption, marginTop: 8, color: C.mu },
});
