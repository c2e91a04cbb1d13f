import { useMemo, useState } from 'react';

import { type ApiError } from '@/core/api/error';
import { dateInZone } from '@/core/time/zones';
import { tzOf } from '@/events/dates';
import { openTourChat } from '@/events/page/openTourChat';
import { useDesk, useEventId } from '@/organizer/create/desk/useDesk';
import { Column, Panel } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { FormScreen } from '@/ui/screen';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { noteSaver } from '../bookings/note';
import { ParticipantSheet } from '../bookings/ParticipantSheet';
import { People } from '../bookings/People';
import { ACC } from '../frame/look';
import { readCrew, readEvent } from '../frame/reads';
import { ErrorView, LoadingView } from '../frame/states';
import { Segmented } from '../frame/tabs';
import { Rooming } from '../rooming/Rooming';
import { Team } from '../staff/Team';
import { useStaffTeam } from '../staff/useStaffTeam';

const TABS = [
  { key: 'people', label: 'Участники' },
  { key: 'rooms', label: 'Расселение' },
  { key: 'team', label: 'Команда' },
] as const;

const crewSource = (id: string, loadTeam: () => Promise<void>) => ({
  async load() {
    const [event, crew] = await Promise.all([readEvent(id), readCrew(id), loadTeam()]);
    return { event, crew };
  },
  formOf: () => ({}),
});

/** A tour as its guides see it. They change nothing but the notes on its riders. */
export function TourCrewScreen() {
  const id = useEventId();
  const staff = useStaffTeam(id);
  const [{ data, error }, desk] = useDesk(useMemo(() => crewSource(id, staff.reload), [id, staff.reload]));
  const [tab, setTab] = useState<(typeof TABS)[number]['key']>('people');
  const [openId, setOpenId] = useState<string | null>(null);

  if ((error as ApiError | null)?.status === 403)
    return <ErrorView error="Вы больше не в команде этого тура" />;
  if (error) return <ErrorView error={error.message} accent={ACC} onRetry={desk.retry} />;
  if (!data) return <LoadingView accent={ACC} />;
  const { event, crew } = data;
  return (
    <FormScreen title="Команда тура" head={{}} changed={false} onRefresh={desk.load}>
      <Column gap={3} style={{ marginBottom: 12 }}>
        <Txt kind="title" lines={2}>
          {event.title}
        </Txt>
        <Txt kind="note" color={C.mu}>
          {crew.length} в туре · вы в команде
        </Txt>
      </Column>
      {event.inAppChat ? (
        <Panel flush style={{ marginBottom: 12 }}>
          <ListRow
            icon="chatbubbles-outline"
            color={ACC}
            title="Чат тура"
            sub="участники и организатор"
            onPress={() => openTourChat(id)}
          />
        </Panel>
      ) : null}
      <Segmented tabs={TABS} value={tab} onChange={setTab} />
      {tab === 'people' && (
        <People
          items={crew}
          emptyHint="Подтверждённых участников пока нет"
          onOpen={(booking) => setOpenId(booking.id)}
        />
      )}
      {tab === 'rooms' && (
        <Rooming readOnly eventId={id} date={dateInZone(event.startDate, tzOf(event)) ?? ''} />
      )}
      {tab === 'team' && <Team readOnly eventId={id} staff={staff} />}
      <ParticipantSheet
        booking={crew.find((booking) => booking.id === openId)}
        onClose={() => setOpenId(null)}
        onSaveNote={noteSaver({ read: () => readCrew(id), reload: desk.load })}
      />
    </FormScreen>
  );
}
