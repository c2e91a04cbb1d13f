import { router } from 'expo-router';

import { apiPath } from '@/core/api/apiPath';
import { type Sent } from '@/core/api/record';
import { write } from '@/core/api/write';
import { cancelEvent, deleteEvent, finishEvent, publishEvent, setEventStatus } from '@/events/eventLife';
import { type EventRecord } from '@/events/records/event';
import { type ActionOptions, openConfirm, runAction, showToast, useAction } from '@/ui/sheets';

type Question = NonNullable<ActionOptions['confirm']>;

const isPastLimit = ({ registrationDeadline, startDate }: EventRecord) =>
  Date.parse(registrationDeadline || startDate || '') < Date.now();

/** The steps of a race's life. Each is asked for, sent, and then seen in the reloaded console. */
export function useLifecycle(id: string, loadConsole: () => Promise<void>) {
  const [busy, run] = useAction();
  const step = (send: () => Promise<unknown>, confirm: Question, done?: string) =>
    void run(() => send().then(loadConsole), { confirm, done });
  const setStatus = (status: EventRecord['status']) => () => setEventStatus(id, status);
  const grave = { cancelLabel: 'Назад', tone: 'danger' } as const;

  return {
    busy,
    publishDraft: () =>
      step(
        () => publishEvent(id),
        {
          title: 'Опубликовать событие?',
          body: 'После публикации событие станет видно всем участникам.',
          confirmLabel: 'Опубликовать',
        },
        'Событие опубликовано — теперь видно участникам',
      ),

    pauseRegistration(event: EventRecord) {
      if (event.status !== 'REG_CLOSED')
        return step(setStatus('REG_CLOSED'), {
          title: 'Приостановить регистрацию?',
          body: 'Новые регистрации будут временно закрыты.',
          confirmLabel: 'Приостановить',
          tone: 'danger',
        });
      if (isPastLimit(event))
        return void openConfirm({
          title: 'Срок регистрации истёк',
          body: 'Чтобы возобновить регистрацию, отредактируйте период регистрации в профиле события.',
          confirmLabel: 'Перейти в профиль',
          cancelLabel: 'Закрыть',
          onConfirm: () => router.navigate(apiPath`/organizer/edit-race?id=${id}`),
        });
      step(setStatus('PUBLISHED'), {
        title: 'Возобновить регистрацию?',
        body: 'Участники снова смогут регистрироваться.',
        confirmLabel: 'Возобновить',
      });
    },

    finishEvent: () =>
      step(
        () => finishEvent(id),
        {
          title: 'Завершить событие?',
          body: 'Гонка будет помечена как завершённая (можно досрочно). Регистрация и изменения закроются.',
          confirmLabel: 'Завершить',
          ...grave,
        },
        'Событие завершено',
      ),

    cancelEvent: () =>
      step(
        () => cancelEvent(id),
        {
          title: 'Отменить событие?',
          body: 'Это действие необратимо. Все участники получат уведомление об отмене.',
          confirmLabel: 'Отменить событие',
          ...grave,
        },
        'Событие отменено',
      ),

    deleteEvent: () =>
      void run(() => deleteEvent(id, '/calendar'), {
        confirm: {
          title: 'Удалить событие?',
          body: 'Это действие необратимо. Все данные будут удалены навсегда.',
          confirmLabel: 'Удалить',
          ...grave,
        },
      }),

    unassignMarshals: () =>
      void runAction(
        async () => {
          const reply = await write.post<Sent<{ unassigned: number }> | null>(
            apiPath`/events/${id}/qualification/checkpoints/unassign-all`,
          );
          showToast(`Снято маршалов: ${reply?.unassigned ?? '—'}`);
          void loadConsole();
        },
        {
          confirm: {
            title: 'Снять маршалов с квалификации?',
            body: 'Квалификационные КП останутся без маршалов. Отмечать квалификацию сможете только вы. Назначить заново можно на экране квалификации.',
            confirmLabel: 'Снять',
          },
        },
      ),
  };
}

export type Lifecycle = ReturnType<typeof useLifecycle>;
