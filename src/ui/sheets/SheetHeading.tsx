import { useEffect, useRef } from 'react';
import { Text, type TextProps } from 'react-native';

import { overlay } from '@/platform/screen/overlay';

import { M } from '../theme';

/** The first thing that a screen reader says of a sheet that has just opened. */
export function SheetHeading(props: TextProps) {
  const heading = useRef<Text>(null);
  useEffect(() => {
    // A screen reader passes over what is still on its way into the screen.
    const timer = setTimeout(() => heading.current && overlay.readFrom(heading.current), M.dur.sheet);
    return () => clearTimeout(timer);
  }, []);
  return <Text ref={heading} role="heading" {...props} />;
}
