/*
 * Two text styles that the race cards share, an accented heading in capitals and a centred note.
 */
import { Oswald } from '@/ui/Oswald';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

export const Eyebrow = ({ children }: { children: string }) => (
  <Oswald caps size={12} color={C.accTxt}>
    {children}
  </Oswald>
);

export const Footnote = ({ children }: { children: string }) => (
  <Txt kind="note" center>
    {children}
  </Txt>
);
