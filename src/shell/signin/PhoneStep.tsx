/*
 * Takes the phone number, its country and the consent for the first step of the sign-in. Nothing
 * is kept here: each edit or press goes to the flow, and the result returns in `now`. The number
 * is stored apart from its look and is masked anew at each render. The button that goes on stands
 * outside, in the parent, and stays disabled until the consent is given.
 */
import { router } from 'expo-router';
import { StyleSheet, Text, View } from 'react-native';

import { maskPhone, phoneCaret, phoneHead } from '@/core/text/phone';
import { keepBehind, keepCaret } from '@/platform/screen/caret';
import { Pressable } from '@/platform/screen/Pressable';
import { AppTextInput } from '@/ui/AppTextInput';
import { Icon } from '@/ui/Icon';
import { C, T } from '@/ui/theme';

import { Heading, Link } from './parts';
import { isForeign, phoneRegion, PLACEHOLDER } from './phoneEntry';
import { type SignIn, type SignInFlow } from './signIn';

/**
 * Keyed by the region read from the number, which is finer than the country chosen by the button.
 */
const FLAG = { RU: '🇷🇺', KZ: '🇰🇿', BY: '🇧🇾' };
/**
 * Keyed by the chosen country. There are two entries for three flags because Russia and Kazakhstan
 * share the code +7. Each label also says what a press will change to, since the button shows only
 * flags and an arrow.
 */
const COUNTRY = {
  RU: 'Страна: Россия или Казахстан. Сменить на Беларусь',
  BY: 'Страна: Беларусь. Сменить на Россию или Казахстан',
};

type StepProps = { now: SignIn; flow: SignInFlow };

export function PhoneStep({ now, flow }: StepProps) {
  // May be empty while the number does not tell the region; the button then shows the Russian and
  // the Kazakh flag side by side.
  const region = phoneRegion(now);
  // The same masked text is the field's value and the measure for the caret. Both uses have to
  // take this one, or the caret would be placed by a text that is not on the screen.
  const shown = maskPhone(now.phone);
  // The field is controlled: `onChangeText` hands the edited text, mask included, to the flow, and
  // the field then shows the new `now.phone` masked again. As the mask can change the length of
  // the text, the caret is looked after separately, on each change and on each move of the
  // selection.
  return (
    <>
      <Heading title="Вход в аккаунт">
        {isForeign(now)
          ? 'Введите номер — вход подтвердится звонком'
          : 'Введите номер — вход подтвердится бесплатным звонком'}
      </Heading>
      <View style={styles.row}>
        <Pressable
          role="button"
          aria-label={COUNTRY[now.country]}
          onPress={flow.switchCountry}
          style={({ pressed }) => [styles.box, styles.country, pressed && styles.pressed]}
        >
          <Text style={styles.flag}>{region ? FLAG[region] : `${FLAG.RU} ${FLAG.KZ}`}</Text>
          <Icon name="swap-horizontal" size={16} color={C.mu} />
        </Pressable>
        <AppTextInput
          aria-label="Номер телефона"
          value={shown}
          onChange={(event) => keepCaret(event, phoneCaret)}
          onSelectionChange={(event) => keepBehind(event, shown, phoneHead(shown))}
          onChangeText={flow.onChangePhone}
          placeholder={PLACEHOLDER[now.country]}
          placeholderTextColor={C.mu2}
          keyboardType="phone-pad"
          autoComplete="tel"
          autoFocus
          maxLength={40} // a number pasted behind the code in the field must not lose its end
          style={[styles.box, styles.phone]}
        />
      </View>
      <Consent given={now.consent} onToggle={flow.toggleConsent} />
    </>
  );
}

/**
 * The box and the sentence beside it both toggle the consent, which gives a larger target. The
 * links lie inside the pressable sentence, and a touch on one goes to the innermost text, so
 * opening a document does not toggle the consent.
 */
function Consent({ given, onToggle }: { given: boolean; onToggle: () => void }) {
  return (
    <View style={styles.consent}>
      <Pressable
        role="checkbox"
        aria-label="Согласие на обработку персональных данных"
        aria-checked={given}
        onPress={onToggle}
        style={styles.checkPlace}
      >
        <View style={[styles.check, given && styles.checked]}>
          {given ? <Icon name="checkmark" size={20} color={C.onAcc} /> : null}
        </View>
      </Pressable>
      <Text onPress={onToggle} style={[T.text.bodySm, styles.consentText]}>
        Даю{' '}
        <Link onPress={() => router.navigate('/legal/consent')}>
          согласие на обработку персональных данных
        </Link>{' '}
        (номер телефона и данные профиля) на условиях{' '}
        <Link onPress={() => router.navigate('/legal/privacy')}>Политики конфиденциальности</Link>
      </Text>
    </View>
  );
}

/**
 * `box` gives the country button and the field the same height and border. The checkbox is 30 wide
 * in a touch area of 52, which leaves 11 on each side; the margin of -10 takes most of that back,
 * so the visible box stands 1 from the edge of the row.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 8 },
  box: {
    height: 60,
    borderRadius: T.radius.lg,
    borderWidth: 1,
    borderColor: C.brd2,
    backgroundColor: C.bg2,
  },
  country: { flexDirection: 'row', alignItems: 'center', gap: 6, paddingHorizontal: 12 },
  pressed: { opacity: 0.7 },
  flag: { fontSize: 20, lineHeight: 26, color: C.text }, // some systems draw letters for a flag,
  phone: {
    ...T.text.num,
    flex: 1,
    minWidth: 0,
    paddingHorizontal: 14,
    fontSize: 19,
    fontWeight: '700',
    color: C.text,
  },
  consent: { flexDirection: 'row', alignItems: 'center', gap: 4, marginLeft: -10 },
  checkPlace: { width: 52, height: 56, alignItems: 'center', justifyContent: 'center' },
  check: {
    width: 30,
    height: 30,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 9,
    borderWidth: 2,
    borderColor: C.mu2,
    backgroundColor: C.bg2,
  },
  checked: { borderColor: C.acc, backgroundColor: C.acc },
  consentText: { flex: 1, color: C.mu },
});
