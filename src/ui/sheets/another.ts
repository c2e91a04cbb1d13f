import { openConfirm } from './requests';

const SHE = { such: 'Такая', saved: 'она сохранилась', more: 'ещё одну' };
const HE = { such: 'Такой', saved: 'он сохранился', more: 'ещё один' };
const IT = { such: 'Такое', saved: 'оно сохранилось', more: 'ещё одно' };

const MADE = {
  запись: SHE,
  техника: SHE,
  работа: SHE,
  заявка: SHE,
  новость: SHE,
  точка: SHE,
  копия: SHE,
  публикация: SHE,
  история: SHE,
  штраф: HE,
  проезд: HE,
  товар: HE,
  комментарий: HE,
  сообщество: IT,
};

/**
 * For the `wantsAnother` of `arrived`. The first try of a save has arrived, and only its answer was lost: whether the
 * rider, who has one like it already, wants another.
 */
export const another =
  (one: keyof typeof MADE) =>
  (isCorrected: boolean): Promise<boolean> => {
    const { such, saved, more } = MADE[one];
    return openConfirm({
      title: `${such} ${one} уже есть`,
      body: `Похоже, ${saved} с прошлой попытки${isCorrected ? ', без последних исправлений' : ''}.`,
      confirmLabel: `Добавить ${more}`,
      cancelLabel: 'Не добавлять',
    });
  };
