import { Fragment, useMemo } from 'react';
import { Text } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { write } from '@/core/api/write';
import { shareMessageOf } from '@/events/page/EventHeader';
import { type Booking } from '@/events/records/registration';
import { type Desk, type DeskSource } from '@/organizer/create/desk/desk';
import { useDesk, useEventId } from '@/organizer/create/desk/useDesk';
import { placesProblem, whole } from '@/organizer/create/form';
import { EventLinksCard } from '@/organizer/create/links/EventLinksCard';
import { type ExtrasCardProps } from '@/organizer/create/outing/ExtrasCard';
import { BLU, TRAINING } from '@/organizer/create/outing/kinds';
import { TrainingExtrasCard, TrainingMainCard } from '@/organizer/create/training/cards';
import { AnnouncementComposer } from '@/organizer/race/announcement/AnnouncementComposer';
import { IconButton } from '@/ui/controls/IconButton';
import { Card, fk, SwitchRow } from '@/ui/form';
import { shareText } from '@/ui/shareText';

import { isLive } from '../bookings/states';
import { PublishCard } from '../frame/blocks';
import { InviteField } from '../frame/invites';
import { type SavedLinks, useLinksCard } from '../frame/links';
import { readBookings } from '../frame/reads';
import { ErrorView, LoadingView } from '../frame/states';
import { candidatesOf } from '../staff/roles';
import { Team } from '../staff/Team';
import { useStaffTeam } from '../staff/useStaffTeam';
import { trainingEdits, type TrainingEdits, trainingUpdate } from './forms';
import { LifeCard } from './LifeCard';
import { OutingConsole } from './OutingConsole';
import { isOver, type OutingData, readOuting } from './source';
import { TraineesCard } from './TraineesCard';

const PUBLISHING = {
  confirm: {
    title: 'Опубликовать тренировку?',
    body: 'Тренировка появится в календаре, на неё можно будет записаться.',
    confirmLabel: 'Опубликовать',
  },
  done: 'Тренировка опубликована',
};
const WORDS = {
  cancelled: 'Тренировка отменена',
  finished: 'Тренировка завершена',
  noDate: 'Укажите дату тренировки',
};

type TrainingData = OutingData & { bookings: Booking[] };

const trainingSource = (
  id: string,
  loadTeam: () => Promise<void>,
): DeskSource<TrainingData, TrainingEdits> => ({
  async load(before) {
    const [outing, bookings] = await Promise.all([
      readOuting(id),
      readBookings(id, before?.bookings),
      loadTeam(),
    ]);
    return { ...outing, bookings: bookings.filter(isLive) };
  },
  formOf: ({ event }) => trainingEdits(event),
});

export function ManageTrainingScreen() {
  const id = useEventId();
  const staff = useStaffTeam(id);
  const [{ data, form, dirty, generation, error }, desk] = useDesk(
    useMemo(() => trainingSource(id, staff.reload), [id, staff.reload]),
  );
  if (error)
    return <ErrorView error={error.message || 'Тренировка не найдена'} accent={BLU} onRetry={desk.retry} />;
  if (!data || !form) return <LoadingView accent={BLU} />;

  const { event, bookings } = data;
  const isDraft = event.status === 'DRAFT';
  const share = () => shareText(shareMessageOf('Тренировка', event));

  return (
    <OutingConsole
      kind={TRAINING}
      words={WORDS}
      desk={desk}
      data={data}
      form={form}
      dirty={dirty}
      problemOf={({ capacity }, { bookings, event: { classes } }) =>
        placesProblem(whole(capacity), bookings.length, classes?.[0]?.maxRiders ?? 0)
      }
      send={(edits, newest) =>
        write.put(apiPath`/events/${id}`, trainingUpdate(edits, newest.event.regulation))
      }
      right={
        <IconButton bare icon="share-outline" label="Поделиться тренировкой" color={BLU} onPress={share} />
      }
    >
      {({ main, extras, onPeopleHint, publish, busy }) => (
        <>
          {isDraft ? (
            <PublishCard
              title="Черновик"
              hint="Тренировки нет в календаре, записаться на неё нельзя. Проверьте данные и опубликуйте."
              label="Опубликовать тренировку"
              accent={BLU}
              busy={busy}
              onPublish={() => publish(PUBLISHING)}
            />
          ) : null}
          <Fragment key={generation}>
            <TrainingMainCard {...main} />
            <ExtrasWithLinks desk={desk} data={data} extras={extras} />
          </Fragment>
          <Card title="КТО УВИДИТ" icon="eye-outline" accent={BLU} delay={100}>
            <SwitchRow
              title={form.isPrivate ? 'По приглашению' : 'Открытая тренировка'}
              sub={
                form.isPrivate
                  ? 'Тренировку видят и могут записаться только приглашённые'
                  : 'Тренировка в общем календаре, записаться может любой'
              }
              accent={BLU}
              value={form.isPrivate}
              onChange={(isPrivate) => desk.edit({ isPrivate })}
            />
            {form.isPrivate && !isOver(event) ? (
              <InviteField eventId={id} accent={BLU} done="Приглашение отправлено" onShare={share} />
            ) : null}
          </Card>
          {isDraft ? null : (
            <Card title="АНОНС" icon="megaphone-outline" accent={BLU} delay={120}>
              <AnnouncementComposer eventId={id} accent={BLU} />
            </Card>
          )}
          <TraineesCard event={event} bookings={bookings} reload={desk.reload} onHint={onPeopleHint} />
          <Card title="КОМАНДА ТРЕНИРОВКИ" icon="shield-checkmark-outline" accent={BLU} delay={160}>
            <Text style={fk.note}>Тренер, инструкторы и техпомощь. Видна всем на экране тренировки.</Text>
            <Team
              outing="training"
              eventId={id}
              staff={staff}
              participants={candidatesOf(
                bookings.map(({ user }) => user),
                staff.data,
              )}
              readOnly={isOver(event)}
            />
          </Card>
          <LifeCard
            event={event}
            accent={BLU}
            finish={
              event.status === 'ACTIVE' && [
                'Завершить тренировку',
                'Тренировка будет отмечена завершённой. Запись трека закроется.',
              ]
            }
            cancel={!isOver(event) && ['Отменить тренировку', 'Записавшиеся получат уведомление об отмене.']}
            remove={['Удалить тренировку', 'Тренировка будет удалена без возможности восстановления.']}
            reload={desk.reload}
          />
        </>
      )}
    </OutingConsole>
  );
}

type ExtrasWithLinksProps = {
  desk: Desk<TrainingData, TrainingEdits>;
  data: TrainingData;
  extras: ExtrasCardProps<TrainingEdits>;
};

function ExtrasWithLinks({ desk, data: { event }, extras }: ExtrasWithLinksProps) {
  // The regulation is the server's and follows every load; its link and the chats are the form's.
  const apart =
    (change: typeof desk.edit) =>
    ({ regulation, ...fields }: Partial<SavedLinks>) => {
      if (regulation !== undefined) desk.setData((now) => ({ ...now, event: { ...now.event, regulation } }));
      change(fields);
    };
  const links = useLinksCard(
    event.id,
    { ...extras.v, regulation: event.regulation ?? null },
    { edit: apart(desk.edit), amend: apart(desk.amend) },
    {
      uploaded: 'Регламент загружен. Документ доступен участникам на экране тренировки.',
      removed: 'Документ перестанет отображаться на экране тренировки.',
    },
  );
  return (
    <TrainingExtrasCard
      {...extras}
      hasLinks={Boolean(links.regulation || links.regulationUrl.trim() || links.chatLinks.length)}
      links={<EventLinksCard accent={BLU} {...links} />}
    />
  );
}
