import { useLocalSearchParams } from 'expo-router';
import { useRef, useState } from 'react';
import { type ScrollView } from 'react-native';

import { listOf } from '@/core/api/record';
import { shareMessageOf } from '@/events/page/EventHeader';
import { openTourChat } from '@/events/page/openTourChat';
import { type Booking } from '@/events/records/registration';
import { useEventId } from '@/organizer/create/desk/useDesk';
import { AnnouncementComposer } from '@/organizer/race/announcement/AnnouncementComposer';
import { Card } from '@/ui/form';
import { Kept } from '@/ui/Kept';
import { shareText } from '@/ui/shareText';

import { noteSaver } from '../bookings/note';
import { ParticipantSheet } from '../bookings/ParticipantSheet';
import { PaymentDialog } from '../bookings/PaymentDialog';
import { People } from '../bookings/People';
import { RepriceSheet } from '../bookings/RepriceSheet';
import { isAdmitted, isPending, userIdsOf } from '../bookings/states';
import { Duplicate } from '../editors/Duplicate';
import { daysOf, programOf } from '../editors/form';
import { PublishCard } from '../frame/blocks';
import { ACC } from '../frame/look';
import { ManageScreen } from '../frame/ManageScreen';
import { readBookings } from '../frame/reads';
import { ErrorView, LoadingView } from '../frame/states';
import { Segmented } from '../frame/tabs';
import { candidatesOf } from '../staff/roles';
import { Team } from '../staff/Team';
import { Overview } from './Overview';
import { needsDocs, participantList, type Place, type Tab } from './standing';
import { TourSummary } from './TourSummary';
import { TourTab } from './TourTab';
import { useBookingActions } from './useBookingActions';
import { useSaving } from './useSaving';
import { type Tour, useTour } from './useTour';

const TABS: { key: Tab; label: string }[] = [
  { key: 'overview', label: 'Обзор' },
  { key: 'people', label: 'Люди' },
  { key: 'tour', label: 'Тур' },
  { key: 'team', label: 'Команда' },
];
const COPIED_ROLES = ['BOTH', 'ORGANIZER', 'GUIDE', 'TECH'];

export function ManageTourScreen() {
  const { tab } = useLocalSearchParams<{ tab?: string }>();
  const tour = useTour(useEventId());
  const { data, form, error } = tour;
  if (error) return <ErrorView error={error.message} accent={ACC} onRetry={tour.desk.retry} />;
  if (!data || !form) return <LoadingView accent={ACC} />;
  return (
    <Console
      tour={{ ...tour, data, form }}
      firstTab={TABS.find(({ key }) => key === tab)?.key ?? 'overview'}
    />
  );
}

function Console({ tour, firstTab }: { tour: Tour; firstTab: Tab }) {
  const { id, data, form, desk, staff } = tour;
  const team = staff.data;
  const { event, bookings } = data;
  const [place, setPlace] = useState<Required<Place>>({ tab: firstTab, filter: 'all', sub: 'program' });
  const [openId, setOpenId] = useState<string | null>(null);
  const [paying, setPaying] = useState<Booking | null>(null);
  const [duplicating, setDuplicating] = useState(false);
  const scrollRef = useRef<ScrollView>(null);

  const show = (part: Partial<Place>) => setPlace((now) => ({ ...now, ...part }));
  const go = (next: Place) => {
    show(next);
    scrollRef.current?.scrollTo({ y: 0, animated: false });
  };
  const saving = useSaving(tour, () => go({ tab: 'tour', sub: 'basics' }));
  const actions = useBookingActions(id, desk.reload);
  const share = () => shareText(shareMessageOf('Тур', event));
  const admitted = bookings.filter(isAdmitted);

  return (
    <ManageScreen
      title="Управление туром"
      icon="earth"
      accent={ACC}
      dirty={tour.dirty}
      dirtySubtitle="Вы правили тур и не сохранили."
      saving={saving.busy}
      scrollRef={scrollRef}
      onSave={saving.save}
      onShare={share}
      onRefresh={desk.load}
    >
      <TourSummary tour={tour} />
      {event.status === 'DRAFT' && (
        <PublishCard
          accent={ACC}
          hint="Тур — черновик: его не видно в календаре и по нему нельзя оставить заявку. Проверьте данные и опубликуйте."
          busy={saving.busy}
          onPublish={saving.publish}
        />
      )}
      <Segmented
        tabs={TABS.map((tab) =>
          tab.key === 'people' ? { ...tab, badge: bookings.filter(isPending).length } : tab,
        )}
        value={place.tab}
        onChange={(tab) => go({ tab })}
      />
      {place.tab === 'overview' && (
        <Overview
          data={data}
          team={team}
          program={programOf(form)}
          onGo={go}
          onNotifyAll={() => actions.notify(userIdsOf(admitted), '', 'Уведомить всех участников')}
          onOpenChat={event.inAppChat ? () => openTourChat(id) : undefined}
          onShareList={() => shareText(participantList(data))}
          onDuplicate={() => setDuplicating(true)}
        />
      )}
      <Kept shown={place.tab === 'overview'}>
        {event.status === 'DRAFT' ? null : (
          <Card title="Анонс в ленте">
            <AnnouncementComposer eventId={id} accent={ACC} />
          </Card>
        )}
      </Kept>
      {place.tab === 'people' && (
        <People
          items={bookings}
          emptyHint="Пока никто не записался"
          onOpen={(booking) => setOpenId(booking.id)}
          org={{
            ...data.waitlist,
            needDocs: needsDocs(event),
            filter: place.filter,
            setFilter: (filter) => show({ filter }),
            working: actions.working,
            reload: desk.reload,
            onAdmit: actions.admit,
            onReject: actions.reject,
            onNotify: actions.notify,
            onPromote: async (entry) => (await actions.promote(entry)) && show({ filter: 'pending' }),
            onRemoveWait: actions.removeWait,
          }}
        />
      )}
      <TourTab
        tour={tour}
        saving={saving}
        shown={place.tab === 'tour'}
        sub={place.sub}
        onSub={(sub) => show({ sub })}
        onDuplicate={() => setDuplicating(true)}
        onShare={share}
      />
      {place.tab === 'team' && (
        <Team
          eventId={id}
          staff={staff}
          participants={candidatesOf(
            admitted.map(({ user }) => user),
            team,
          )}
        />
      )}

      <Duplicate
        visible={duplicating}
        eventId={id}
        title={event.title ?? ''}
        startDay={form.date}
        days={daysOf(form)}
        teamCount={listOf(team?.admins).filter(({ role }) => COPIED_ROLES.includes(role ?? '')).length}
        onClose={() => setDuplicating(false)}
      />
      <RepriceSheet
        visible={saving.repricing}
        items={tour.outdated}
        onApply={saving.reprice}
        onClose={() => saving.setRepricing(false)}
      />
      <ParticipantSheet
        booking={bookings.find((booking) => booking.id === openId)}
        onClose={() => setOpenId(null)}
        onSaveNote={noteSaver({ read: () => readBookings(id), reload: desk.reload })}
        org={{
          eventId: id,
          hasServices: form.extras.some(({ label }) => label.trim()),
          onAdmit: actions.admit,
          onReject: actions.reject,
          onPayEdit: setPaying,
          onReviewPayment: actions.reviewPayment,
          onExtrasSaved: desk.reload,
          onMakeGuide(user) {
            staff.add({ role: 'LEAD', person: user });
            go({ tab: 'team' });
          },
        }}
      />
      {paying ? (
        <PaymentDialog eventId={id} booking={paying} onClose={() => setPaying(null)} onSaved={desk.reload} />
      ) : null}
    </ManageScreen>
  );
}
