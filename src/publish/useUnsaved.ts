import { useDraft } from '@/ui/form/drafts';

/** Has the screen around a composer ask before it is left, as long as that would lose something. */
export const useUnsaved = (hasDraft: boolean, publishing: boolean): void =>
  useDraft(
    hasDraft,
    publishing
      ? 'Загрузка продолжится. Но если она сорвётся, всё придётся собирать заново.'
      : 'Всё, что вы здесь собрали, пропадёт.',
  );
