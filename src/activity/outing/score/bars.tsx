/*
 * Draws the score card's charts from plain views, with flex and percent widths in place of a
 * drawing library. `Compare` sets marks side by side, `KmStrip` gives each kilometre a pressable
 * cell, and `Tape` lays out the ride's time in order. None of them keeps state: the chosen
 * kilometre comes in through `KmChoice`, and presses go back through `onKm`.
 */
import { PixelRatio, StyleSheet, View } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { Column, Row } from '@/ui/layout';
import { C, ink, T, tone } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { TECH_SCALE, techColor } from '../../stats/scales';
import { Legend } from '../Legend';
import { type CompareRow } from './score';

export const PACE_COLOR = tone('#14b8a6', '#0b7c7f');
const GREY = tone('#4a505a', '#c4bfb6');

/**
 * Takes steps 0, 2 and 4 of the scale, so `TECH_SCALE` must keep at least five entries for the
 * three names.
 */
const TECH_LEGEND = ['лёгкий', 'средний', 'сложный'].map((label, i) => ({
  label,
  color: TECH_SCALE[i * 2]!.color,
}));
/**
 * Must agree with `pieceStyle`: stops and long rests share the grey and differ only in thickness.
 */
const TAPE_LEGEND = [
  { color: PACE_COLOR, label: 'движение' },
  { color: GREY, label: 'остановки' },
  { color: GREY, label: 'отдых дольше 5 мин', thin: true },
];

export const Compare = ({ rows, hue }: { rows: CompareRow[]; hue: string }) => (
  <Column gap={6}>
    {rows.map(({ label, v, cur }) => {
      // The current row stands out by weight and colour, in its label, its value and its bar.
      const look = { kind: 'caption', weight: cur ? '800' : '500', color: cur ? C.text : C.mu } as const;
      // A mark out of ten becomes a percent: 7.4 fills 74%. The lower limit of 2 keeps a sliver
      // visible for a mark of 0, and the upper one stops at the full track. A missing mark draws
      // no bar and reads as a dash.
      const width = `${Math.min(100, Math.max(2, (v ?? 0) * 10))}%` as const;
      return (
        <Row key={label}>
          <Txt {...look} lines={1} style={styles.label}>
            {label}
          </Txt>
          <View style={styles.track}>
            {v == null ? null : <View style={[styles.fill, { width, backgroundColor: cur ? hue : GREY }]} />}
          </View>
          <Txt {...look} style={styles.value}>
            {v?.toFixed(1) ?? '—'}
          </Txt>
        </Row>
      );
    })}
  </Column>
);

const Ends = ({ labels }: { labels: string[] }) => (
  <Row style={styles.ends}>
    {labels.map((label, i) => (
      <Txt key={i} kind="micro" weight="600" color={C.mu2}>
        {label}
      </Txt>
    ))}
  </Row>
);

export type KmChoice = { kmSel: number | null; onKm: (km: number) => void };

/** One cell a kilometre, in the colour of its difficulty. */
export function KmStrip({ byKm, kmSel, onKm }: KmChoice & { byKm: [number, number][] }) {
  // With a single kilometre there is nothing to choose between. The first and last entries read
  // below also rely on the list not being empty.
  if (byKm.length < 2) return null;
  // A chosen kilometre that the list lacks finds nothing, and the prompt to touch one is shown
  // again.
  const chosen = byKm.find(([km]) => km === kmSel);
  const middle = chosen ? `${chosen[0]} км · ${chosen[1].toFixed(1)}` : 'коснитесь километра';
  return (
    <Column gap={5}>
      {/* On a long ride the gaps would take all the room. */}
      <Row gap={byKm.length > 60 ? 0 : 1.5}>
        {byKm.map(([km, tech]) => (
          <Pressable
            key={km}
            role="button"
            aria-label={
              km === kmSel
                ? 'Показать весь трек'
                : `${km}-й километр, сложность ${tech.toFixed(1)}. Показать на карте`
            }
            hitSlop={{ top: 8, bottom: 8 }}
            onPress={() => onKm(km)}
            style={[styles.cell, { backgroundColor: techColor(tech) }, km === kmSel && styles.chosen]}
          />
        ))}
      </Row>
      <Ends labels={[`${byKm[0]![0]} км`, middle, `${byKm.at(-1)![0]} км`]} />
      <Legend entries={TECH_LEGEND} />
    </Column>
  );
}

/**
 * `x` gets no style but still takes its width, which leaves a gap in the tape. A kind not named
 * here is drawn as a stop.
 */
const pieceStyle = (kind: string) =>
  kind === 'm' ? styles.moving : kind === 'r' ? styles.rest : kind === 'x' ? null : styles.stop;

/** The ride's time from start to finish. */
export function Tape({
  pieces,
  movingPercent,
}: {
  /**
   * Kind and seconds, in riding order. The seconds serve as flex, so 600 s of 3600 s take a sixth
   * of the tape.
   */
  pieces: [string, number][];
  movingPercent?: number | null;
}) {
  // If all pieces last 0 s, every flex would be 0 and the tape would be blank, so it is left out
  // with its legend.
  if (!pieces.some(([, seconds]) => seconds > 0)) return null;
  return (
    <Column gap={5}>
      <View
        accessible
        role="img"
        aria-label={`Лента заезда: в движении ${movingPercent ?? '—'} % времени на трассе`}
        style={styles.tape}
      >
        {pieces.map(([kind, seconds], i) => (
          <View key={i} style={[pieceStyle(kind), { flex: seconds }]} />
        ))}
      </View>
      <Ends labels={['старт', 'финиш']} />
      <Legend entries={TAPE_LEGEND} />
    </Column>
  );
}

/**
 * The label column grows with the system font up to 1.3 times, from 132 to 171.6, which leaves
 * room for the bars; the scale is read once, when the module loads. The tape centres its pieces,
 * so a rest 2 high runs as a thin line through the middle of the 14.
 */
const styles = StyleSheet.create({
  label: { width: 132 * Math.min(1.3, PixelRatio.getFontScale()) },
  track: { flex: 1, height: 8, borderRadius: 4, backgroundColor: ink(0.07), overflow: 'hidden' },
  fill: { height: 8, borderRadius: 4 },
  value: { minWidth: 26, textAlign: 'right', ...T.text.num },
  ends: { justifyContent: 'space-between' },
  cell: { flex: 1, height: 28, borderRadius: 3 },
  chosen: { borderWidth: 2, borderColor: C.text },
  tape: { height: 14, flexDirection: 'row', alignItems: 'center', borderRadius: 4, overflow: 'hidden' },
  moving: { height: 14, backgroundColor: PACE_COLOR },
  stop: { height: 14, backgroundColor: GREY },
  rest: { height: 2, backgroundColor: GREY },
});
