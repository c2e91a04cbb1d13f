/*
 * Checks when motions run: the entrance of content waits for its screen, an endless motion stops
 * when nobody can see it, and a placeholder gives way to content and comes back. Fake timers move
 * the animations, and a fake navigation object tells components whether their screen has focus.
 */
import { act, render, screen } from '@testing-library/react-native';
import { NavigationContext } from 'expo-router/react-navigation';
import { type ReactNode } from 'react';
import { AppState, Text } from 'react-native';
import Animated, {
  getAnimatedStyle,
  useAnimatedStyle,
  withRepeat,
  withTiming,
} from 'react-native-reanimated';

import { useEndless } from './endless';
import { FadeInUp } from './FadeInUp';
import { Reveal } from './Reveal';

beforeEach(() => jest.useFakeTimers());
const wait = (ms: number) => act(() => jest.advanceTimersByTime(ms));

/** A screen that gains and loses focus as told. */
function fakeScreen() {
  // One listener for each event name: a later one takes the place of the earlier, and
  // unsubscribing does nothing.
  const listeners: Record<string, () => void> = {};
  let focused = false;
  const navigation = {
    isFocused: () => focused,
    addListener: (name: string, listener: () => void) => {
      listeners[name] = listener;
      return () => {};
    },
  };
  return {
    show: (view: ReactNode) =>
      render(<NavigationContext value={navigation as never}>{view}</NavigationContext>),
    focus(next: boolean) {
      // Changed before the listener runs, so that code asking `isFocused` from inside it gets the
      // new answer.
      focused = next;
      act(() => listeners[next ? 'focus' : 'blur']!());
    },
  };
}

// The last column is the opacity right after the second focus: 1 when the content simply stays, 0
// when the entrance starts over.
test.each([
  ['once', false, 1],
  ['at every return', true, 0],
])('content comes in %s', (_, replay, opacityAtReturn) => {
  const place = fakeScreen();
  place.show(
    <FadeInUp replay={replay}>
      <Text>Поездки</Text>
    </FadeInUp>,
  );
  const opacity = () => getAnimatedStyle(screen.root as never).opacity;
  wait(1000);
  expect(opacity()).toBe(0); // its screen has not been seen yet
  place.focus(true);
  // Longer than the default entrance of 260 ms, which starts without a delay here.
  wait(400);
  expect(opacity()).toBe(1);
  place.focus(false);
  place.focus(true);
  // Read without moving the time on, as a replay would soon hide that it began at 0.
  expect(opacity()).toBe(opacityAtReturn);
});

/**
 * Kept outside the component to stay the same function; a new one at each render would restart the
 * motion.
 */
const breathe = () => withRepeat(withTiming(1, { duration: 1000 }), -1, true);
function Breath() {
  const breath = useEndless(breathe);
  return <Animated.View style={useAnimatedStyle(() => ({ opacity: breath.get() }))} />;
}

test('an endless motion stands still below another screen and in the pocket', () => {
  // Set before the component is drawn, so that the spy records the handler which `turnTo` calls
  // later.
  const appStates = jest.spyOn(AppState, 'addEventListener');
  const place = fakeScreen();
  place.show(<Breath />);
  // Compares the opacity before and after 330 ms. A pass takes 1000 ms, so a running motion cannot
  // have turned round to the same value after a fresh start.
  const moves = () => {
    const opacity = () => getAnimatedStyle(screen.root as never).opacity;
    const before = opacity();
    wait(330);
    return opacity() !== before;
  };
  const turnTo = (state: 'background' | 'active') => act(() => appStates.mock.lastCall![1](state));
  // The first answer is taken before the screen has ever had focus, then one after each of the
  // five steps, which makes six.
  const seen = [moves()];
  for (const next of [
    () => place.focus(true),
    () => turnTo('background'),
    () => turnTo('active'),
    () => place.focus(false),
    () => place.focus(true),
  ]) {
    next();
    seen.push(moves());
  }
  expect(seen).toEqual([false, true, false, true, false, true]);
});

test('a placeholder goes when the content is ready, and is back at once when it is not', () => {
  const view = (ready: boolean) => (
    <Reveal ready={ready} placeholder={<Text>Загружаем…</Text>}>
      <Text>Поездки</Text>
    </Reveal>
  );
  render(view(false));
  expect(screen.queryByText('Поездки')).toBeNull();
  screen.rerender(view(true));
  // Well short of the fade of 260 ms, so the placeholder is still on its way out when readiness is
  // lost below.
  wait(100);
  screen.getByText('Поездки');
  screen.rerender(view(false)); // in the middle of the fade
  // Long enough for the interrupted fade to have ended: had it still removed its cover, the
  // placeholder would be missing here.
  wait(1000);
  screen.getByText('Загружаем…');
  expect(screen.queryByText('Поездки')).toBeNull();
  screen.rerender(view(true));
  wait(1000);
  expect(screen.queryByText('Загружаем…')).toBeNull();
});
