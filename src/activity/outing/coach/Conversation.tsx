import { StyleSheet, View } from 'react-native';

import { useStore } from '@/core/state/store';
import { AppTextInput } from '@/ui/AppTextInput';
import { Button } from '@/ui/controls/Button';
import { IconButton } from '@/ui/controls/IconButton';
import { Column, Row } from '@/ui/layout';
import { Spinner } from '@/ui/Spinner';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { SectionHead } from '../details/Section';
import { type Coach } from './coach';

const SUGGESTIONS = [
  'Почему левые повороты хуже?',
  'Дай упражнение на шпильки',
  'Это усталость или техника?',
];

export function Conversation({ coach, showEnd }: { coach: Coach; showEnd: () => void }) {
  const { messages, typed, asking } = useStore(coach.state);

  async function ask(preset?: string) {
    showEnd();
    await coach.askCoach(preset);
    showEnd();
  }

  return (
    <Column>
      <SectionHead title="Спросить тренера" />
      {messages.map(({ role, text }, i) => (
        <View key={i} style={[styles.bubble, role === 'user' && styles.own]}>
          <Txt selectable>{text}</Txt>
        </View>
      ))}
      {asking ? (
        <View style={styles.bubble}>
          <Spinner />
        </View>
      ) : null}
      {messages.length || asking ? null : (
        <Row wrap>
          {SUGGESTIONS.map((text) => (
            <Button key={text} small look="plain" label={text} onPress={() => ask(text)} />
          ))}
        </Row>
      )}
      <Row style={styles.inputRow}>
        <AppTextInput
          multiline
          placeholder="Ваш вопрос по заезду…"
          placeholderTextColor={C.mu2}
          maxLength={400}
          returnKeyType="send"
          submitBehavior="submit"
          value={typed}
          onChangeText={coach.type}
          onSubmitEditing={() => ask()}
          onFocus={() => showEnd()}
          style={styles.input}
        />
        <IconButton
          size={48}
          icon="arrow-up"
          color={C.onAcc}
          label="Отправить вопрос тренеру"
          disabled={asking || !typed.trim()}
          onPress={ask}
          style={styles.send}
        />
      </Row>
    </Column>
  );
}

const styles = StyleSheet.create({
  bubble: {
    alignSelf: 'flex-start',
    maxWidth: '88%',
    paddingHorizontal: 12,
    paddingVertical: 8,
    borderRadius: 14,
    backgroundColor: C.bg3,
  },
  own: { alignSelf: 'flex-end', backgroundColor: C.acc + '22' },
  inputRow: { alignItems: 'flex-end', marginTop: 4 },
  input: {
    ...T.text.body,
    flex: 1,
    minHeight: 48,
    maxHeight: 120,
    paddingHorizontal: 12,
    paddingVertical: 8,
    borderRadius: T.radius.md,
    borderWidth: 1,
    borderColor: C.brd,
    backgroundColor: C.bg3,
    color: C.text,
  },
  send: { borderColor: C.acc, backgroundColor: C.acc },
});
