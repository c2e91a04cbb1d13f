import { useId } from 'react';
import { StyleSheet, View } from 'react-native';
import Svg, { Circle, LinearGradient, Path, Rect, Stop } from 'react-native-svg';

import { Icon } from '@/ui/Icon';
import { C } from '@/ui/theme';

// The networks' marks that the icon font lacks, on a grid of 24 units.

export type MarkProps = { size: number; color: string };

const box = (size: number) => ({ width: size, height: size, viewBox: '0 0 24 24' });
const LINE = { fill: 'none', strokeLinecap: 'round', strokeLinejoin: 'round' } as const;

// These two outlines are from Simple Icons (CC0): a whole font of brands would weigh 200 KB.
const TELEGRAM =
  'M11.944 0A12 12 0 0 0 0 12a12 12 0 0 0 12 12 12 12 0 0 0 12-12A12 12 0 0 0 12 0a12 12 0 0 0-.056 0zm4.962 7.224c.1-.002.321.023.465.14a.506.506 0 0 1 .171.325c.016.093.036.306.02.472-.18 1.898-.962 6.502-1.36 8.627-.168.9-.499 1.201-.82 1.23-.696.065-1.225-.46-1.9-.902-1.056-.693-1.653-1.124-2.678-1.8-1.185-.78-.417-1.21.258-1.91.177-.184 3.247-2.977 3.307-3.23.007-.032.014-.15-.056-.212s-.174-.041-.249-.024c-.106.024-1.793 1.14-5.061 3.345-.48.33-.913.49-1.302.48-.428-.008-1.252-.241-1.865-.44-.752-.245-1.349-.374-1.297-.789.027-.216.325-.437.893-.663 3.498-1.524 5.83-2.529 6.998-3.014 3.332-1.386 4.025-1.627 4.476-1.635z';
const ODNOKLASSNIKI =
  'M12 0a6.2 6.2 0 0 0-6.194 6.195 6.2 6.2 0 0 0 6.195 6.192 6.2 6.2 0 0 0 6.193-6.192A6.2 6.2 0 0 0 12.001 0zm0 3.63a2.567 2.567 0 0 1 2.565 2.565 2.568 2.568 0 0 1-2.564 2.564 2.568 2.568 0 0 1-2.565-2.564 2.567 2.567 0 0 1 2.565-2.564zM6.807 12.6a1.814 1.814 0 0 0-.91 3.35 11.611 11.611 0 0 0 3.597 1.49l-3.462 3.463a1.815 1.815 0 0 0 2.567 2.566L12 20.066l3.405 3.403a1.813 1.813 0 0 0 2.564 0c.71-.709.71-1.858 0-2.566l-3.462-3.462a11.593 11.593 0 0 0 3.596-1.49 1.814 1.814 0 1 0-1.932-3.073 7.867 7.867 0 0 1-8.34 0c-.318-.2-.674-.29-1.024-.278z';

export const TelegramMark = ({ size, color }: MarkProps) => (
  <Svg {...box(size - 2)}>
    <Path d={TELEGRAM} fill={color} />
  </Svg>
);

export const OkMark = ({ size, color }: MarkProps) => (
  <Svg {...box(size - 2)}>
    <Path d={ODNOKLASSNIKI} fill={color} />
  </Svg>
);

export function MaxMark({ size }: MarkProps) {
  const id = useId();
  return (
    <Svg {...box(size + 2)}>
      <LinearGradient id={id} x1={0} y1={0} x2={1} y2={1}>
        <Stop offset={0} stopColor="#2787f5" />
        <Stop offset={1} stopColor="#7b4dff" />
      </LinearGradient>
      <Rect x={1} y={1} width={22} height={22} rx={7} fill={`url(#${id})`} />
      <Path d="M7 16.5v-9l5 5.5 5-5.5v9" stroke="#fff" strokeWidth={2.2} {...LINE} />
    </Svg>
  );
}

export const RutubeMark = ({ size, color }: MarkProps) => (
  <Svg {...box(size + 2)}>
    <Rect x={1} y={1} width={22} height={22} rx={6.5} fill={color} />
    <Path d="M9.5 7.5 17 12l-7.5 4.5z" fill={C.bg} />
  </Svg>
);

export const DzenMark = ({ size, color }: MarkProps) => (
  <Svg {...box(size + 2)}>
    <Circle cx={12} cy={12} r={10.4} fill={color} />
    <Path d="M8.5 8h7l-7 8h7" stroke={C.bg} strokeWidth={2} {...LINE} />
  </Svg>
);

export const VkVideoMark = ({ size, color }: MarkProps) => (
  <View style={[styles.centred, { width: size + 2, height: size + 2 }]}>
    <Icon name="logo-vk" size={size - 3} color={color} />
    <View style={[styles.centred, styles.disc]}>
      <Icon name="play" size={8} color={color} />
    </View>
  </View>
);

const styles = StyleSheet.create({
  centred: { alignItems: 'center', justifyContent: 'center' },
  disc: {
    position: 'absolute',
    right: -2,
    bottom: -2,
    width: 12,
    height: 12,
    borderRadius: 6,
    backgroundColor: C.bg2,
  },
});
