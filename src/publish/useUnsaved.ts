import { useEffect } from 'react';

/** Told what the rider would lose by leaving the composer now; null when there is nothing to lose. */
export type OnUnsaved = (warning: string | null) => void;

export function useUnsaved(hasDraft: boolean, publishing: boolean, onUnsaved?: OnUnsaved): void {
  const warning = publishing
    ? 'Загрузка продолжится. Но если она сорвётся, всё придётся собирать заново.'
    : hasDraft
      ? 'Всё, что вы здесь собрали, пропадёт.'
      : null;
  useEffect(() => {
    onUnsaved?.(warning);
    return () => onUnsaved?.(null);
  }, [warning, onUnsaved]);
}
