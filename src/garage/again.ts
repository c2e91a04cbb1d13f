import { openConfirm } from '@/ui/sheets';

/**
 * Before a save is tried again: the first try may have arrived, and only its answer been lost. Whether the rider, who has
 * `one` like it already, wants another.
 */
export const wantsAnother = (one: 'запись' | 'техника' | 'работа' | 'заявка'): Promise<boolean> =>
  openConfirm({
    title: `Такая ${one} уже есть`,
    body: 'Похоже, она сохранилась с прошлой попытки.',
    confirmLabel: 'Добавить ещё одну',
    cancelLabel: 'Не добавлять',
  });
