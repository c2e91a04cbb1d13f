import { StyleSheet } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { api } from '@/core/api/client';
import { type Id } from '@/core/api/record';
import { Pressable } from '@/platform/screen/Pressable';
import { fk, FormSheet, Label, TextField } from '@/ui/form';
import { Icon } from '@/ui/Icon';
import { Row } from '@/ui/layout';
import { showToast, useAction } from '@/ui/sheets';
import { C } from '@/ui/theme';

import { STARS } from './Reviews';

/** A rating of 0 is none yet. */
export type ReviewDraft = { rating: number; text: string };

type ReviewSheetProps = {
  providerId: Id;
  /** Null closes the sheet. */
  draft: ReviewDraft | null;
  onChange: (draft: ReviewDraft | null) => void;
  onPublished: () => void;
};

/** Writes the rider's review, or replaces it. */
export function ReviewSheet({ providerId, draft, onChange, onPublished }: ReviewSheetProps) {
  const [sending, run] = useAction();
  const { rating, text } = draft ?? { rating: 0, text: '' };

  async function submitReview() {
    if (!rating) {
      showToast({ text: 'Поставьте оценку — от одной до пяти звёзд', tone: 'danger' });
      return;
    }
    if (await run(() => api.post(apiPath`/providers/${providerId}/reviews`, { rating, text: text.trim() }))) {
      onChange(null);
      onPublished();
    }
  }

  return (
    <FormSheet
      visible={draft !== null}
      title="Ваш отзыв"
      submitLabel="Опубликовать отзыв"
      busy={sending}
      onSubmit={submitReview}
      onClose={() => onChange(null)}
    >
      <Label>Оценка</Label>
      <Row role="radiogroup" aria-label="Оценка" gap={2} style={styles.stars}>
        {STARS.map((n) => (
          <Pressable
            key={n}
            role="radio"
            aria-label={`Оценка ${n} из 5`}
            aria-checked={n === rating}
            onPress={() => onChange({ rating: n, text })}
            style={styles.star}
          >
            <Icon
              name={n <= rating ? 'star' : 'star-outline'}
              size={34}
              color={n <= rating ? C.gold : C.mu2}
            />
          </Pressable>
        ))}
      </Row>
      <TextField
        multiline
        label="Комментарий (необязательно)"
        placeholder="Как прошёл выезд / услуга?"
        value={text}
        onChangeText={(typed) => onChange({ rating, text: typed })}
        inputStyle={fk.inpTall}
      />
    </FormSheet>
  );
}

const styles = StyleSheet.create({
  stars: { marginLeft: -7, marginBottom: 12 },
  star: { width: 48, height: 48, alignItems: 'center', justifyContent: 'center' },
});
