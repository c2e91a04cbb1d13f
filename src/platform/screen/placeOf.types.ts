import { type LayoutChangeEvent } from 'react-native';

/** Of a view's `onLayout`: a function that says where the view stands in its parent now. */
export type PlaceOf = (event: LayoutChangeEvent) => () => { x: number; y: number };
