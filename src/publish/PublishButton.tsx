import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withRepeat, withTiming } from 'react-native-reanimated';

import { Pressable } from '@/platform/screen/Pressable';
import { Button } from '@/ui/controls/Button';
import { fk } from '@/ui/form/styles';
import { KeyboardSafeBar } from '@/ui/keyboard';
import { Row } from '@/ui/layout';
import { useEndless } from '@/ui/motion/endless';
import { Spinner } from '@/ui/Spinner';
import { C, M, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { percentOf, progressLines } from './progressLines';
import { type PublicationState } from './publication';

type PublishButtonProps = {
  label?: string;
  disabled: boolean;
  state: PublicationState;
  onPress: () => void;
  onCancel: () => void;
};

/** The foot of a composer. While it publishes, the button itself shows how far that has got. */
export function PublishButton({
  label = 'Опубликовать',
  disabled,
  state,
  onPress,
  onCancel,
}: PublishButtonProps) {
  const [main, second] = state.busy ? progressLines(state) : [label];
  return (
    <KeyboardSafeBar minPad={12} style={styles.dock}>
      {/* Above the button: below, it would come to lie under the second tap of a double one. */}
      {state.busy ? (
        <Row gap={12}>
          <Txt kind="note" color={C.mu} grow>
            Можно свернуть приложение: загрузка продолжится, когда вы вернётесь
          </Txt>
          <Button
            look="link"
            color={C.red}
            label={state.cancelling ? 'Отменяем…' : 'Отменить'}
            disabled={state.cancelling}
            onPress={onCancel}
          />
        </Row>
      ) : null}
      <Pressable
        role="button"
        aria-busy={state.busy}
        disabled={disabled || state.busy}
        onPress={onPress}
        style={({ pressed }) => [fk.cta, styles.button, (pressed || disabled) && styles.dim]}
      >
        <Row>
          {state.busy ? <Spinner color={C.onAcc} /> : null}
          <Txt style={[fk.ctaTxt, T.text.num]}>{main}</Txt>
        </Row>
        {second ? <Txt style={fk.ctaSub}>{second}</Txt> : null}
        {state.busy ? <Track percent={percentOf(state.progress)} /> : null}
      </Pressable>
    </KeyboardSafeBar>
  );
}

const pulse = () => withRepeat(withTiming(0.4, { duration: 650, easing: M.ease.breathe }), -1, true);

/** It pulses, so that an upload that crawls does not look dead. */
function Track({ percent }: { percent: number }) {
  const filled = useSharedValue(0);
  const opacity = useEndless(pulse, { from: 1 });
  useEffect(() => filled.set(withTiming(percent, { duration: 250 })), [filled, percent]);
  const fill = useAnimatedStyle(() => ({ width: `${5 + 0.95 * filled.get()}%`, opacity: opacity.get() }));
  return (
    <View style={styles.track}>
      <Animated.View style={[styles.fill, fill]} />
    </View>
  );
}

const styles = StyleSheet.create({
  dock: {
    gap: 4,
    paddingHorizontal: 16,
    paddingTop: 12,
    borderTopWidth: 1,
    borderTopColor: C.brd,
    backgroundColor: C.bg2,
  },
  button: { backgroundColor: C.acc },
  dim: { opacity: 0.55 },
  track: { width: '82%', height: 4, marginTop: 7, borderRadius: 2, backgroundColor: C.onAcc + '33' },
  fill: { height: 4, borderRadius: 2, backgroundColor: C.onAcc },
});
