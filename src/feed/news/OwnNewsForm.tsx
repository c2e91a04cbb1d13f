/*
 * Lets an administrator write and publish a news item from a panel that opens under a button. The
 * typed texts become the request body, which is sent through an arrival check that can look in the
 * feed for the item. After success the feed is marked dirty and the form is emptied and closed;
 * after a failure the texts stay for another try.
 */
import { useState } from 'react';

import { arrivals } from '@/core/api/arrived';
import { readFresh } from '@/core/api/readFresh';
import { listOf } from '@/core/api/record';
import { write } from '@/core/api/write';
import { Button } from '@/ui/controls/Button';
import { useDraft } from '@/ui/form/drafts';
import { TextField } from '@/ui/form/fields';
import { GrowInput } from '@/ui/form/GrowInput';
import { fk } from '@/ui/form/styles';
import { Panel } from '@/ui/layout';
import { showToast, useAction } from '@/ui/sheets';
import { another } from '@/ui/sheets/another';

import { type FeedPage, postsOf } from '../records';
import { markFeedDirty } from '../state';

/**
 * The starting and the cleared state at once. Its keys are also the names of the request's fields,
 * so renaming one changes what is sent.
 */
const EMPTY = { title: '', summary: '', fullText: '', imagePrompt: '' };

/** An administrator's own news item. It is no draft: it goes straight into the feed. */
export function OwnNewsForm() {
  // Kept apart from the texts: folding the panel loses nothing, and the draft still counts as
  // unsaved.
  const [isOpen, setOpen] = useState(false);
  const [texts, setTexts] = useState(EMPTY);
  const [publishing, run] = useAction();
  // Passed as an initializer, so arrivals runs at mounting and the same function serves repeated
  // attempts.
  const [arrived] = useState(arrivals);
  // Spaces alone are not worth a warning.
  useDraft(
    Object.values(texts).some((text) => text.trim() !== ''),
    'Ваша новость пропадёт.',
  );
  // Fields are locked while publishing, because success clears them and would take later typing
  // with it.
  const field = (name: keyof typeof EMPTY, placeholder: string) => ({
    placeholder,
    'aria-label': placeholder,
    value: texts[name],
    readOnly: publishing,
    // Builds on the latest state, so a change to one field cannot bring back an old value of
    // another.
    onChangeText: (text: string) => setTexts((now) => ({ ...now, [name]: text })),
  });

  function createNews() {
    // A blank field becomes undefined, which JSON leaves out: a summary of two spaces is not sent
    // at all.
    const body = Object.fromEntries(
      Object.entries(texts).map(([name, text]) => [name, text.trim() || undefined]),
    );
    if (!body.title) return showToast('Нужен заголовок');
    const done = `Новость уже в ленте${body.imagePrompt ? ' (обложка сгенерирована)' : ' (без обложки)'}`;
    void run(
      async () => {
        // If this throws, the lines after it are skipped, and the form keeps its texts.
        await arrived({
          what: body,
          send: () => write.post('/admin/news/create', body),
          // A published item is found in the feed only, as a post of the official account.
          read: async () => postsOf(listOf((await readFresh<FeedPage>('/feed?limit=15')).items)),
          // The caption has to contain the title or the summary. A summary left blank is skipped
          // by the check on text, and a post without a newsId does not count.
          isIt: ({ newsId, caption }) =>
            newsId && [body.title, body.summary].some((text) => text && caption?.includes(text)),
          wantsAnother: another('новость'),
        });
        markFeedDirty();
        setTexts(EMPTY);
        setOpen(false);
      },
      { done },
    );
  }

  return (
    <>
      <Button
        look="plain"
        icon={isOpen ? 'chevron-down' : 'add'}
        label="Своя новость"
        onPress={() => setOpen(!isOpen)}
      />
      {isOpen ? (
        <Panel gap={0}>
          <TextField {...field('title', 'Заголовок *')} />
          <GrowInput
            {...field('summary', 'Анонс для карточки (2-3 предложения)')}
            minHeight={64}
            style={fk.inp}
          />
          <GrowInput
            {...field('fullText', 'Полный текст (абзацы через пустую строку)')}
            minHeight={130}
            style={fk.inp}
          />
          <GrowInput
            {...field('imagePrompt', 'Промпт обложки для ИИ (пусто = без обложки)')}
            minHeight={64}
            style={fk.inp}
          />
          <Button
            icon="paper-plane"
            label={publishing ? 'Публикуем…' : 'Опубликовать'}
            busy={publishing}
            disabled={publishing}
            onPress={createNews}
          />
        </Panel>
      ) : null}
    </>
  );
}
