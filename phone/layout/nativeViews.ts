import { screen } from '@testing-library/react-native';
import { StyleSheet } from 'react-native';

import { type Component } from '../faults/views';

/** A view as React hands it to the phone: the same object for as long as it is shown. */
export type NativeView = {
  tag: 'INSTANCE';
  type: string;
  props: Record<string, any>;
  children: (NativeView | { tag: 'TEXT'; text: string; isHidden: boolean })[];
  /** Behind a `Suspense` that waits. */
  isHidden: boolean;
  /** The component that it belongs to. */
  internalInstanceHandle: Component;
};

/** The views on top of the tree. */
export function shownViews(): NativeView[] {
  // The test renderer's public tree takes ten times as long: it looks for the newest state of each view from the root.
  const { stateNode } = (screen.root as unknown as { _fiber: { stateNode: any } })._fiber;
  return stateNode.rootContainerInstance.children;
}

export const viewsIn = ({ children }: NativeView): NativeView[] =>
  children.filter((child) => child.tag === 'INSTANCE');

const { flatten } = StyleSheet; // under jest, each look into the package costs as much as laying out a view

/** With what an animation has made of it by now. */
export const styleOf = ({ props }: NativeView): Record<string, any> => ({
  ...flatten(props.style),
  ...props.jestAnimatedStyle?.value,
});
