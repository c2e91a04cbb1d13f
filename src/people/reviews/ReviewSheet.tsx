import { type ReactNode, useState } from 'react';
import { StyleSheet } from 'react-native';

import { write } from '@/core/api/write';
import { Pressable } from '@/platform/screen/Pressable';
import { fk, FormSheet, Label, TextField } from '@/ui/form';
import { Icon } from '@/ui/Icon';
import { Row } from '@/ui/layout';
import { showToast, useAction } from '@/ui/sheets';
import { C } from '@/ui/theme';

import { STARS } from './Review';

/** A rating of 0 is none yet. */
export type ReviewDraft = { rating: number; text: string; difficulty?: number };

type ReviewSheetProps = {
  /** Where it is posted. */
  path: string;
  placeholder: string;
  /** Null closes the sheet. */
  draft: ReviewDraft | null;
  onChange: (draft: ReviewDraft | null) => void;
  onPublished: () => void;
  /** Between the stars and the comment. */
  children?: ReactNode;
};

/** Writes the rider's review, or replaces it. */
export function ReviewSheet({ path, placeholder, draft, onChange, onPublished, children }: ReviewSheetProps) {
  const [sending, run] = useAction();
  const { rating, text } = draft ?? { rating: 0, text: '' };
  const change = (part: Partial<ReviewDraft>) => onChange(draft && { ...draft, ...part });
  const [hasTyped, setTyped] = useState(false);

  function close() {
    setTyped(false);
    onChange(null);
  }

  async function submitReview() {
    if (!rating) {
      showToast({ text: 'Поставьте оценку — от одной до пяти звёзд', tone: 'danger' });
      return;
    }
    if (await run(() => write.post(path, { ...draft, text: text.trim() }))) {
      close();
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
      changed={hasTyped}
      onClose={close}
    >
      <Label>Оценка</Label>
      <Row role="radiogroup" aria-label="Оценка" gap={2} style={styles.stars}>
        {STARS.map((n) => (
          <Pressable
            key={n}
            role="radio"
            aria-label={`Оценка ${n} из 5`}
            aria-checked={n === rating}
            onPress={() => change({ rating: n })}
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
      {children}
      <TextField
        multiline
        label="Комментарий (необязательно)"
        placeholder={placeholder}
        value={text}
        onChangeText={(typed) => {
          setTyped(true);
          change({ text: typed });
        }}
        inputStyle={fk.inpTall}
      />
    </FormSheet>
  );
}

const styles = StyleSheet.create({
  stars: { marginLeft: -7, marginBottom: 12 },
  star: { width: 48, height: 48, alignItems: 'center', justifyContent: 'center' },
});
