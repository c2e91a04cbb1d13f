import { useState } from 'react';

import { write as send } from '@/core/api/write';
import { diffOf } from '@/maps/difficulty';
import { Review } from '@/people/reviews/Review';
import { type ReviewDraft, ReviewSheet } from '@/people/reviews/ReviewSheet';
import { Button } from '@/ui/controls/Button';
import { Label } from '@/ui/form';
import { Column, SectionTitle } from '@/ui/layout';
import { runAction } from '@/ui/sheets';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type CommunityTrackDetail } from '../records';
import { LevelChips } from './LevelChips';

type TrackReviewsProps = {
  /** The track's own, on the server. */
  path: string;
  detail: CommunityTrackDetail;
  reload: () => Promise<void>;
};

function Level({ level }: { level?: number | null }) {
  const known = diffOf(level);
  return known ? (
    <Txt kind="caption" color={known.color}>
      {known.label}
    </Txt>
  ) : null;
}

/** Only who has ridden the track may review it. */
export function TrackReviews({ path, detail, reload }: TrackReviewsProps) {
  const { track, reviews, canReview, myReview } = detail;
  const [draft, setDraft] = useState<ReviewDraft | null>(null);
  const write = () =>
    setDraft({
      rating: myReview?.rating ?? 0,
      difficulty: myReview?.difficulty || undefined,
      text: myReview?.text ?? '',
    });
  const markRode = () => void runAction(() => send.post(`${path}/ride`).then(reload));
  const action = canReview ? (
    <Button small look="tinted" label={myReview ? 'Изменить' : 'Оставить отзыв'} onPress={write} />
  ) : (
    <Button small look="tinted" icon="checkmark" label="Я проехал" onPress={markRode} />
  );

  return (
    <Column>
      <SectionTitle right={action}>{`Отзывы · ${track?.reviews ?? 0}`}</SectionTitle>
      {reviews?.length ? (
        reviews.map((review) => (
          <Review key={review.id} review={review} beside={<Level level={review.difficulty} />} />
        ))
      ) : (
        <Txt kind="bodySm" color={C.mu}>
          Пока нет отзывов. Проедьте трек и оставьте первый.
        </Txt>
      )}
      <ReviewSheet
        path={`${path}/reviews`}
        placeholder="Как трасса? Опасности, состояние…"
        draft={draft}
        onChange={setDraft}
        onPublished={reload}
      >
        <Label>Сложность (по-вашему)</Label>
        <LevelChips
          value={draft?.difficulty}
          onChange={(difficulty) => setDraft(draft && { ...draft, difficulty })}
        />
      </ReviewSheet>
    </Column>
  );
}
