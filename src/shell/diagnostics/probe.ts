import { displayLibraries } from '@/platform/screen/displayLibraries';

type Libraries = typeof displayLibraries;

/** "ok"; "partial" when the library lacks what the test looks for; "fail: …" when it does not load. Never throws. */
export function probe<Name extends keyof Libraries>(
  name: Name,
  test: (library: ReturnType<Libraries[Name]>) => unknown,
): string {
  try {
    return test(displayLibraries[name]() as ReturnType<Libraries[Name]>) ? 'ok' : 'partial';
  } catch (error) {
    return `fail: ${String((error as Error | null)?.message ?? error).slice(0, 60)}`;
  }
}

export const probeAll = () => [
  { name: 'svg', use: 'рисование', result: probe('svg', ({ Svg }) => Svg) },
  { name: 'reanimated', use: 'анимация', result: probe('reanimated', (library) => library.default.View) },
  { name: 'haptics', use: 'вибрация', result: probe('haptics', ({ impactAsync }) => impactAsync) },
  {
    name: 'linear-gradient',
    use: 'градиенты',
    result: probe('linear-gradient', ({ LinearGradient }) => LinearGradient),
  },
  {
    name: 'reanimated',
    use: 'гироскоп',
    result: probe('reanimated', ({ SensorType }) => SensorType.GYROSCOPE),
  },
  { name: 'image', use: 'картинки', result: probe('image', ({ Image }) => Image) },
  { name: 'blur', use: 'размытие', result: probe('blur', ({ canBlur }) => canBlur) },
];
export type ProbeRow = ReturnType<typeof probeAll>[number];
