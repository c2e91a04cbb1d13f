import { useDraft } from '@/ui/form/drafts';

import { type PublicationState } from './publication';

type Publication = Pick<PublicationState, 'busy' | 'error'> & { hasWaited: boolean };

function lossOf({ busy, error, hasWaited }: Publication) {
  if (busy) return 'Загрузка продолжится. Если она сорвётся, всё собранное будет ждать здесь.';
  // What has failed, or has waited before, waits without a question.
  return error || hasWaited ? undefined : 'Всё, что вы здесь собрали, пропадёт.';
}

/** Has the screen around a composer ask before it is left, as long as that would lose something. */
export const useUnsaved = (hasDraft: boolean, publication: Publication): void =>
  useDraft(hasDraft, lossOf(publication));
