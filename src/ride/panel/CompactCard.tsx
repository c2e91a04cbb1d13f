/*
 * Draws a running recording as a single row: a coloured dot with time and status, up to two
 * figures, the first warning, and the buttons for pause and expanding. It keeps no state; all it
 * shows comes from the props, and presses go back through their callbacks. The left part lies in
 * PanelGrip and can both be dragged and be pressed to expand, while the buttons stand outside the
 * grip.
 */
import { memo } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { fmtDur } from '@/core/time/rideFormat';
import { Pressable } from '@/platform/screen/Pressable';
import { Icon } from '@/ui/Icon';
import { C, ink, T, tone } from '@/ui/theme';

import { isService } from '../context';
import { tileOf } from '../figures/tiles';
import { WarningButton } from '../health/StatusChip';
import { statusTone } from '../phase';
import { pauseLabel } from './Controls';
import { PanelGrip } from './PanelGrip';
import { isPausable, type RunningProps } from './running';

/**
 * The first match wins: a pause hides everything else, then an event shows its own word, unless
 * the kind is a service one. A service ride with an eventId therefore reads as a plain recording.
 */
function statusOf({ kind, context, reading, unified }: RunningProps): string {
  if (reading.paused) return 'на паузе';
  if (!isService(kind) && context.eventId) return unified ? 'выезд' : 'трансляция';
  return unified ? 'запись идёт' : 'идёт запись';
}

function dotOf(props: RunningProps): string {
  // The whole props go to statusTone, with hasChoice fixed to false. Whatever comes back other
  // than 'paused' or 'trouble' ends up green.
  const status = statusTone({ ...props, hasChoice: false });
  if (status === 'paused') return C.gold;
  return status === 'trouble' ? C.red : tone('#22c55e', C.grn);
}

/** One line that leaves the screen to the map. */
export function CompactCard(props: RunningProps) {
  const { phase, landscape, figures, chosen, drag, onExpand, onTogglePause } = props;
  const { paused } = props.reading;
  // Only the first warning finds room here; an empty list gives undefined, and the button is left
  // out.
  const [warning] = props.health.warnings;
  const pausable = isPausable(phase);
  return (
    <View style={styles.card}>
      <PanelGrip drag={drag} style={styles.grip}>
        <Pressable
          onPress={onExpand}
          accessibilityRole="button"
          accessibilityLabel="Развернуть панель записи"
          style={styles.main}
        >
          <View style={[styles.dot, { backgroundColor: dotOf(props) }]} />
          <View>
            <Text allowFontScaling={false} style={styles.time}>
              {fmtDur(figures.seconds)}
            </Text>
            <Text numberOfLines={1} allowFontScaling={false} style={styles.small}>
              {statusOf(props)}
            </Text>
          </View>
          <View style={styles.tiles}>
            {chosen.tiles.slice(0, 2).map((kind, position) => {
              // Keyed by position, so a slot keeps its Figure when another kind of tile is chosen
              // for it. A tile without a unit shows its label in lower case instead.
              const { l, v, u } = tileOf(kind, figures.inputs);
              return <Figure key={position} value={v} unit={u || l.toLowerCase()} />;
            })}
          </View>
        </Pressable>
      </PanelGrip>
      {warning ? <WarningButton warning={warning} onPress={props.onShowWarnings} /> : null}
      <Pressable
        onPress={onTogglePause}
        disabled={!pausable}
        accessibilityRole="button"
        accessibilityLabel={pauseLabel(paused)}
        hitSlop={{ top: 12, bottom: 12, left: 4, right: 4 }}
        pressRetentionOffset={40}
        style={({ pressed }) => [styles.button, styles.pause, (pressed || !pausable) && styles.dim]}
      >
        <Icon name={paused ? 'play' : 'pause'} size={22} />
      </Pressable>
      <Pressable
        onPress={onExpand}
        accessibilityRole="button"
        accessibilityLabel="Развернуть панель записи"
        hitSlop={{ top: 12, bottom: 12, left: 4, right: 12 }}
        style={({ pressed }) => [styles.button, styles.expand, pressed && styles.dim]}
      >
        <Icon name={landscape ? 'chevron-back' : 'chevron-up'} size={22} color={C.accTxt} />
      </Pressable>
    </View>
  );
}

/**
 * Takes plain strings, so the memo holds while the text is the same: a tick of the clock alone
 * does not redraw an unchanged figure.
 */
const Figure = memo(function Figure({ value, unit }: { value: string; unit: string }) {
  return (
    <View style={styles.figure}>
      <Text allowFontScaling={false} style={styles.value}>
        {value}
      </Text>
      <Text allowFontScaling={false} style={styles.small}>
        {unit}
      </Text>
    </View>
  );
});

/**
 * Shared by the row of tiles and each figure in it, and the two must stay equal. A second figure
 * that does not fit wraps to 44–88, wholly below the clipped row of 0–44.
 */
const HEIGHT = 44;

/**
 * The buttons are 46 wide with a gap of 8 between them; each reaches 4 towards the other, so their
 * touch areas meet without overlapping. The '2e' appended to C.acc is an alpha of 46/255, about
 * 18%, and needs a colour written as #rrggbb.
 */
const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingLeft: 14,
    paddingRight: 8,
    borderRadius: 20,
    borderWidth: 1,
    borderColor: C.brd2,
    backgroundColor: C.bg2,
    ...T.shadow.card,
  },
  grip: { flex: 1 },
  main: { flexDirection: 'row', alignItems: 'center', gap: 8, paddingVertical: 10 },
  dot: { width: 10, height: 10, borderRadius: 5 },
  time: { ...T.text.num, fontSize: 22, lineHeight: 28, fontWeight: '900', color: C.text },
  small: { fontSize: 11, lineHeight: 14, fontWeight: '700', color: C.mu },
  // What finds no room goes to the next line, out of sight: half a figure would be a wrong one.
  tiles: {
    flex: 1,
    height: HEIGHT,
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'flex-end',
    columnGap: 12,
    overflow: 'hidden',
  },
  figure: { height: HEIGHT, alignItems: 'center', justifyContent: 'center' },
  value: { ...T.text.num, fontSize: 18, lineHeight: 26, fontWeight: '900', color: C.text },
  button: { width: 46, height: 46, alignItems: 'center', justifyContent: 'center' },
  pause: { borderRadius: 23, borderWidth: 1.5, borderColor: ink(0.35), backgroundColor: ink(0.1) },
  expand: { borderRadius: 16, backgroundColor: C.acc + '2e' },
  dim: { opacity: 0.55 },
});
