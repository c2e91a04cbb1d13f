import { type Ref } from 'react';
import { Pressable as Plain, type PressableProps, type View } from 'react-native';

import { InRow, isRow } from './inRow';

/** Its texts know whether it is a row. */
export function Pressable(props: PressableProps & { ref?: Ref<View> }) {
  const { style } = props;
  return (
    <InRow value={isRow(typeof style === 'function' ? style({ pressed: false, hovered: false }) : style)}>
      <Plain {...props} />
    </InRow>
  );
}
