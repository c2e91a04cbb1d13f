/*
 * Takes the code from a call or an SMS through a single text field laid over a row of drawn boxes.
 * What is typed goes to `flow.typeCode`, and the boxes show only what comes back in `now.code`.
 * They thus show what the flow has accepted, not the raw input.
 */
import { StyleSheet, Text, View } from 'react-native';

import { maskPhone } from '@/core/text/phone';
import { AppTextInput } from '@/ui/AppTextInput';
import { C, T } from '@/ui/theme';

import { Heading } from './parts';
import { CODE_LENGTH, type SignIn, type SignInFlow } from './signIn';

type StepProps = { now: SignIn; flow: SignInFlow };

export function CodeStep({ now, flow }: StepProps) {
  // Any step other than `flash` is worded as an SMS, so the parent must draw this for those two
  // steps only.
  const byCall = now.step === 'flash';
  const title = byCall ? 'Подтверждение звонком' : 'Код из SMS';
  // With "12" entered, boxes 0 and 1 are filled, box 2 is marked as next and the rest stay plain;
  // a full code leaves none marked. The caret is hidden because the marked box stands in for it.
  // The digits ignore the system's font scale, as the boxes have a fixed size.
  return (
    <>
      <Heading title={title}>
        {byCall
          ? 'Сейчас поступит звонок — введите последние 4 цифры входящего номера'
          : `Отправлен на ${maskPhone(now.phone)}`}
      </Heading>
      <View style={styles.boxes}>
        {Array.from({ length: CODE_LENGTH }, (_, i) => (
          <View
            key={i}
            style={[styles.box, i < now.code.length && styles.filled, i === now.code.length && styles.next]}
          >
            <Text allowFontScaling={false} style={styles.digit}>
              {now.code[i]}
            </Text>
          </View>
        ))}
        {/* Lies over the boxes unseen: a tap on any of them brings the keyboard back. */}
        <AppTextInput
          aria-label={byCall ? 'Последние 4 цифры входящего номера' : title}
          value={now.code}
          onChangeText={flow.typeCode}
          keyboardType="number-pad"
          autoComplete="one-time-code"
          autoFocus
          caretHidden
          style={styles.field}
        />
      </View>
    </>
  );
}

/**
 * The suffix adds an alpha of about 53% to the accent colour, which works only while `C.acc` is a
 * six-digit hex string.
 */
const styles = StyleSheet.create({
  boxes: { flexDirection: 'row', justifyContent: 'center', gap: 12 },
  box: {
    width: 64,
    height: 72,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: T.radius.lg,
    borderWidth: 2,
    borderColor: C.brd2,
    backgroundColor: C.bg2,
  },
  filled: { borderColor: C.acc + '88', backgroundColor: C.bg3 },
  next: { borderColor: C.acc },
  digit: { ...T.text.num, fontSize: 32, lineHeight: 40, fontWeight: '800', color: C.text },
  // Not quite unseen: a screen reader passes over what is.
  field: { ...StyleSheet.absoluteFill, opacity: 0.01 },
});
