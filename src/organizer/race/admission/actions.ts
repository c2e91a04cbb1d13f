import { apiPath } from '@/core/api/apiPath';
import { type Id, sameId, type Sent } from '@/core/api/record';
import { write } from '@/core/api/write';
import { wholeNumber } from '@/core/text/numbers';
import { classLabel, sortClasses } from '@/events/classes';
import { type EventClass } from '@/events/records/race';
import { type Booking } from '@/events/records/registration';
import { type ActionItem, openActions, openPrompt, runAction, showToast } from '@/ui/sheets';

import { askRejectReason } from './rejectReason';

export type Verdict = 'APPROVED' | 'REJECTED';

type Desk = {
  /** undefined while the event could not be read. */
  classes: EventClass[] | undefined;
  load(): Promise<void>;
  /** Runs a work under the card's own lock. */
  work(send: () => Promise<unknown>, options?: { phrase: string }): Promise<unknown>;
};

const refuse = (text: string) => showToast({ text, tone: 'danger' });

export const classOf = (entry: Booking): string => classLabel(entry.class?.name) || '—';

export const saveSticker = ({ id }: Booking, issued: boolean, note: string): Promise<unknown> =>
  write.patch(apiPath`/registrations/${id}/sticker`, { issued, note });

/** What a moderator does to one registration. Nothing changes in the list before the server has answered. */
export function actionsOn(entry: Booking, { classes, load, work }: Desk) {
  const path = apiPath`/registrations/${entry.id}`;
  const name = entry.user?.name || 'Участник';
  async function send<Reply>(to: string, body?: object) {
    const reply = await write.patch<Sent<Reply> | null>(to, body);
    await load();
    return reply;
  }

  function editNumber() {
    const { numberFrom, numberTo } = entry.class ?? {};
    const range =
      numberFrom != null && numberTo != null
        ? ` · класс «${classOf(entry)}», номера ${numberFrom}–${numberTo}`
        : '';
    openPrompt({
      title: 'Стартовый номер',
      body: `${name}${range}. Участник получит уведомление о новом номере.`,
      placeholder: 'Номер',
      initial: entry.startNumber?.toString() ?? '',
      confirmLabel: 'Сохранить',
      multiline: false,
      optional: false,
      maxLength: 4,
      keyboardType: 'number-pad',
      onConfirm(text) {
        const startNumber = wholeNumber(text ?? '') ?? 0;
        if (startNumber <= 0) return refuse('Введите номер — целое число.');
        return runAction(() => send(`${path}/number`, { startNumber }), {
          phrase: 'сохранить номер',
          done: `Номер ${startNumber} сохранён`,
        });
      },
    });
  }

  function classRow({
    id,
    name: code,
    maxRiders,
    registeredCount,
    numberFrom,
    numberTo,
  }: EventClass): ActionItem {
    const label = `«${classLabel(code)}»`;
    const free = maxRiders ? Math.max(0, maxRiders - (registeredCount ?? 0)) : null;
    const numbers = `${numberFrom ?? ''}–${numberTo ?? ''}`;
    const row = { label, icon: 'swap-horizontal' } as const;
    if (free === 0)
      return {
        ...row,
        sub: 'Мест нет',
        tone: 'danger',
        onPress: () => refuse(`В классе ${label} нет мест.`),
      };
    const move = async () => {
      const number = (await send<{ startNumber: number }>(`${path}/class`, { classId: id }))?.startNumber;
      showToast(`Класс ${label}${number ? `, номер ${number}` : ''}`);
    };
    return {
      ...row,
      sub: free ? `Свободных мест: ${free} · номера ${numbers}` : `Номера ${numbers}`,
      onPress: () => work(move, { phrase: 'сменить класс' }),
    };
  }

  function changeClass() {
    if (!classes) {
      void load();
      return refuse('Классы не загрузились. Попробуйте ещё раз.');
    }
    const others = sortClasses(classes).filter(({ id }) => !sameId(id, entry.classId));
    if (others.length === 0) return refuse('В событии нет другого класса.');
    const number = entry.startNumber ? `, №${entry.startNumber}` : '';
    openActions({
      title: 'Сменить класс',
      subtitle: `${name} · сейчас «${classOf(entry)}»${number}. Номер выдастся заново, оплата и документы сохранятся, участник получит уведомление.`,
      items: others.map(classRow),
    });
  }

  return {
    editNumber,
    changeClass,
    admit: () => void work(() => send(`${path}/admit`)),
    reject: () =>
      askRejectReason({
        name: entry.user?.name,
        onReason: (reason) => work(() => send(`${path}/reject`, { reason })),
      }),
    reviewDoc: (documentId: Id, status: Verdict) =>
      send(apiPath`/documents/${documentId}/review`, { status }),
    reviewPaymentDoc: (status: Verdict) => send(`${path}/payment-doc/review`, { status }),

    regMenu: () =>
      openActions({
        title: entry.user?.name || 'Заявка',
        subtitle: `№${entry.startNumber ?? '—'} · «${classOf(entry)}»`,
        items: [
          {
            label: 'Изменить стартовый номер',
            sub: 'В диапазоне класса, участник получит уведомление',
            icon: 'pencil',
            onPress: editNumber,
          },
          {
            label: 'Сменить класс',
            sub: 'Номер выдастся заново, оплата и документы сохранятся',
            icon: 'swap-horizontal',
            onPress: changeClass,
          },
        ],
      }),

    revokeSticker: () =>
      void runAction(() => saveSticker(entry, false, '').then(load), {
        confirm: {
          title: 'Отозвать наклейку?',
          body: `Наклейка №${entry.startNumber ?? ''} будет отмечена как не выданная.`,
          confirmLabel: 'Отозвать',
          tone: 'danger',
        },
      }),
  };
}

export type EntryActions = ReturnType<typeof actionsOn>;
