import { router } from 'expo-router';

import { apiPath } from '@/core/api/apiPath';
import { ApiError } from '@/core/api/error';
import { type Sent } from '@/core/api/record';
import { write } from '@/core/api/write';
import { cancelEvent, deleteEvent, finishEvent, publishEvent, setEventStatus } from '@/events/eventLife';
import { type EventRecord } from '@/events/records/event';
import { type ActionOptions, openConfirm, runAction, showToast, useAction } from '@/ui/sheets';

import { readEvent } from '../../timing/reading';

type Question = NonNullable<ActionOptions['confirm']>;

const isPastLimit = ({ registrationDeadline, startDate }: EventRecord) =>
  Date.parse(registrationDeadline || startDate || '') < Date.now();

/** What can be done with a race in each status. Without its registration, one that has begun would lose its tables. */
export function stepsOf(status: EventRecord['status']) {
  const isPublic = status !== 'DRAFT' && status !== 'CANCELLED';
  return {
    publish: status === 'DRAFT',
    pause: status === 'PUBLISHED',
    resume: status === 'REG_CLOSED',
    finish: isPublic && status !== 'FINISHED',
    cancel: isPublic,
    delete: !isPublic,
  };
}
type Step = keyof ReturnType<typeof stepsOf>;

/** The steps of a race's life. Each is asked for, sent, and then seen in the reloaded console. */
export function useLifecycle(id: string, loadConsole: () => Promise<void>) {
  const [busy, run] = useAction();
  /** Another organiser may have called the race off since the console was read. */
  async function checked(name: Step) {
    const event = await readEvent(id).catch((error: ApiError) => {
      if (error.status !== 404) throw error;
      return null; // deleted, perhaps by an earlier press whose answer was lost: the request itself knows what that means
    });
    if (!event || stepsOf(event.status)[name]) return;
    await loadConsole();
    throw new ApiError('Статус гонки уже изменился', 409);
  }
  const step = (name: Step, send: () => Promise<unknown>, confirm: Question, done?: string) =>
    void run(() => checked(name).then(send).then(loadConsole), { confirm, done });
  const setStatus = (status: EventRecord['status']) => () => setEventStatus(id, status);
  const grave = { cancelLabel: 'Назад', tone: 'danger' } as const;

  return {
    busy,
    publishDraft: () =>
      step(
        'publish',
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
        return step('pause', setStatus('REG_CLOSED'), {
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
      step('resume', setStatus('PUBLISHED'), {
        title: 'Возобновить регистрацию?',
        body: 'Участники снова смогут регистрироваться.',
        confirmLabel: 'Возобновить',
      });
    },

    finishEvent: () =>
      step(
        'finish',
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
        'cancel',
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
      void run(() => checked('delete').then(() => deleteEvent(id, '/calendar')), {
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
