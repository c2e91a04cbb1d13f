/*
 * Turns the native views of a drawing back into React elements with SVG tag names. For each view
 * it climbs the component tree to a component that still has its public name and props, then goes
 * on with the views inside.
 */
import { Children, createElement, type ReactElement, type ReactNode } from 'react';

import { type NativeView, viewsIn } from './nativeViews';

type Shape = { type: { displayName?: string }; memoizedProps: Record<string, unknown>; return: Shape };

const isPlain = (value: unknown) => typeof value === 'string' || typeof value === 'number';
const plainOnes = (props: object) =>
  Object.fromEntries(Object.entries(props).filter(([name, value]) => name !== 'children' && isPlain(value)));

/** A drawing for a browser: its components have the names and properties of SVG, which the phone's views have lost. */
export function drawingOf(view: NativeView): ReactNode {
  let shape = view.internalInstanceHandle.return as unknown as Shape;
  // Names that start with RNSVG belong to the native side, so the climb passes them. A component
  // called LinearGradient ends it and becomes the tag linearGradient.
  while (!shape.type.displayName || /^RNSVG/.test(shape.type.displayName)) shape = shape.return;
  const { type, memoizedProps } = shape;
  const name = type.displayName!;
  // A gradient's stops are taken from its children property and put in as elements of their own.
  const stops = /Gradient$/.test(name) ? (memoizedProps.children as ReactNode) : null;
  return createElement(
    name[0]!.toLowerCase() + name.slice(1),
    plainOnes(memoizedProps),
    ...Children.toArray(stops).map((stop) =>
      createElement('stop', plainOnes((stop as ReactElement<object>).props)),
    ),
    ...viewsIn(view).map(drawingOf),
  );
}
