/*
 * Turns a style object into a Yoga node for the layout. The engine is read from a global while
 * this module loads, so it has to be put there beforehand. A table from style names to setters is
 * built once, also at load, and `nodeOf` applies it to one style at a time; a name that the table
 * lacks has no effect. The nodes share one config.
 */
import type { Config, Node, Yoga as Engine } from 'yoga-layout/load';

export const { Yoga } = (globalThis as unknown as { layout: { Yoga: Engine } }).layout;

const config: Config = Yoga.Config.create();
// With 3, a computed width of 10.2 points is 30.6 pixels, becomes 31 and comes back as 10.33.
config.setPointScaleFactor(3); // the pixels of a point: sizes are rounded to them
config.setErrata(Yoga.ERRATA_ALL); // React Native keeps the old mistakes

type Set = (node: Node, value: any) => void;
const capital = (name: string) => name[0]!.toUpperCase() + name.slice(1);

/** `space-between` of `JUSTIFY` is the engine's `JUSTIFY_SPACE_BETWEEN`. */
const choice =
  (setter: keyof Node, name: string): Set =>
  (node, value: string) =>
    (node[setter] as (value: unknown) => void)(
      Yoga[`${name}_${value.replace('nowrap', 'no-wrap').replace('-', '_').toUpperCase()}` as keyof Engine],
    );
const plain = (name: string): [string, Set] => [
  name,
  (node, value) => (node[`set${capital(name)}` as keyof Node] as (value: unknown) => void)(value),
];

const EDGES = ['Left', 'Top', 'Right', 'Bottom', 'Start', 'End', 'Horizontal', 'Vertical'] as const;
const edges = (
  setter: 'setMargin' | 'setPadding' | 'setPosition' | 'setBorder',
  name: (edge: string) => string,
) =>
  ['', ...EDGES].map((edge): [string, Set] => {
    // The empty name stands for all sides: it gives `EDGE_ALL` under `margin` or `inset`, where
    // 'Left' gives `EDGE_LEFT` under `marginLeft` or `left`.
    const at = Yoga[`EDGE_${edge.toUpperCase() || 'ALL'}` as 'EDGE_ALL'];
    return [name(edge), (node, value) => node[setter](at, value)];
  });

/** What of a style has a say in the layout. */
const SETTERS = new Map<string, Set>([
  ...['width', 'height', 'minWidth', 'minHeight', 'maxWidth', 'maxHeight'].map(plain),
  ...['flex', 'flexGrow', 'flexShrink', 'flexBasis', 'aspectRatio'].map(plain),
  ...edges('setMargin', (edge) => `margin${edge}`),
  ...edges('setPadding', (edge) => `padding${edge}`),
  ...edges('setBorder', (edge) => `border${edge}Width`),
  ...edges('setPosition', (edge) => edge.toLowerCase() || 'inset'),
  ['gap', (node, value) => void node.setGap(Yoga.GUTTER_ALL, value)],
  ['rowGap', (node, value) => void node.setGap(Yoga.GUTTER_ROW, value)],
  ['columnGap', (node, value) => void node.setGap(Yoga.GUTTER_COLUMN, value)],
  ['flexDirection', choice('setFlexDirection', 'FLEX_DIRECTION')],
  ['flexWrap', choice('setFlexWrap', 'WRAP')],
  ['justifyContent', choice('setJustifyContent', 'JUSTIFY')],
  ['alignItems', choice('setAlignItems', 'ALIGN')],
  ['alignSelf', choice('setAlignSelf', 'ALIGN')],
  ['alignContent', choice('setAlignContent', 'ALIGN')],
  ['position', choice('setPositionType', 'POSITION_TYPE')],
  ['display', choice('setDisplay', 'DISPLAY')],
  ['overflow', choice('setOverflow', 'OVERFLOW')],
]);

/**
 * The node lies in the engine's own memory, out of the garbage collector's reach, so freeing it
 * falls to the caller.
 */
export function nodeOf(style: Record<string, any>): Node {
  const node = Yoga.Node.create(config);
  for (const name in style) {
    // Null and undefined count as not given and leave the engine's default, while 0 goes through
    // to its setter.
    if (style[name] !== undefined && style[name] !== null) SETTERS.get(name)?.(node, style[name]);
  }
  return node;
}
