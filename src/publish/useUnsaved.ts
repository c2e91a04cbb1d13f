import { useDraft } from '@/ui/form/drafts';

import { type PublicationState } from './publication';

function lossOf({ busy, error }: Pick<PublicationState, 'busy' | 'error'>) {
  if (busy) return 'Загрузка продолжится. Если она сорвётся, всё собранное будет ждать здесь.';
  return error ? undefined : 'Всё, что вы здесь собрали, пропадёт.'; // what has failed waits without a question
}

/** Has the screen around a composer ask before it is left, as long as that would lose something. */
export const useUnsaved = (hasDraft: boolean, publication: Pick<PublicationState, 'busy' | 'error'>): void =>
  useDraft(hasDraft, lossOf(publication));
