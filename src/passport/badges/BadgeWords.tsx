import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type Badge } from './badge';

/** What a badge is called and given for, wherever it is shown large. */
export const BadgeWords = ({ badge, joke }: { badge: Badge; joke: boolean }) => (
  <>
    <Txt role="heading" kind="title" center>
      {badge.title}
    </Txt>
    <Txt color={C.mu} center>
      {badge.description}
    </Txt>
    {joke && badge.humor ? (
      <Txt kind="bodySm" color={C.mu2} center style={{ fontStyle: 'italic' }}>
        {badge.humor}
      </Txt>
    ) : null}
  </>
);
