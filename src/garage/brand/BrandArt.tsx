import { Image } from 'react-native';
import Svg, { Path } from 'react-native-svg';

import { artOf, artSide } from './brands';

type BrandArtProps = { brand: string; height?: number; width?: number };

/** A maker's logo alone. `brand` is its key. */
export function BrandArt({ brand, height = 30, width }: BrandArtProps) {
  const art = artOf(brand);
  if (!art) return null;
  const box = { width: width ?? artSide(height * art.ratio), height };
  if ('source' in art) return <Image aria-hidden source={art.source} resizeMode="contain" style={box} />;
  return (
    <Svg aria-hidden {...box} viewBox={art.viewBox}>
      {art.shapes.map(({ d, fill }, i) => (
        <Path key={i} d={d} fill={fill} />
      ))}
    </Svg>
  );
}
