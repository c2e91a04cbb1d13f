/*
 * Lays out the expanded panel of a recording: head, figures, guide and controls, with a button
 * below that leaves the screen. It keeps no state and hands the fields of RunningProps on to its
 * parts. What lies inside PanelGrip can drag the panel; Controls and the last button stay outside
 * it. The orientation decides on which side of that border the invitation and route buttons go.
 */
import { type ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { Icon } from '@/ui/Icon';
import { C, ink, T } from '@/ui/theme';

import { isFreeRide, watchingEvent } from '../context';
import { StatTiles } from '../figures/StatTiles';
import { GuideRow } from '../route/GuideRow';
import { type LiveReading } from '../state';
import { Controls, InviteButton, RouteButton } from './Controls';
import { PanelGrip } from './PanelGrip';
import { PanelHead } from './PanelHead';
import { isPausable, type RunningProps } from './running';

/** All figures and every control of a running recording. */
export function FullPanel(props: RunningProps) {
  const { phase, kind, context, reading, unified, landscape, tight, figures, chosen, width } = props;
  // Built once and placed in one of two slots below: within the grip when upright, under the
  // controls in landscape. Any ride that is not a free one has neither button.
  const actions = isFreeRide(kind, context) ? (
    <View style={styles.actions}>
      <InviteButton
        inviting={props.inviting}
        unified={unified}
        company={props.company}
        onInvite={props.onInvite}
      />
      <RouteButton
        place={landscape ? 'column' : 'row'}
        hasRoute={props.hasRoute}
        busy={props.readsFile}
        unified={unified}
        onPress={props.onChooseRoute}
      />
    </View>
  ) : null;
  // Used for the outer view and for the grip, so the spacing is the same on both sides of the
  // grip's edge.
  const gap = tight ? styles.tight : styles.loose;
  // The lock appears once: PanelHead gets onLock only without `unified`, and Controls draws its
  // own only with it. The event for the help button is null with `unified` or before anything
  // records. While saving, leaving is disabled and the stop button shows as busy.
  return (
    <View style={gap}>
      <PanelGrip drag={props.drag} style={gap}>
        {landscape ? null : <View style={styles.handle} />}
        <PanelHead
          timer={figures.timer}
          width={width}
          landscape={landscape}
          vehicle={props.vehicle}
          onChooseVehicle={props.onChooseVehicle}
          health={props.health}
          onShowWarnings={props.onShowWarnings}
          onLock={unified ? undefined : props.onLock}
          onCollapse={landscape && unified ? props.onCollapse : undefined}
        />
        <StatTiles {...chosen} inputs={figures.inputs} width={width} narrow={tight} />
        {props.guide ? <GuideRow line={props.guide} brief={tight && !landscape} /> : null}
        {landscape ? null : actions}
      </PanelGrip>
      <Controls
        paused={reading.paused}
        pausable={isPausable(phase)}
        saving={phase === 'SAVING'}
        unified={unified}
        landscape={landscape}
        tight={tight}
        onTogglePause={props.onTogglePause}
        sosEvent={unified || !reading.recording ? null : watchingEvent(kind, context)}
        onCallHelp={props.onCallHelp}
        onStop={props.onStop}
        onLock={props.onLock}
      />
      {landscape ? actions : null}
      <Minimise disabled={props.phase === 'SAVING'} onPress={props.onExit}>
        {minimiseText(reading, unified, landscape)}
      </Minimise>
    </View>
  );
}

/**
 * foregroundOnly is asked first, because its text must not promise that the recording goes on.
 * Landscape makes the same promise as upright, but without naming the background.
 */
function minimiseText({ foregroundOnly }: LiveReading, unified: boolean, landscape: boolean): string {
  if (foregroundOnly) return 'Свернуть';
  if (landscape) return unified ? 'Свернуть. Запись продолжится' : 'Свернуть — запись продолжится';
  return unified
    ? 'Свернуть. Запись продолжится в фоновом режиме'
    : 'Свернуть — запись продолжится в фоновом режиме';
}

type MinimiseProps = { disabled: boolean; onPress: () => void; children: ReactNode };

/**
 * The children end up inside a Text, so they should be text and not views.
 */
const Minimise = ({ disabled, onPress, children }: MinimiseProps) => (
  <Pressable
    onPress={onPress}
    disabled={disabled}
    accessibilityRole="button"
    style={({ pressed }) => [styles.minimise, (pressed || disabled) && styles.dim]}
  >
    <Icon name="chevron-down" size={18} color={C.mu} />
    <Text numberOfLines={2} maxFontSizeMultiplier={1.2} style={styles.minimiseText}>
      {children}
    </Text>
  </Pressable>
);

/**
 * Negative margins take back part of the gap: the handle's -4 leaves 6 of 10 below it, or 3 of 7
 * when tight. The last button keeps its 44 px for the finger but counts as 36 in the layout, and
 * reaches 12 px past the content on either side.
 */
const styles = StyleSheet.create({
  loose: { gap: 10 },
  tight: { gap: 7 },
  handle: {
    width: 40,
    height: 5,
    borderRadius: 3,
    alignSelf: 'center',
    marginBottom: -4,
    backgroundColor: ink(0.3),
  },
  actions: { flexDirection: 'row', gap: 8 },
  minimise: {
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    marginBottom: -8,
    marginHorizontal: -12,
  },
  minimiseText: { ...T.text.caption, flexShrink: 1, textAlign: 'center', color: C.mu },
  dim: { opacity: 0.55 },
});
