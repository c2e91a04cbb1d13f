/*
 * Shows the sign-in to whoever is signed out and sends anyone with a token back where they were.
 * The token is read first, and only then does the page mount and create its flow, which holds the
 * state of every step. The page draws the step that state names, and the buttons call the flow,
 * whose changes come back as a new `now`. On success the whole stack is replaced by the tabs, and
 * on unmounting the flow is closed.
 */
import { type NativeStackNavigationProp, router, useNavigation } from 'expo-router';
import { type ReactNode, useEffect, useState } from 'react';
import { ScrollView, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import Animated, {
  ReduceMotion,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { getToken } from '@/core/api/token';
import { useGoBack } from '@/core/links/goBack';
import { useStore } from '@/core/state/store';
import { AppBackground } from '@/ui/backdrop/AppBackground';
import { useKeyboardInset } from '@/ui/keyboard';
import { useReducedMotion } from '@/ui/reducedMotion';
import { C, M, T } from '@/ui/theme';

import { CallStep } from './CallStep';
import { CodeStep } from './CodeStep';
import { Failure, Link, MainButton, TextButton } from './parts';
import { PhoneStep } from './PhoneStep';
import { type SignIn, type SignInFlow, signInFlow } from './signIn';
import { Wordmark } from './Wordmark';

/**
 * Compared with the height left above the keyboard, not with the whole window, so opening the
 * keyboard can switch the page to its small form.
 */
const ROOMY = 640;

type Stack = NativeStackNavigationProp<Record<string, object | undefined>>;

/** A link or a push may lead here at any time: whoever is signed in stays where they were. */
export function AuthScreen() {
  // False until the token has been looked up: nothing is drawn meanwhile, so a signed-in rider
  // sees no flash of the form.
  const [signedOut, setSignedOut] = useState(false);
  const goBack = useGoBack();
  useEffect(() => {
    void getToken().then((token) => (token ? goBack() : setSignedOut(true)));
  }, [goBack]);
  return signedOut ? <SignInPage /> : null;
}

/**
 * Mounted only once the rider is known to be signed out, so no flow is created and no stack is
 * reset for anyone else.
 */
function SignInPage() {
  const stack = useNavigation<Stack>();
  useNothingBehind(stack);
  // The call may be confirmed while the rider reads a document above this screen: both give way.
  const [flow] = useState(() => signInFlow(() => stack.reset({ index: 0, routes: [{ name: '(tabs)' }] })));
  // Hands `close` to React as the clean-up and does not call it here: it runs when the page
  // unmounts. The flow is created once, so the effect does not run again on a render.
  useEffect(() => flow.close, [flow]);
  const now = useStore(flow.state);

  const { top, bottom } = useSafeAreaInsets();
  const keyboard = useKeyboardInset();
  // With a window of 800 and a keyboard of 300, 500 is left: the small form, 12 below the top
  // inset. Without the keyboard the same window is roomy and gets 88.
  const height = useWindowDimensions().height - keyboard;
  const small = height < ROOMY;
  const room = {
    // From the top, not centred: an error must not push the field away from under the finger.
    paddingTop: top + (small ? 12 : height * 0.11),
    paddingBottom: keyboard > 0 ? keyboard + 8 : bottom + 12,
  };

  // With `handled`, a tap on a button works at once while the keyboard is open, instead of only
  // closing it. The last branch serves both steps that take a code, `flash` and `sms`.
  return (
    <View style={styles.page}>
      <AppBackground />
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={[styles.content, room]}>
        <Arriving small={small}>
          <Wordmark small={small} />
          <View style={styles.step}>
            {now.step === 'phone' ? (
              <PhoneStep now={now} flow={flow} />
            ) : now.step === 'call' ? (
              <CallStep now={now} />
            ) : (
              <CodeStep now={now} flow={flow} />
            )}
            <Failure text={now.error} />
            <Actions now={now} flow={flow} />
          </View>
        </Arriving>
      </ScrollView>
    </View>
  );
}

/** Whoever was signed out finds no way back to the screens of before, and the next rider does not see them. */
function useNothingBehind(stack: Stack): void {
  useEffect(() => {
    const state = stack.getState();
    // The existing route object is kept along with its key, so the screen is not mounted anew and
    // its flow lives on. A stack of index, ride and auth becomes auth alone; a stack of one is
    // left as it is.
    const here = state.routes.findLast(({ name }) => name === 'auth');
    if (here && state.routes.length > 1) stack.reset({ ...state, index: 0, routes: [here] });
  }, [stack]);
}

/** What stands below every step: its main button, the way round a slow server, another code, the way back. */
function Actions({ now, flow }: { now: SignIn; flow: SignInFlow }) {
  // The call step has neither a main button nor a resend link: it offers only the way back to the
  // number, as the call confirms the sign-in by itself. The flow's functions are handed over bare,
  // so they must not rely on `this`.
  const atPhone = now.step === 'phone';
  const withCode = now.step === 'flash' || now.step === 'sms';
  const label = atPhone ? 'Продолжить' : 'Войти';
  // Seven seconds read as 0:07. The minute is fixed at zero, so the text fits waits of less than
  // 60 seconds. At zero the link changes its label and can be pressed.
  const seconds = String(now.resendIn).padStart(2, '0');
  return (
    <View>
      {atPhone ? (
        <MainButton label={label} busy={now.busy} disabled={!now.consent} onPress={flow.startAuth} />
      ) : null}
      {withCode ? <MainButton label={label} busy={now.busy} onPress={flow.verifyCode} /> : null}
      {atPhone && now.busy && now.slow ? (
        <View collapsable={false} role="status" aria-live="polite" style={styles.slow}>
          <Text style={[T.text.body, styles.quiet]}>
            Сервер долго не отвечает. Если включён VPN, выключите его — через него запрос часто не доходит.
          </Text>
          <TextButton label="Отменить" spoken="Отменить ожидание" onPress={flow.cancelStart} />
        </View>
      ) : null}
      {withCode ? (
        <TextButton
          label={now.resendIn ? `Отправить повторно через 0:${seconds}` : 'Отправить код повторно'}
          disabled={now.resendIn > 0}
          onPress={flow.startAuth}
        />
      ) : null}
      <Text style={[T.text.caption, styles.legal]}>
        Нажимая «{label}», вы принимаете{' '}
        <Link onPress={() => router.navigate('/legal/terms')}>Пользовательское соглашение</Link>.
      </Text>
      {atPhone ? null : <TextButton label="← Изменить номер" onPress={flow.changePhone} />}
    </View>
  );
}

/**
 * Fades its content in and lets it rise by 16 once, on mounting. Halfway, at 0.5, it is half
 * opaque and 8 below its place; with reduced motion the shift stays 0 and only the fade is left.
 */
function Arriving({ small, children }: { small: boolean; children: ReactNode }) {
  const still = useReducedMotion();
  const shown = useSharedValue(0);
  useEffect(() => {
    // A fade is no motion: it stays where motion is reduced.
    shown.set(withTiming(1, { duration: 650, easing: M.ease.out, reduceMotion: ReduceMotion.Never }));
  }, [shown]);
  const arriving = useAnimatedStyle(() => ({
    opacity: shown.get(),
    transform: [{ translateY: still ? 0 : 16 * (1 - shown.get()) }],
  }));
  return <Animated.View style={[styles.column, small && styles.dense, arriving]}>{children}</Animated.View>;
}

/**
 * `dense` is applied after `column`, so its gap of 12 replaces the 28. The column stops growing at
 * 440 and stays centred on wide screens.
 */
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: C.bg },
  content: { paddingHorizontal: 20 },
  column: { width: '100%', maxWidth: 440, alignSelf: 'center', gap: 28 },
  dense: { gap: 12 },
  step: { gap: 16 },
  slow: { paddingTop: 12, alignItems: 'center' },
  quiet: { color: C.mu, textAlign: 'center' },
  legal: { marginTop: 12, paddingHorizontal: 28, color: C.mu, textAlign: 'center', fontWeight: '500' },
});
