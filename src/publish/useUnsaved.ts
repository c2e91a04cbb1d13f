import { useDraft } from '@/ui/form/drafts';

/** Has the screen around a composer ask before it is left, as long as that would lose something. */
export const useUnsaved = (hasDraft: boolean, publishing: boolean): void =>
  useDraft(
    hasDraft,
    publishing
      ? 'Загрузка продолжится. Если она сорвётся, всё собранное будет ждать здесь.'
      : 'Всё, что вы здесь собрали, пропадёт.',
  );
