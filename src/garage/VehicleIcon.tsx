import Svg, { Circle, G, Path, Rect } from 'react-native-svg';

import { type VehicleType } from './records';
import { knownType, vehicleColor } from './vehicleTypes';

type Drawing = { wheels: { xs: number[]; y: number; r: number }; lines: string[] };

// Side views on a grid of 48, the front to the right.
const DRAWINGS: Record<VehicleType, Drawing> = {
  MOTO: {
    wheels: { xs: [10.5, 37.5], y: 35, r: 6.2 },
    lines: [
      'M37.5 35 31.8 16.5', // fork
      'M31.8 16.5 30.6 12.2 26.5 11.5', // handlebar
      'M3.5 18.5 12 21H21L26 17.6 31.8 16.5', // tail, seat, tank
      'M17 21.5 20.5 31H26.5L29 23', // engine cradle
      'M33 20.5Q40 18.5 44.5 23.5', // fender
    ],
  },
  QUAD: {
    wheels: { xs: [11.5, 36.5], y: 35.5, r: 6.5 },
    lines: [
      'M31.5 21 29 12.5M25 13 32.5 11.5', // steering post
      'M27 21H37Q43.5 21.5 44.5 27', // front body
      'M27 21Q22.5 25 17.5 22 15.5 20.5 13 20.5H5.5L3.5 26.5', // seat, rack
      'M20.5 29.5V33.5H27.5V29.5', // footboard
    ],
  },
  BUGGY: {
    wheels: { xs: [11, 37], y: 35.5, r: 6.5 },
    lines: [
      'M9.5 23.5 13.5 11H27L34.5 23M21 11V24', // roll cage
      'M3 23.5H15L19 28', // rear body
      'M29 28 33 23H41L45 26.5', // front body, nose
      'M18 34H30', // sill
    ],
  },
  SNOW: {
    wheels: { xs: [10, 16, 22], y: 32.5, r: 1.2 },
    lines: [
      'M4 23 9 20H20L24 22 31 19.5Q39 21 42.5 28H31', // body
      'M21 21V27.5',
      'M30.5 19.5 27.5 12M24 12.5 30 11', // steering post
      'M35.5 28.5 37 37M30.5 37H41Q44.5 37 45.5 33.5', // strut, ski
    ],
  },
  BIKE: {
    wheels: { xs: [10.5, 37.5], y: 33.5, r: 7.5 },
    lines: [
      'M10.5 33.5 18.5 20H32.5L37.5 33.5H23.5L18.5 20M23.5 33.5 32.5 20', // frame
      'M18.5 20 17 15.5M13.5 15H20.5', // saddle
      'M32.5 20 30.8 13.5H36', // handlebar
    ],
  },
};

type VehicleIconProps = { type?: string | null; size?: number; color?: string | null };

export function VehicleIcon({ type, size = 24, color }: VehicleIconProps) {
  const kind = knownType(type);
  const { wheels, lines } = DRAWINGS[kind];
  return (
    <Svg width={size} height={size} viewBox="0 0 48 48" aria-hidden>
      <G
        fill="none"
        stroke={color || vehicleColor(kind)}
        strokeWidth={3}
        strokeLinecap="round"
        strokeLinejoin="round"
      >
        {kind === 'SNOW' ? <Rect x={4} y={28} width={22} height={9} rx={4.5} /> : null}
        {wheels.xs.map((x) => (
          <Circle key={x} cx={x} cy={wheels.y} r={wheels.r} />
        ))}
        <Path d={lines.join('')} />
      </G>
    </Svg>
  );
}
