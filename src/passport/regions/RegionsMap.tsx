/*
 * Shows how much of the country a rider has been to, as a count, a map, a progress bar and a hint.
 * The given names pass through `visitedRegions`, and the resulting set feeds both the count and
 * the fill of the outlines, so the number agrees with what is painted. `coverage` turns the size
 * of that set into the bar's width and the hint.
 */
import { memo, useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import Svg, { G, Path } from 'react-native-svg';

import { Panel, Row } from '@/ui/layout';
import { C, C_DARK, T, T_DARK } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { coverage, MAP_BOX, REGION_SHAPES, visitedRegions } from './coverage';

type RegionsMapProps = {
  /**
   * Duplicates and names without an outline do not count; null is the same as an empty list.
   */
  visited?: readonly string[] | null;
  /** For the card that is shared as a picture: dark in both appearances, without the hint, and absent when empty. */
  compact?: boolean;
  /**
   * The denominator of both the caption and the percentage. Without it, the number of outlines.
   */
  total?: number;
};

/** The country, with the regions in which a rider has been. */
export function RegionsMap({ visited, compact = false, total = REGION_SHAPES.length }: RegionsMapProps) {
  // Keyed on the identity of the array. `Country` compares its props shallowly, so a new Set on
  // each render would redraw the whole map.
  const regions = useMemo(() => visitedRegions(visited), [visited]);
  // Stays below the hook: React needs the same hooks to run on each render.
  if (compact && !regions.size) return null;
  // The bar is held between 3 and 100 percent: 0 of 80 still shows a sliver of 3%, and 20 of 80
  // gives 25%.
  const { barPercent, hint } = coverage(regions.size, total);
  // `inkRgb` has to be bare channels, without `rgb()`, because it is spliced into `rgba(…)` with
  // different opacities.
  const [colors, { inkRgb }] = compact ? [C_DARK, T_DARK.color] : [C, T.color];
  return (
    <Panel style={{ backgroundColor: colors.bg2, borderColor: colors.brd }}>
      <Row>
        <Txt role="heading" kind="label" color={colors.mu} grow>
          География
        </Txt>
        <Txt kind="title" color={colors.accTxt}>
          {regions.size}{' '}
          <Txt kind="caption" color={colors.mu2}>
            из {total}
          </Txt>
        </Txt>
      </Row>
      <Country regions={regions} inkRgb={inkRgb} />
      <View style={[styles.bar, { backgroundColor: `rgba(${inkRgb},0.1)` }]}>
        <View style={[styles.bar, { width: `${barPercent}%`, backgroundColor: colors.acc }]} />
      </View>
      {compact ? null : (
        <Txt kind="note" color={colors.mu2} center>
          {hint}
        </Txt>
      )}
    </Panel>
  );
}

/**
 * Under "evenodd" the ring of an enclosed region, appended to `d`, cuts a hole: Москва keeps its
 * own fill inside Московская область.
 */
const Country = memo(function Country({ regions, inkRgb }: { regions: Set<string>; inkRgb: string }) {
  return (
    <Svg width="100%" height={MAP_BOX.height} viewBox={`0 0 ${MAP_BOX.width} ${MAP_BOX.height}`} aria-hidden>
      <G stroke={`rgba(${inkRgb},0.35)`} strokeWidth={0.3} strokeLinejoin="round">
        {REGION_SHAPES.map(({ n, d }) => (
          <Path
            key={n}
            d={d}
            fillRule="evenodd"
            {...(regions.has(n)
              ? { fill: C.acc, fillOpacity: 0.9 }
              : { fill: `rgba(${inkRgb},0.13)`, fillOpacity: 0.55 })}
          />
        ))}
      </G>
    </Svg>
  );
});

const styles = StyleSheet.create({ bar: { height: 4, borderRadius: 2 } });
