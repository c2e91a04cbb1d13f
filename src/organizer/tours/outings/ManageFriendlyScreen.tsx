import { Fragment, useEffect, useMemo } from 'react';
import { Text } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { listOf } from '@/core/api/record';
import { write } from '@/core/api/write';
import { useDesk, useEventId } from '@/organizer/create/desk/useDesk';
import { finishInConsole } from '@/organizer/create/friendly/create';
import { ExtrasCard } from '@/organizer/create/outing/ExtrasCard';
import { FRIENDLY, GRN } from '@/organizer/create/outing/kinds';
import { MainCard } from '@/organizer/create/outing/MainCard';
import { Card, fk } from '@/ui/form';

import { PublishCard } from '../frame/blocks';
import { ErrorView, LoadingView } from '../frame/states';
import { candidatesOf } from '../staff/roles';
import { Team } from '../staff/Team';
import { useStaffTeam } from '../staff/useStaffTeam';
import { rideEdits, rideUpdate } from './forms';
import { InvitedCard } from './InvitedCard';
import { LifeCard } from './LifeCard';
import { OutingConsole } from './OutingConsole';
import { isOver, type OutingData, readOuting } from './source';

const WORDS = {
  cancelled: 'Выезд отменён',
  finished: 'Выезд завершён',
  noDate: 'Укажите дату выезда',
};

const rideSource = (id: string, loadTeam: () => Promise<void>) => ({
  load: async () => (await Promise.all([readOuting(id), loadTeam()]))[0],
  formOf: ({ event }: OutingData) => rideEdits(event),
});

export function ManageFriendlyScreen() {
  const id = useEventId();
  const staff = useStaffTeam(id);
  const [{ data, form, dirty, generation, error }, desk] = useDesk(
    useMemo(() => rideSource(id, staff.reload), [id, staff.reload]),
  );
  const isPublished = data?.event.status === 'PUBLISHED'; // from here, by a press whose answer was lost, or elsewhere
  useEffect(() => {
    if (isPublished) void finishInConsole(desk.state.get().data!.event, desk.reload);
  }, [isPublished, desk]);
  if (error)
    return <ErrorView error={error.message || 'Выезд не найден'} accent={GRN} onRetry={desk.retry} />;
  if (!data || !form) return <LoadingView accent={GRN} />;

  const { event } = data;
  const going = listOf(event.participants)
    .filter(({ isHost, status }) => !isHost && status === 'GOING')
    .map(({ userId, name, avatarUrl }) => ({ id: userId, name, avatarUrl }));
  return (
    <OutingConsole
      kind={FRIENDLY}
      words={WORDS}
      desk={desk}
      data={data}
      form={form}
      dirty={dirty}
      send={(edits) => write.patch(apiPath`/events/${id}`, rideUpdate(edits))}
    >
      {({ main, extras, onPeopleHint, publish, busy }) => (
        <>
          {event.status === 'DRAFT' ? (
            <PublishCard
              title="Черновик"
              hint="Создание прервалось, приглашения не отправлены. Проверьте данные, опубликуйте и пригласите участников."
              label="Опубликовать выезд"
              accent={GRN}
              busy={busy}
              onPublish={() => publish({ done: 'Выезд опубликован' })}
            />
          ) : null}
          <Fragment key={generation}>
            <MainCard kind={FRIENDLY} {...main} />
            <ExtrasCard kind={FRIENDLY} {...extras} />
          </Fragment>
          <InvitedCard event={event} reload={desk.reload} onHint={onPeopleHint} />
          <Card title="КОМАНДА ВЫЕЗДА" icon="shield-checkmark-outline" accent={GRN} delay={160}>
            <Text style={fk.note}>
              Организатор, инструкторы, гиды и техпомощь. Видна всем на экране выезда.
            </Text>
            <Team
              outing
              eventId={id}
              staff={staff}
              participants={candidatesOf(going, staff.data)}
              readOnly={isOver(event)}
            />
          </Card>
          <LifeCard
            event={event}
            accent={GRN}
            finish={
              !isOver(event) && [
                'Завершить выезд',
                'Выезд будет отмечен завершённым. Запись трека выезда закроется.',
              ]
            }
            cancel={
              event.status !== 'CANCELLED' && ['Отменить выезд', 'Участники получат уведомление об отмене.']
            }
            remove={['Удалить выезд', 'Выезд будет удалён без возможности восстановления.']}
            reload={desk.reload}
          />
        </>
      )}
    </OutingConsole>
  );
}
