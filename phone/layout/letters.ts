import { type TextStyle } from 'react-native';

/** What is used of fontkit, which has no types. */
type Font = {
  unitsPerEm: number;
  hhea: { ascent: number; descent: number };
  head: { yMax: number; yMin: number };
  hasGlyphForCodePoint(letter: number): boolean;
  layout(text: string): { advanceWidth: number };
};
const { fontkit } = (globalThis as unknown as { layout: { fontkit: { openSync(path: string): Font } } })
  .layout;

/** By the name that a style gives. Whatever else it names is the phone's own face. */
export const FACES: Record<string, string> = {
  Oswald_600SemiBold: '@expo-google-fonts/oswald/600SemiBold/Oswald_600SemiBold.ttf',
  Oswald_700Bold: '@expo-google-fonts/oswald/700Bold/Oswald_700Bold.ttf',
  BlackOpsOne_400Regular: '@expo-google-fonts/russo-one/400Regular/RussoOne_400Regular.ttf',
  ionicons: '@expo/vector-icons/build/vendor/react-native-vector-icons/Fonts/Ionicons.ttf',
  'extra-icons': '@/ui/icons/ExtraIcons.ttf',
};
/** A phone has these five cuts of it; a weight between two is drawn by the heavier one. */
export const PHONE_FACES = [
  { upTo: 300, file: '@expo-google-fonts/roboto/300Light/Roboto_300Light.ttf' },
  { upTo: 400, file: '@expo-google-fonts/roboto/400Regular/Roboto_400Regular.ttf' },
  { upTo: 500, file: '@expo-google-fonts/roboto/500Medium/Roboto_500Medium.ttf' },
  { upTo: 700, file: '@expo-google-fonts/roboto/700Bold/Roboto_700Bold.ttf' },
  { upTo: 1000, file: '@expo-google-fonts/roboto/900Black/Roboto_900Black.ttf' },
];
const NAMED_WEIGHTS: Record<string, number> = { normal: 400, bold: 700 };

/** A face of the phone or of the app. Lengths are in sizes of the font. */
type Face = {
  width: (text: string) => number;
  height: number;
  /** What Android leaves above the first line and below the last one, where lines have no height of their own. */
  room: number;
};

function openFace(file: string): Face {
  const font = fontkit.openSync(require.resolve(file));
  const { unitsPerEm, hhea, head } = font;
  const widths = new Map<string, number>();

  function measure(text: string): number {
    const all = [...text];
    const own = all.filter((letter) => font.hasGlyphForCodePoint(letter.codePointAt(0)!));
    // An arrow or an emoji comes from another face, and is about as wide as it is high.
    return font.layout(own.join('')).advanceWidth / unitsPerEm + all.length - own.length;
  }

  return {
    width(text) {
      const width = widths.get(text) ?? measure(text);
      widths.set(text, width);
      return width;
    },
    height: (hhea.ascent - hhea.descent) / unitsPerEm,
    room: (Math.max(0, head.yMax - hhea.ascent) + Math.max(0, hhea.descent - head.yMin)) / unitsPerEm,
  };
}

const faces = new Map<string, Face>();

export function faceOf({ fontFamily = '', fontWeight = 400 }: TextStyle): Face {
  const weight = NAMED_WEIGHTS[fontWeight] ?? Number(fontWeight);
  const file = FACES[fontFamily] ?? PHONE_FACES.find(({ upTo }) => weight <= upTo)!.file;
  const face = faces.get(file) ?? openFace(file);
  faces.set(file, face);
  return face;
}
