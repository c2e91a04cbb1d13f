import { StyleSheet } from 'react-native';
import type { Node } from 'yoga-layout/load';

import { phone } from '../phone';
import { type NativeView, shownViews, styleOf, viewsIn } from './nativeViews';
import { measureText, type Printed } from './text';
import { nodeOf, Yoga } from './yoga';

/** A view where the phone puts it. */
export type Box = {
  view: NativeView;
  style: Record<string, any>;
  /** From the corner of the box around it. */
  x: number;
  y: number;
  width: number;
  height: number;
  inside: Box[];
  text?: Printed;
};

const SCROLLER = /ScrollView$/;
const LEAF = /^(Text|TextInput|RNSVGSvgView.*|WebView)$/;

/** What the packages' own components put below a style, and their stand-ins under jest leave out. */
const GIVEN: { to: RegExp; style: (props: NativeView['props'], style: Box['style']) => object }[] = [
  {
    to: SCROLLER,
    style: ({ horizontal }) => ({
      flexGrow: 1,
      flexShrink: 1,
      flexDirection: horizontal ? 'row' : 'column',
      overflow: 'scroll',
    }),
  },
  {
    to: /^TextInput$/, // Android's theme pads it wherever the style does not
    style: (_, { padding, paddingVertical = padding, paddingHorizontal = padding }) => ({
      paddingTop: paddingVertical ?? 10,
      paddingBottom: paddingVertical ?? 11,
      paddingLeft: paddingHorizontal ?? 4,
      paddingRight: paddingHorizontal ?? 4,
    }),
  },
  {
    to: /^ActivityIndicator$/,
    style: ({ size }) => ({ minHeight: size === 'large' ? 36 : size > 0 ? size : 20 }),
  },
  {
    to: /^(RCTRefreshControl|RNSScreenStackHeaderConfig|MLRNMarkerView)$/,
    style: () => ({ position: 'absolute' }),
  },
];

/** Of the views in a scroller, the one that scrolls. */
const contentStyle = ({ horizontal, contentContainerStyle }: NativeView['props']) => ({
  flexDirection: horizontal ? 'row' : 'column',
  ...StyleSheet.flatten(contentContainerStyle),
});

type Plan = {
  node: Node;
  view: NativeView;
  style: Box['style'];
  inside: Plan[];
  print?: (width: number) => Printed;
};

function planOf(view: NativeView, around: NativeView | null, modals: NativeView[]): Plan {
  const own = styleOf(view);
  const style = {
    ...GIVEN.find(({ to }) => to.test(view.type))?.style(view.props, own),
    ...(around && SCROLLER.test(around.type) && view.type === 'View' && contentStyle(around.props)),
    ...own,
    ...(view.isHidden && { display: 'none' }),
  };
  const node = nodeOf(style);
  if (/^Text/.test(view.type)) return { node, view, style, inside: [], print: measureText(node, view) };
  const inside: Plan[] = [];
  for (const child of LEAF.test(view.type) ? [] : viewsIn(view)) {
    if (child.type === 'Modal') modals.push(child);
    else inside.push(planOf(child, view, modals));
  }
  inside.forEach((child, i) => node.insertChild(child.node, i));
  return { node, view, style, inside };
}

/** A line may be wider than its text by what sizes are rounded to. */
const ROUNDING = 0.34;

function boxOf({ node, view, style, inside, print }: Plan): Box {
  const { left: x, top: y, width, height } = node.getComputedLayout();
  const frame = (edge: number) => node.getComputedPadding(edge) + node.getComputedBorder(edge);
  const text = print?.(width - frame(Yoga.EDGE_LEFT) - frame(Yoga.EDGE_RIGHT) + ROUNDING);
  return { view, style, x, y, width, height, inside: inside.map(boxOf), text };
}

/** The app's window, then those of its modals: each is laid out by itself. */
export function layOut(): Box[] {
  const { width, height } = phone.size;
  const windows: Box[] = [];
  const waiting = [{ type: 'View', props: {}, children: shownViews() } as NativeView];
  for (const window of waiting) {
    const plan = planOf({ ...window, type: 'View', props: { style: { width, height } } }, null, waiting);
    plan.node.calculateLayout(width, height, Yoga.DIRECTION_LTR);
    windows.push(boxOf(plan));
    plan.node.freeRecursive();
  }
  return windows;
}

const told = new WeakMap<NativeView, string>();

/** Tells every view its size, once and after each change. */
export function tellSizes(boxes: Box[]): void {
  for (const { view, x, y, width, height, inside } of boxes) {
    const size = [x, y, width, height].join();
    if (view.props.onLayout && told.get(view) !== size) {
      told.set(view, size);
      view.props.onLayout({ nativeEvent: { layout: { x, y, width, height } }, persist() {} });
    }
    tellSizes(inside);
  }
}
