/*
 * Shows the number to call and the wait for that call. It keeps no state and starts no check:
 * everything comes from `now`, and the step ends when the parent draws another one. A press hands
 * the number to `dial`; a hint is added once `callLate` is set.
 */
import { StyleSheet, Text, View } from 'react-native';

import { dial } from '@/core/links/links';
import { Icon } from '@/ui/Icon';
import { PressScale } from '@/ui/lux';
import { Spinner } from '@/ui/Spinner';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { Heading } from './parts';
import { formatIntl, isForeign } from './phoneEntry';
import { type SignIn } from './signIn';

export function CallStep({ now }: { now: SignIn }) {
  // Decides two things: how the number is written and whether the call is promised to be free,
  // which the text for foreign numbers leaves out.
  const foreign = isForeign(now);
  // For display and for the spoken label only: the dialler is given the plain `callPhone`. A
  // foreign number is formatted here, any other comes with its shown form ready.
  const shown = foreign ? formatIntl(now.callPhone) : now.callPhoneShown;
  // The number stays on one line and shrinks to fit, so a long one is not cut off. `accessible`
  // joins the spinner and its text into one element for a screen reader, and the polite live
  // regions let it finish speaking before it tells of the late call.
  return (
    <>
      <Heading title="Подтвердите вход звонком">
        {foreign
          ? 'Позвоните на номер ниже — звонок сразу сбросится без ответа. Потом вернитесь в приложение: вход подтвердится сам.'
          : 'Позвоните на номер ниже — это бесплатно, звонок сразу сбросится. Потом вернитесь в приложение: вход подтвердится сам.'}
      </Heading>
      <View style={styles.call}>
        <PressScale role="button" aria-label={`Позвонить на ${shown}`} onPress={() => dial(now.callPhone)}>
          <View style={styles.number}>
            <Icon name="call" size={26} color={C.onAcc} />
            <Text numberOfLines={1} adjustsFontSizeToFit style={styles.digits}>
              {shown}
            </Text>
          </View>
        </PressScale>
        <Text style={[T.text.bodySm, styles.quiet]}>Нажмите — откроется набор номера</Text>
      </View>
      <View accessible role="status" aria-live="polite" style={styles.waiting}>
        <Spinner color={C.accTxt} />
        <Text style={[T.text.h2, { color: C.text }]}>Ждём ваш звонок…</Text>
      </View>
      {now.callLate ? (
        <Txt role="status" aria-live="polite" style={styles.late}>
          Звонка пока нет. Позвонить нужно с этого телефона — нажмите номер выше и дождитесь гудка, дальше
          можно сбрасывать.
        </Txt>
      ) : null}
    </>
  );
}

/**
 * `flexShrink` lets the digits give way to the icon within the row. `late` is a text with its own
 * background, and iOS rounds that background's corners only with `overflow` hidden.
 */
const styles = StyleSheet.create({
  call: { gap: 8 },
  number: {
    height: 76,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 12,
    paddingHorizontal: 16,
    borderRadius: T.radius.lg,
    backgroundColor: C.acc,
  },
  digits: { ...T.text.num, flexShrink: 1, fontSize: 24, fontWeight: '800', color: C.onAcc },
  quiet: { color: C.mu, textAlign: 'center' },
  waiting: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 12, minHeight: 48 },
  late: {
    padding: 14,
    borderRadius: T.radius.md,
    overflow: 'hidden',
    color: C.text,
    backgroundColor: C.bg3,
  },
});
