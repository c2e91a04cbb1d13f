import { Button } from '@/ui/controls/Button';
import { Icon } from '@/ui/Icon';
import { Column, Panel, Row, SectionTitle } from '@/ui/layout';
import { Avatar } from '@/ui/media/Avatar';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type ProviderDetail, type ProviderReview } from './records';
import { fmtDate } from './vocabulary';

export const STARS = [1, 2, 3, 4, 5];

const Review = ({ review }: { review: ProviderReview }) => (
  <Panel gap={8}>
    <Row gap={10}>
      <Avatar uri={review.avatarUrl} name={review.userName} />
      <Column grow gap={2}>
        <Txt weight="700" lines={1}>
          {review.userName}
        </Txt>
        <Row accessible role="img" aria-label={`Оценка ${review.rating} из 5`} gap={2}>
          {STARS.map((n) => (
            <Icon key={n} name={n <= review.rating ? 'star' : 'star-outline'} size={13} color={C.gold} />
          ))}
        </Row>
      </Column>
      <Txt kind="caption" color={C.mu2}>
        {fmtDate(review.createdAt)}
      </Txt>
    </Row>
    {review.text ? (
      <Txt kind="bodySm" color={C.mu}>
        {review.text}
      </Txt>
    ) : null}
  </Panel>
);

export function Reviews({ detail, onWrite }: { detail: ProviderDetail; onWrite: () => void }) {
  const { canReview, myReview } = detail;
  const reviews = detail.reviews ?? [];
  const write = (
    <Button small look="tinted" label={myReview ? 'Изменить' : 'Оставить отзыв'} onPress={onWrite} />
  );
  return (
    <Column>
      <SectionTitle right={canReview ? write : null}>{`Отзывы · ${reviews.length}`}</SectionTitle>
      {reviews.map((review) => (
        <Review key={review.id} review={review} />
      ))}
      {reviews.length === 0 ? (
        <Txt kind="bodySm" color={C.mu}>
          Пока нет отзывов.{' '}
          {canReview ? 'Оставьте первый.' : 'Свяжитесь с провайдером — после этого можно оставить отзыв.'}
        </Txt>
      ) : null}
    </Column>
  );
}
