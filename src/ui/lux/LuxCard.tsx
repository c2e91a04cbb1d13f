/*
 * Puts its children in a clipped column with a CardBackdrop behind them. The column measures
 * itself, keeps the size in state and hands it to the backdrop, which therefore draws nothing
 * until the first layout.
 */
import { useState } from 'react';
import { StyleSheet, type ViewProps } from 'react-native';

import { Column } from '../layout';
import { C, T } from '../theme';
import { CardBackdrop } from './CardBackdrop';
import { type LuxTone } from './tones';

type LuxCardProps = ViewProps & { tone?: LuxTone; strong?: boolean; radius?: number };

/** A surface with a tinted edge. */
export function LuxCard({
  tone = 'accent',
  strong = false,
  radius = T.radius.lg,
  style,
  onLayout,
  children,
  ...rest
}: LuxCardProps) {
  const [size, setSize] = useState({ width: 0, height: 0 });
  return (
    <Column
      {...rest}
      gap={0}
      onLayout={(event) => {
        const { width, height } = event.nativeEvent.layout;
        // Handing back the same object keeps React from rendering again when a layout event brings
        // an unchanged size.
        setSize((now) => (now.width === width && now.height === height ? now : { width, height }));
        onLayout?.(event);
      }}
      style={[style, styles.card, { borderRadius: radius }]}
    >
      <CardBackdrop {...size} radius={radius} tone={tone} strong={strong} />
      {children}
    </Column>
  );
}

/**
 * Listed after the caller's style, so this ground and clipping win over it.
 */
const styles = StyleSheet.create({ card: { overflow: 'hidden', backgroundColor: C.bg2 } });
