import { type ReactNode, useState } from 'react';
import { View } from 'react-native';

/** A pane that is only hidden behind another tab, with what is half typed in it. It is mounted when first shown. */
export function Kept({ shown, children }: { shown: boolean; children: ReactNode }) {
  const [wasShown, setWasShown] = useState(shown);
  if (shown && !wasShown) setWasShown(true);
  return wasShown ? <View style={shown ? null : { display: 'none' }}>{children}</View> : null;
}
