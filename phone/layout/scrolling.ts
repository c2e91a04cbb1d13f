/*
 * Remembers how far each vertical scroller has moved and moves one on request. scrollDown lays the
 * screen out anew, picks a scroller, stores its new offset and reports it through onScroll;
 * scrolledBy gives the stored offset to others.
 */
import { type Box, layOut } from './boxes';
import { type NativeView } from './nativeViews';

const offsets = new WeakMap<NativeView, number>();

/** How far a view is scrolled down. */
export const scrolledBy = (view: NativeView): number => offsets.get(view) ?? 0;

const scrollersIn = (box: Box): Box[] => [
  ...(/ScrollView$/.test(box.view.type) && !box.view.props.horizontal ? [box] : []),
  ...box.inside.flatMap(scrollersIn),
];
const contentHeight = ({ inside }: Box) => Math.max(0, ...inside.map(({ y, height }) => y + height));

/** Moves what lies on top and has more to show than there is room for. */
export function scrollDown(points: number): void {
  // Outer scrollers are listed before inner ones and modals after the app, so the last match is
  // the one on top.
  const scroller = layOut()
    .flatMap(scrollersIn)
    .findLast((box) => contentHeight(box) > box.height);
  if (!scroller) throw new Error('Nothing scrolls here.');
  const { view, width, height } = scroller;
  // Content of 1000 in a height of 600 stops at 400, even when 350 is moved by 100. Negative
  // points scroll back up, as far as 0.
  const y = Math.max(0, Math.min(scrolledBy(view) + points, contentHeight(scroller) - height));
  offsets.set(view, y);
  view.props.onScroll?.({
    nativeEvent: {
      contentOffset: { x: 0, y },
      contentSize: { width, height: contentHeight(scroller) },
      layoutMeasurement: { width, height },
      zoomScale: 1,
    },
    persist() {},
  });
}
