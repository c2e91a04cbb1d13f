import { displayLibraries } from '@/platform/screen/displayLibraries';

type Libraries = typeof displayLibraries;

/** "ok"; "partial" when the library lacks what the test looks for; "fail: …" when it does not load. Never rejects. */
export async function probe<Name extends keyof Libraries>(
  name: Name,
  test: (library: ReturnType<Libraries[Name]>) => unknown,
): Promise<string> {
  try {
    return (await test(displayLibraries[name]() as ReturnType<Libraries[Name]>)) ? 'ok' : 'partial';
  } catch (error) {
    return `fail: ${String((error as Error | null)?.message ?? error).slice(0, 60)}`;
  }
}

export const probeAll = async () => [
  { name: 'svg', use: 'рисование', result: await probe('svg', ({ Svg }) => Svg) },
  {
    name: 'reanimated',
    use: 'анимация',
    result: await probe('reanimated', (library) => library.default.View),
  },
  { name: 'haptics', use: 'вибрация', result: await probe('haptics', ({ impactAsync }) => impactAsync) },
  {
    name: 'linear-gradient',
    use: 'градиенты',
    result: await probe('linear-gradient', ({ LinearGradient }) => LinearGradient),
  },
  {
    name: 'sensors',
    use: 'гироскоп',
    result: await probe('sensors', ({ hasGyroscope }) => hasGyroscope()),
  },
  { name: 'image', use: 'картинки', result: await probe('image', ({ Image }) => Image) },
  { name: 'blur', use: 'размытие', result: await probe('blur', ({ canBlur }) => canBlur) },
];
export type ProbeRow = Awaited<ReturnType<typeof probeAll>>[number];
