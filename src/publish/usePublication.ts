import { useCallback, useEffect, useState } from 'react';
import { AppState } from 'react-native';

import { useGoBack } from '@/core/links/goBack';
import { useStore } from '@/core/state/store';
import { useLatest } from '@/core/state/useLatest';
import { showToast } from '@/ui/sheets';

import { type Attempt, newPublication, NOT_PUBLISHED } from './publication';
import { type Kind, newPlace, type Unpublished } from './unpublished';
import { useWhileShown } from './useWhileShown';

/** What the app's end has left of a draft, if anything, and whether its files are all there. */
export type Revived<Draft> = { draft: Draft | null; isWhole: boolean };

type Composer<Draft> = {
  /** All that it holds; null for nothing. */
  draft: Draft | null;
  /** Whether what an earlier composer held belongs into this one. */
  fits?: (draft: Draft) => boolean;
  revive: (left: Unpublished<Draft>) => Promise<Revived<Draft>>;
  /** Puts a draft into the fields; null empties them. */
  fill: (draft: Draft | null) => void;
  onDone?: () => void;
};

/** «Создать» opens with posts. */
const TAB: Record<Kind, string> = { post: '', story: ', во вкладке «История»' };

const tellWaiting = (kind: Kind) =>
  showToast({ text: `${NOT_PUBLISHED}. Всё собранное ждёт в «Создать»${TAB[kind]}.`, tone: 'danger' });

/**
 * A composer's publication. It goes on when the composer is left; its end then closes nothing. What the app's end has
 * interrupted stands in the next composer.
 */
export function usePublication<Draft>(kind: Kind, composer: Composer<Draft>) {
  const { draft, onDone } = composer;
  const [{ publication, place }] = useState(() => {
    const publication = newPublication(`${kind}-upload`);
    const place = newPlace<Draft>(kind);
    publication.state.subscribe(place.save); // also when the composer has been left
    return { publication, place };
  });
  const goBack = useGoBack();
  const isShown = useWhileShown();

  const latest = useLatest(composer);
  const takeUp = useCallback(
    async (found?: Unpublished<Draft>) => {
      const revived = found && (await latest.current.revive(found));
      if (!found || !isShown() || latest.current.draft || !place.take(found)) return;
      if (!revived?.draft) {
        place.hold(null);
        return showToast({ text: 'Файлы, которые вы не успели опубликовать, не сохранились', tone: 'info' });
      }
      const { fill } = latest.current;
      fill(revived.draft);
      function clear() {
        if (publication.state.get().busy) return;
        if (isShown()) fill(null);
        else place.end(); // the toast outlasts its composer
      }
      showToast({
        text: `Здесь то, что вы не успели опубликовать${revived.isWhole ? '' : '. Сохранились не все файлы'}`,
        tone: 'info',
        action: { label: 'Очистить', onPress: clear },
      });
    },
    [publication, place, latest, isShown],
  );
  useEffect(() => {
    void place.find((left) => latest.current.fits?.(left) ?? true).then(takeUp);
    return () => {
      const { busy, error } = publication.state.get();
      if (busy || !place.isOwn()) return;
      // In mid-ride Android closes the window alone, and the app lives on: nobody has left the composer.
      if (AppState.currentState === 'background') place.leave();
      else if (!error && !place.hasWaited()) place.end();
      else if (place.leave() && error) tellWaiting(kind); // it may have failed while its rider read that it would wait
    };
  }, [kind, takeUp, publication, place, latest]);
  useEffect(() => place.hold(draft));

  async function start(fileCount: number, steps: (attempt: Attempt) => Promise<unknown>) {
    place.noteTry();
    const before = { ...place.earlier(), note: place.noteBefore, noteSent: place.noteSent };
    const end = await publication.run(fileCount, steps, before);
    const isGivenUp = end === 'cancelled' && !isShown() && !place.hasWaited();
    if (end === 'published' || isGivenUp) place.end();
    // Without the composer there is nothing else to tell how it went.
    if (end === 'published') {
      // The server had it all when the press came.
      if (publication.state.get().cancelling) showToast('Отменить не успели: уже опубликовано');
      else if (!isShown()) showToast('Опубликовано');
      if (isShown()) (onDone ?? goBack)();
    } else if (!isShown()) {
      place.leave();
      if (end === 'failed' && place.isOwn()) tellWaiting(kind);
    }
  }

  const state = useStore(publication.state);
  return { ...state, hasWaited: place.hasWaited(), start, cancelUpload: publication.cancel };
}
