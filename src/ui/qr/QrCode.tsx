/*
 * Draws a text as a QR code of `size` points. The side and path come from qrSymbol in modules,
 * margin included, and the viewBox scales them.
 */
import { useMemo } from 'react';
import { View } from 'react-native';
import Svg, { Path, Rect } from 'react-native-svg';

import { qrSymbol } from './symbol';

type QrCodeProps = { value?: string | null; size?: number; color?: string };

/** Dark on white in both appearances: cameras read no other. */
export function QrCode({ value, size = 200, color = '#1a1d24' }: QrCodeProps) {
  // Encodes again only when `value` changes; null and undefined are encoded as an empty text.
  const { side, path } = useMemo(() => qrSymbol(value ?? ''), [value]);
  return (
    <View accessible role="img" aria-label="QR-код" style={{ width: size, height: size }}>
      <Svg width={size} height={size} viewBox={`0 0 ${side} ${side}`}>
        <Rect width={side} height={side} rx={1.2} fill="#ffffff" />
        <Path d={path} fill={color} />
      </Svg>
    </View>
  );
}
