/*
 * Draws the readiness gauge as SVG: `gaugeShape` supplies the segments and the needle's tip, and
 * the component adds colours and the thickness of the needle.
 */
import { View } from 'react-native';
import Svg, { Circle, Line, Path } from 'react-native-svg';

import { C } from '@/ui/theme';

import { gaugeShape } from './readiness';

/** A rider's readiness as a small tachometer: `n` of five. */
export function Gauge({ n, w = 24 }: { n: number; w?: number }) {
  const { stroke, centre, segments, height, tip } = gaugeShape(n, w);
  // At 4 the lit segments are still `C.acc`; the full count turns them all green.
  const color = n >= 5 ? C.grn : C.acc;
  // The needle is never thinner than 1.4: a width of 24 gives 1.56, but 20 would give 1.3.
  return (
    <View style={{ width: w, height }}>
      <Svg width={w} height={height}>
        {segments.map(({ path, lit }, i) => (
          <Path
            key={i}
            d={path}
            fill="none"
            stroke={lit ? color : C.text}
            strokeOpacity={lit ? 1 : 0.18}
            strokeWidth={stroke}
          />
        ))}
        <Line
          x1={centre}
          y1={centre}
          x2={tip.x}
          y2={tip.y}
          stroke={C.text}
          strokeWidth={Math.max(1.4, 0.065 * w)}
          strokeLinecap="round"
        />
        <Circle cx={centre} cy={centre} r={0.8 * stroke} fill={C.text} />
      </Svg>
    </View>
  );
}
