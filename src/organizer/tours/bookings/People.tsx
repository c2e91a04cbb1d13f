import { useMemo, useState } from 'react';
import { View } from 'react-native';

import { type Id } from '@/core/api/record';
import { matches } from '@/core/text/names';
import { type Booking } from '@/events/records/registration';
import { Button } from '@/ui/controls/Button';
import { ChipRow } from '@/ui/controls/ChipRow';
import { SearchField } from '@/ui/controls/SearchField';
import { Column, SectionTitle } from '@/ui/layout';
import { NotLoaded } from '@/ui/NotLoaded';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { ACC, BAD, INFO, tick, WARN } from '../frame/look';
import { BookingCard, RequestCard, WaitCard } from './cards';
import { filterCounts, filtered, type PeopleFilter, REMINDER_PRESETS } from './filters';
import { type Waitlist, type WaitlistEntry } from './records';
import { userIdsOf } from './states';

/** What only the organiser has. A guide gets a plain list of the participants. */
export type OrganizerView = Waitlist & {
  needDocs: boolean;
  filter: PeopleFilter;
  setFilter: (filter: PeopleFilter) => void;
  /** Ids of the bookings, and of the waiting riders, for which a request runs. */
  working: readonly Id[];
  onAdmit: (booking: Booking) => void;
  onReject: (booking: Booking) => void;
  onNotify: (userIds: Id[], text: string, title: string) => void;
  onPromote: (entry: WaitlistEntry) => void;
  onRemoveWait: (entry: WaitlistEntry) => void;
  reload: () => Promise<unknown>;
};

type PeopleProps = {
  items: readonly Booking[];
  onOpen: (booking: Booking) => void;
  emptyHint?: string;
  org?: OrganizerView;
};

const CHIPS: Record<PeopleFilter, { label: string; dot?: string }> = {
  all: { label: 'Участники' },
  pending: { label: 'Ждут', dot: INFO },
  unpaid: { label: 'Не оплатили', dot: BAD },
  check: { label: 'Чеки', dot: WARN },
  docs: { label: 'Без документов', dot: BAD },
  wait: { label: 'Лист ожидания', dot: ACC },
  rejected: { label: 'Отклонены' },
};

export function People({ items, onOpen, emptyHint = 'Пока пусто', org }: PeopleProps) {
  const [search, setSearch] = useState('');
  const isFound = ({ user }: Pick<Booking, 'user'>) => matches(search, user?.name, user?.bike);
  const found = items.filter(isFound);
  const filter = org?.filter ?? 'all';
  const hasList = filter !== 'pending' && filter !== 'wait';
  const listed = hasList ? filtered(found, filter) : [];
  const requests = org && (filter === 'all' || filter === 'pending') ? filtered(found, 'pending') : [];
  const waiting = org?.waitlist.filter(isFound) ?? [];
  const reminder = listed.length > 0 ? REMINDER_PRESETS[filter] : undefined;
  const nobody = (hint: string) => (
    <Txt kind="note" color={C.mu} center style={{ paddingVertical: 24 }}>
      {search.trim() ? 'Никого не нашли' : hint}
    </Txt>
  );

  return (
    <Column gap={10}>
      <SearchField
        placeholder="Имя или мотоцикл"
        aria-label="Поиск участника"
        value={search}
        onChangeText={setSearch}
      />
      {org ? <Filters items={items} org={org} /> : null}
      {org && reminder ? (
        <Button
          look="tinted"
          icon="notifications-outline"
          label={`${reminder.label} · ${listed.length}`}
          color={ACC}
          onPress={() => org.onNotify(userIdsOf(listed), reminder.text, reminder.label)}
        />
      ) : null}
      {org && requests.length > 0 ? (
        <>
          <SectionTitle>{`Ждут решения · ${requests.length}`}</SectionTitle>
          {requests.map((booking) => (
            <RequestCard
              key={booking.id}
              booking={booking}
              onOpen={onOpen}
              busy={org.working.includes(booking.id)}
              onAdmit={org.onAdmit}
              onReject={org.onReject}
            />
          ))}
        </>
      ) : null}
      {org?.notLoaded && filter === 'wait' ? (
        <NotLoaded reload={org.reload}>Лист ожидания не загрузился</NotLoaded>
      ) : org && filter === 'wait' ? (
        <>
          <Txt kind="note" color={C.mu}>
            {org.canPromote
              ? 'Есть свободное место — пригласите первого или кого считаете нужным.'
              : 'Освободится место (отказ, отмена или больше мест в лимите) — первый в очереди получит заявку сам.'}
          </Txt>
          {waiting.map((entry) => (
            <WaitCard
              key={entry.user.id}
              entry={entry}
              canPromote={org.canPromote}
              busy={org.working.includes(entry.user.id)}
              onPromote={org.onPromote}
              onRemove={org.onRemoveWait}
            />
          ))}
          {waiting.length === 0 ? nobody('Очередь пуста') : null}
        </>
      ) : null}
      {hasList ? (
        <>
          <SectionTitle>{`${org ? CHIPS[filter].label : 'Участники тура'} · ${listed.length}`}</SectionTitle>
          {listed.map((booking) => (
            <BookingCard key={booking.id} booking={booking} onOpen={onOpen} showsMoney={Boolean(org)} />
          ))}
          {listed.length + requests.length === 0 ? nobody(emptyHint) : null}
        </>
      ) : null}
    </Column>
  );
}

function Filters({ items, org }: { items: readonly Booking[]; org: OrganizerView }) {
  const counts = {
    ...useMemo(() => filterCounts(items, org.needDocs), [items, org.needDocs]),
    wait: org.waitlist.length,
  };
  const chips = (Object.keys(CHIPS) as PeopleFilter[])
    .filter((key) =>
      key === 'docs'
        ? org.needDocs
        : counts[key] > 0 || (key === 'wait' ? org.notLoaded : key !== 'rejected'),
    )
    .map((key) => {
      const { label, dot } = CHIPS[key];
      const count = key === 'wait' && org.notLoaded ? undefined : counts[key];
      const spoken = count === undefined ? label : `${label}: ${count}`;
      return { key, label, count, dot: count ? dot : undefined, spoken };
    });
  return (
    <View style={{ marginHorizontal: -16 }}>
      <ChipRow
        items={chips}
        accent={ACC}
        value={org.filter}
        onChange={(key) => {
          tick();
          org.setFilter(key);
        }}
      />
    </View>
  );
}
