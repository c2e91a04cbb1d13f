import { memo, type ReactNode, useState } from 'react';
import { View } from 'react-native';

type KeptProps = { shown: boolean; children: ReactNode };

/** Not drawn anew by every key that is pressed in another pane. */
const Content = memo(
  function Content({ children }: KeptProps) {
    return children;
  },
  (_before, { shown }) => !shown,
);

/** What is only hidden, behind another tab or folded, with what is half typed in it. It is mounted when first shown. */
export function Kept({ shown, children }: KeptProps) {
  const [wasShown, setWasShown] = useState(shown);
  if (shown && !wasShown) setWasShown(true);
  return wasShown ? (
    <View style={shown ? null : { display: 'none' }}>
      <Content shown={shown}>{children}</Content>
    </View>
  ) : null;
}
