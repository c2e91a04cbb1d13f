import { useEffect, useRef } from 'react';
import { Text, type TextProps } from 'react-native';

import { overlay } from '@/platform/screen/overlay';

/** The first thing that a screen reader says of a sheet that has just opened. */
export function SheetHeading(props: TextProps) {
  const heading = useRef<Text>(null);
  useEffect(() => {
    if (heading.current) overlay.readFrom(heading.current);
  }, []);
  return <Text ref={heading} role="heading" {...props} />;
}
