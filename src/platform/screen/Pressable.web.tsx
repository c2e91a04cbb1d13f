import { type Ref } from 'react';
import { Pressable as Plain, type PressableProps, View } from 'react-native';

type Props = PressableProps & { ref?: Ref<View> };

/**
 * The phone's pressable in a browser, which ignores `hitSlop` and lets only tabs and options be "selected": the touch
 * area is a view of its own here, and a button that is chosen is a pressed one.
 */
export function Pressable({ hitSlop, children, ...props }: Props) {
  const { 'aria-selected': selected, 'aria-valuetext': value, ...rest } = props;
  const isButton = (props.role ?? props.accessibilityRole) === 'button';
  const spoken = isButton ? { ...rest, 'aria-pressed': selected } : props;
  const all = typeof hitSlop === 'number' ? hitSlop : 0;
  const {
    top = all,
    bottom = all,
    left = all,
    right = all,
  } = typeof hitSlop === 'object' && hitSlop ? hitSlop : {};
  return (
    <Plain {...spoken}>
      {(state) => (
        <>
          {hitSlop ? (
            <View
              style={{
                position: 'absolute',
                zIndex: -1,
                top: -top,
                bottom: -bottom,
                left: -left,
                right: -right,
              }}
            />
          ) : null}
          {typeof children === 'function' ? children(state) : children}
        </>
      )}
    </Plain>
  );
}
