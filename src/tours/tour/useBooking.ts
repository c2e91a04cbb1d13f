import { useState } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { type ApiError } from '@/core/api/error';
import { type Sent } from '@/core/api/record';
import { write } from '@/core/api/write';
import { dotted } from '@/core/text/names';
import { type EventScreenContext } from '@/events/context/context';
import { docLabel } from '@/events/page/documents';
import { runAction, showToast } from '@/ui/sheets';

import { askToWithdraw, sendBooking, tellJoined, useJoining } from '../page/joining';
import { offerOf } from './offer';

export const UNDER_REVIEW =
  'Организатор рассмотрит заявку и направит уведомление. После подтверждения откроется оплата.';
export const WHEN_FREED =
  'При освобождении места заявка будет направлена организатору автоматически, с выбранными услугами. Вы получите уведомление.';

export const waitingText = (position?: number | null): string =>
  dotted('Вы в листе ожидания', position && `позиция ${position}`);

/** The extras that the rider has ticked, and what he can do about a place. */
export function useBooking(ctx: EventScreenContext) {
  const [ticked, setTicked] = useState<string[]>([]);
  const [busy, join] = useJoining(ctx);
  const offer = offerOf(ctx, ticked);
  const extras = offer.chosenIds;
  const waitlist = apiPath`/events/${ctx.id}/waitlist`;

  return {
    busy,
    offer,
    toggleExtra: (id: string) =>
      setTicked((now) => (now.includes(id) ? now.filter((one) => one !== id) : [...now, id])),

    bookTour() {
      const classId = ctx.event.classes?.[0]?.id;
      if (!classId) return showToast({ text: 'Тур не настроен для бронирования', tone: 'danger' });
      join(async () => {
        const { missingDocs, reapplied } = await sendBooking(ctx, { classId, extras });
        const needed = missingDocs.length
          ? ['', 'Для участия необходимы документы:', ...missingDocs.map(docLabel)]
          : [];
        tellJoined(
          reapplied ? 'Заявка подана повторно' : 'Заявка направлена организатору',
          [UNDER_REVIEW, ...needed].join('\n'),
          missingDocs.length > 0,
        );
      });
    },

    joinWaitlist: () =>
      join(async () => {
        try {
          const reply = await write.post<Sent<{ position: number }>>(waitlist, { extras });
          await ctx.loadData();
          tellJoined(waitingText(reply?.position), WHEN_FREED);
        } catch (error) {
          if ((error as ApiError).status !== 409) throw error;
          await ctx.loadData();
          showToast('Место освободилось. Заявку можно подать.');
        }
      }),

    leaveWaitlist: () =>
      void runAction(() => write.delete(waitlist).then(ctx.loadData), {
        confirm: {
          title: 'Покинуть лист ожидания?',
          body: 'При повторной записи Вы займёте место в конце очереди.',
          confirmLabel: 'Покинуть',
          cancelLabel: 'Остаться',
          tone: 'danger',
        },
      }),

    withdraw: () =>
      askToWithdraw(ctx, {
        title: 'Отозвать заявку?',
        body: 'Заявка будет удалена. Подать её повторно можно, пока есть свободные места.',
        confirmLabel: 'Отозвать',
      }),
  };
}

export type TourBooking = ReturnType<typeof useBooking>;
