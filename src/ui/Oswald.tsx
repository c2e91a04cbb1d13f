import { useFonts } from 'expo-font';
import { type ComponentProps } from 'react';

import { Txt } from './Txt';

const FACES = {
  Oswald_600SemiBold: require('@expo-google-fonts/oswald/600SemiBold/Oswald_600SemiBold.ttf'),
  Oswald_700Bold: require('@expo-google-fonts/oswald/700Bold/Oswald_700Bold.ttf'),
};

const CAPS = { textTransform: 'uppercase', letterSpacing: 0.6 } as const;

type OswaldProps = Omit<ComponentProps<typeof Txt>, 'kind' | 'weight'> & {
  size: number;
  bold?: boolean;
  caps?: boolean;
};

/** Titles, prices and facts of an event: a narrow display face, and the system's heavy one until that has loaded. */
export function Oswald({ size, bold, caps, style, ...text }: OswaldProps) {
  const [loaded] = useFonts(FACES);
  const face = loaded ? { fontFamily: bold ? 'Oswald_700Bold' : 'Oswald_600SemiBold' } : null;
  return (
    <Txt
      maxFontSizeMultiplier={1.3}
      {...text}
      // With a weight of its own Android would look for another cut of the face, and fall back to the system's.
      weight={loaded ? 'normal' : '800'}
      style={[{ fontSize: size, lineHeight: Math.round(size * 1.28) }, face, caps && CAPS, style]}
    />
  );
}
