import { type ReactNode } from 'react';

import { type Sent } from '@/core/api/record';
import { formatDate } from '@/core/time/dates';
import { Icon } from '@/ui/Icon';
import { Column, Panel, Row } from '@/ui/layout';
import { Avatar } from '@/ui/media/Avatar';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

export const STARS = [1, 2, 3, 4, 5];

type ReviewProps = {
  review: Sent<{ userName: string; avatarUrl: string; rating: number; text: string; createdAt: string }>;
  /** Behind the stars. */
  beside?: ReactNode;
};

/** What a rider has said of a provider or of a track. */
export function Review({ review: { userName, avatarUrl, rating, text, createdAt }, beside }: ReviewProps) {
  const writtenAt = Date.parse(createdAt ?? '');
  return (
    <Panel gap={8}>
      <Row gap={10}>
        <Avatar uri={avatarUrl} name={userName} size={34} />
        <Column grow gap={2}>
          <Txt weight="700" lines={1}>
            {userName}
          </Txt>
          <Row>
            <Row accessible role="img" aria-label={`Оценка ${rating ?? 0} из 5`} gap={2}>
              {STARS.map((n) => (
                <Icon key={n} name={n <= (rating ?? 0) ? 'star' : 'star-outline'} size={13} color={C.gold} />
              ))}
            </Row>
            {beside}
          </Row>
        </Column>
        <Txt kind="caption" color={C.mu2}>
          {writtenAt ? formatDate(writtenAt, { day: 'numeric', month: 'short' }) : ''}
        </Txt>
      </Row>
      {text ? (
        <Txt kind="bodySm" color={C.mu}>
          {text}
        </Txt>
      ) : null}
    </Panel>
  );
}
