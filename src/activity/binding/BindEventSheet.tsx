import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { readFresh } from '@/core/api/readFresh';
import { type Id, listOf, type Sent } from '@/core/api/record';
import { write } from '@/core/api/write';
import { useLoad } from '@/core/load/load';
import { dotted } from '@/core/text/names';
import { eventMeta } from '@/events/vocabulary';
import { Button } from '@/ui/controls/Button';
import { Column, Panel, SectionTitle } from '@/ui/layout';
import { ListRow, type ListRowProps } from '@/ui/ListRow';
import { afterSheet, openInfo, useAction } from '@/ui/sheets';
import { AppSheet } from '@/ui/sheets/AppSheet';
import { Spinner } from '@/ui/Spinner';
import { C, HUE } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { dayLabel, RIDE_LISTS } from '../rides';
import { type BindAnswer, type BindCandidates, type EventCandidate, type RideCandidate } from './records';
import { candidateRideRow } from './words';

const TEAL = '#14b8a6';

type BindEventSheetProps = {
  visible: boolean;
  onClose: () => void;
  onBound?: (answer: BindAnswer | null) => void;
} & ({ mode?: 'event'; rideId: Id; eventId?: undefined } | { mode: 'ride'; eventId: Id; rideId?: undefined });

/** Binds one ride to one event: it offers the events for a ride, or the rides for an event. */
export function BindEventSheet(props: BindEventSheetProps) {
  const { visible, onClose, onBound } = props;
  const [busy, run] = useAction();

  async function bind(rideId: Id, eventId: Id) {
    let answer = null as BindAnswer | null;
    const send = async () => (answer = await write.post(apiPath`/rides/${rideId}/bind`, { eventId }));
    if (!(await run(send, { drop: RIDE_LISTS }))) return;
    onClose();
    onBound?.(answer);
    if (!answer?.boundAfterPublish) return;
    afterSheet(() =>
      openInfo({
        title: 'Привязано',
        body: 'Протокол события уже опубликован — организатор увидит пометку «добавлен после публикации».',
      }),
    );
  }

  return (
    <AppSheet
      scroll
      visible={visible}
      onClose={onClose}
      title={props.mode === 'ride' ? 'Привязать поездку' : 'Привязать к событию'}
    >
      <Column key={props.rideId ?? props.eventId} style={styles.content}>
        {props.mode === 'ride' ? (
          <Rides eventId={props.eventId} busy={busy} onPick={(rideId) => bind(rideId, props.eventId)} />
        ) : (
          <Events rideId={props.rideId} busy={busy} onPick={(eventId) => bind(props.rideId, eventId)} />
        )}
      </Column>
    </AppSheet>
  );
}

type ChoiceProps = { busy: boolean; onPick: (id: Id) => void };

/** Never from the cache: a ride may have been recorded, or an event joined, a moment ago. */
const useCandidates = <T,>(path: string) => useLoad<T>(path, (show) => readFresh<T>(path).then(show));

function Events({ rideId, busy, onPick }: ChoiceProps & { rideId: Id }) {
  const { data, error } = useCandidates<BindCandidates>(apiPath`/rides/${rideId}/bind-candidates`);
  const [isUnfolded, setUnfolded] = useState(false);
  if (!data) return <Waiting error={error} />;
  const [sameDay, others] = [listOf(data.sameDay), listOf(data.others)];
  if (!sameDay.length && !others.length) {
    return (
      <Message text="Событий, где вы участник, пока нет. Зарегистрируйтесь на событие или примите приглашение — потом сможете привязать поездку." />
    );
  }

  const row = ({ id, title, type, startDate }: EventCandidate, coincides?: boolean | null) => (
    <Choice
      key={id}
      edge={eventMeta(type).color}
      title={title ?? ''}
      sub={coincides ? null : dotted(eventMeta(type).label, dayLabel(startDate))}
      spoken={`Привязать к «${title}»`}
      disabled={busy}
      onPress={() => onPick(id)}
    >
      {coincides ? (
        <Txt kind="caption" color={HUE.green}>
          совпадает по времени
        </Txt>
      ) : null}
    </Choice>
  );
  return (
    <>
      {sameDay.length ? <SectionTitle>В ДЕНЬ ПОЕЗДКИ</SectionTitle> : null}
      {sameDay.map((event) => row(event, event.sameTime))}
      {isUnfolded ? (
        <>
          <SectionTitle>ДРУГИЕ ДАТЫ</SectionTitle>
          {others.map((event) => row(event))}
        </>
      ) : others.length ? (
        <Button
          look="plain"
          label={`Все мои события (${others.length})`}
          spoken="Показать все мои события"
          onPress={() => setUnfolded(true)}
        />
      ) : null}
    </>
  );
}

function Rides({ eventId, busy, onPick }: ChoiceProps & { eventId: Id }) {
  const path = apiPath`/events/${eventId}/ride-candidates`;
  const { data, error } = useCandidates<Sent<{ rides: RideCandidate[] }>>(path);
  if (!data) return <Waiting error={error} />;
  const rides = listOf(data.rides);
  if (!rides.length) {
    return (
      <Message text="Поездок в дни события не нашлось. Запишите заезд приложением или часами — либо импортируйте файл." />
    );
  }
  return (
    <>
      <SectionTitle>МОИ ПОЕЗДКИ В ДНИ СОБЫТИЯ</SectionTitle>
      {rides.map((ride) => (
        <Choice
          key={ride.id}
          edge={TEAL}
          {...candidateRideRow(ride)}
          disabled={busy}
          onPress={() => onPick(ride.id)}
        />
      ))}
    </>
  );
}

const Choice = ({ edge, ...row }: ListRowProps & { edge: string }) => (
  <Panel flush style={[styles.choice, { borderLeftColor: edge }]}>
    <ListRow oneLine {...row} />
  </Panel>
);

const Message = ({ text }: { text: string }) => (
  <Txt color={C.mu} center style={styles.alone}>
    {text}
  </Txt>
);

const Waiting = ({ error }: { error: unknown }) =>
  error ? <Message text={(error as Error).message} /> : <Spinner style={styles.alone} />;

const styles = StyleSheet.create({
  content: { paddingHorizontal: 16 },
  choice: { borderRadius: 12, borderLeftWidth: 3, backgroundColor: C.bg3 },
  alone: { paddingVertical: 24 },
});
