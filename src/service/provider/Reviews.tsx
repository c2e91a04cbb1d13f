import { Review } from '@/people/reviews/Review';
import { Button } from '@/ui/controls/Button';
import { Column, SectionTitle } from '@/ui/layout';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type ProviderDetail } from './records';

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
