import { type ReactNode } from 'react';
import { type PressableProps, type PressableStateCallbackType } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';

import { Column } from '../layout';

type MaybeButtonProps = Omit<PressableProps, 'onPress' | 'children'> & {
  onPress?: (() => void) | null | false;
  children: ReactNode;
};

const AT_REST = { pressed: false } as PressableStateCallbackType;

/** A button where there is something to press, and else a plain view with the same label: not a "disabled" button. */
export function MaybeButton({ onPress, role = 'button', style, children, ...button }: MaybeButtonProps) {
  if (onPress) {
    return (
      <Pressable {...button} role={role} onPress={() => onPress()} style={style}>
        {children}
      </Pressable>
    );
  }
  return (
    <Column
      gap={0}
      accessible
      aria-label={button['aria-label']}
      style={typeof style === 'function' ? style(AT_REST) : style}
    >
      {children}
    </Column>
  );
}
