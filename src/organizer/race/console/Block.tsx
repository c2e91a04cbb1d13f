import { router } from 'expo-router';
import { type ReactNode, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withDelay, withTiming } from 'react-native-reanimated';

import { Dot } from '@/ui/Dot';
import { Icon, type IconName } from '@/ui/Icon';
import { Column, Panel, Row } from '@/ui/layout';
import { IconTile, ListRow } from '@/ui/ListRow';
import { Pill } from '@/ui/Pill';
import { C, HUE, ink, M, readable, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type Race } from './readRace';
import { type BlockStatus } from './setup';

export type RaceProps = { id: string; race: Race };

export const STATUS: Record<BlockStatus, { color: string; label: string }> = {
  ok: { color: HUE.green, label: 'Готово' },
  attention: { color: C.gold, label: 'Требует внимания' },
  wait: { color: C.mu2, label: 'Не начато' },
  locked: { color: C.mu2, label: 'Позже' },
};

type BlockProps = {
  title: string;
  step?: number;
  status?: BlockStatus;
  statusLabel?: string;
  /** For a block that is no step. */
  icon?: IconName;
  color?: string;
  children: ReactNode;
};

function Badge({
  step,
  status,
  icon,
  color,
}: Pick<BlockProps, 'step' | 'status' | 'icon'> & { color: string }) {
  if (step === undefined) return icon ? <IconTile icon={icon} color={color} size={28} /> : null;
  return (
    <Column style={[styles.badge, { borderColor: color }]}>
      {status === 'ok' || status === 'locked' ? (
        <Icon name={status === 'ok' ? 'checkmark' : 'lock-closed'} size={14} color={color} />
      ) : (
        <Txt kind="bodySm" weight="800" color={readable(color)} allowFontScaling={false}>
          {step}
        </Txt>
      )}
    </Column>
  );
}

/** One step of running a race, in the colour of how it stands. */
export function Block({ title, statusLabel, children, ...mark }: BlockProps) {
  const look = mark.status && STATUS[mark.status];
  const color = look?.color ?? mark.color ?? C.mu2;
  return (
    <Panel flush style={{ borderColor: color + '44' }}>
      <Row style={styles.head}>
        <Badge {...mark} color={color} />
        <Row grow wrap gap={4} style={styles.titled}>
          <Txt role="heading" kind="label" weight="800" color={readable(color)}>
            {title}
          </Txt>
          {look ? <Pill small label={statusLabel ?? look.label} color={color} /> : null}
        </Row>
      </Row>
      {children}
    </Panel>
  );
}

/** What stands in a block beside its rows. */
export const Inset = ({ children }: { children: ReactNode }) => (
  <Column gap={10} style={styles.inset}>
    {children}
  </Column>
);

type ActionBtnProps = {
  icon: IconName;
  label: string;
  sub?: string;
  color?: string;
  disabled?: boolean;
} & ({ to: string; onPress?: never } | { to?: never; onPress: () => void });

export const ActionBtn = ({ label, color = C.text, to, onPress, ...row }: ActionBtnProps) => (
  <ListRow
    {...row}
    divided
    title={label}
    color={color}
    titleColor={readable(color)}
    onPress={onPress ?? (() => router.navigate(to))}
  />
);

export const Warning = ({ children }: { children: string }) => (
  <Row style={styles.warning}>
    <Icon name="alert-circle" size={17} color={readable(C.gold)} />
    <Txt kind="bodySm" grow>
      {children}
    </Txt>
  </Row>
);

export const Hints = ({ title, hints }: { title?: string; hints: (string | false)[] }) =>
  hints.some(Boolean) ? (
    <Column gap={6} style={styles.hints}>
      {title ? (
        <Txt kind="label" color={readable(C.gold)}>
          {title}
        </Txt>
      ) : null}
      {hints.map((hint) => (hint ? <Warning key={hint}>{hint}</Warning> : null))}
    </Column>
  ) : null;

export const Legend = ({ color, children }: { color: string; children: string }) => (
  <Row gap={5}>
    <Dot color={color} />
    <Txt kind="note" color={C.mu}>
      {children}
    </Txt>
  </Row>
);

type FillBarProps = { pct: number; color: string; height?: number; delay?: number };

/** It grows to its share. The figure always stands beside it, so screen readers pass it by. */
export function FillBar({ pct, color, height = 6, delay = 0 }: FillBarProps) {
  const shown = useSharedValue(0);
  useEffect(() => {
    shown.set(withDelay(delay, withTiming(Math.min(100, pct), { duration: 700, easing: M.ease.out })));
  }, [pct, delay, shown]);
  const fill = useAnimatedStyle(() => ({ width: `${shown.get()}%` }));
  return (
    <View style={{ height, borderRadius: height, overflow: 'hidden', backgroundColor: ink(0.07) }}>
      <Animated.View style={[{ height, borderRadius: height, backgroundColor: color }, fill]} />
    </View>
  );
}

const styles = StyleSheet.create({
  head: { minHeight: 52, paddingHorizontal: 14, paddingVertical: 10 },
  titled: { justifyContent: 'space-between' },
  badge: {
    width: 28,
    height: 28,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 14,
    borderWidth: 1.5,
  },
  inset: { paddingHorizontal: 14, paddingBottom: 12 },
  warning: { alignItems: 'flex-start' },
  hints: {
    marginHorizontal: 14,
    marginBottom: 12,
    padding: 10,
    borderRadius: T.radius.md,
    backgroundColor: C.gold + '14',
  },
});
