import { useEffect, useState } from 'react';
import { Gesture } from 'react-native-gesture-handler';
import { useSharedValue } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';

import { useLatest } from '@/core/state/useLatest';

import { type ViewWindow } from '../axis';
import { dragged, lifted, pinched, type Step, untouched } from './touch';

export type ChartOwner = {
  view: ViewWindow;
  onViewChange?: (view: ViewWindow) => void;
  /** A fraction of the ride; while a finger moves, ten times a second at most. */
  onPointAt?: (fraction: number) => void;
};

/** The live window and pin of the chart, the gesture that moves them, and their ties to the owner's. */
export function useChartTouch(owner: ChartOwner, pinFrac: number | undefined) {
  const { from, to } = owner.view;
  const touch = useSharedValue(untouched(owner.view, pinFrac));
  const latest = useLatest(owner);

  const [gesture] = useState(() => {
    const jsView = (view: ViewWindow) => latest.current.onViewChange?.(view);
    const jsPoint = (fraction: number) => latest.current.onPointAt?.(fraction);
    const take = ({ change, point, commit }: Step) => {
      'worklet';
      const next = { ...touch.get(), ...change };
      touch.set(next);
      if (point !== undefined) scheduleOnRN(jsPoint, point);
      if (commit) scheduleOnRN(jsView, { from: next.from, to: next.to });
    };
    return Gesture.Simultaneous(
      Gesture.Pan()
        .activeOffsetX([-4, 4])
        .failOffsetY([-8, 8])
        .onBegin(() => take({ change: { panLast: 0, mode: 'nothing' } }))
        .onUpdate((finger) => take(dragged(touch.get(), finger, Date.now())))
        .onFinalize((finger) => take(lifted(touch.get(), finger, Date.now()))),
      Gesture.Pinch()
        .onStart(() => take({ change: { pinching: true, pinchLast: 1, mode: 'pinch' } }))
        .onUpdate(({ scale }) => take(pinched(touch.get(), scale)))
        .onFinalize(() => take({ change: { pinching: false }, commit: touch.get().pinching })),
    );
  });

  useEffect(() => {
    touch.modify((now) => {
      'worklet';
      return { ...now, from, to };
    });
  }, [touch, from, to]);

  useEffect(() => {
    if (pinFrac === undefined) return;
    // Under a finger the owner's pin is an echo, and a late one: it would pull the pin back.
    touch.modify((now) => {
      'worklet';
      return now.mode === 'pin' ? now : { ...now, frac: pinFrac };
    });
  }, [touch, pinFrac]);

  const setWidth = (w: number) =>
    touch.modify((now) => {
      'worklet';
      return { ...now, w };
    });
  return { touch, gesture, setWidth };
}
