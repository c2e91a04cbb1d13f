import { StyleSheet } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { write } from '@/core/api/write';
import { promptPush } from '@/core/push';
import { dotted } from '@/core/text/names';
import { openEvent } from '@/events/cards/openEvent';
import { Button } from '@/ui/controls/Button';
import { Column, Row } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { LuxCard } from '@/ui/lux';
import { useAction } from '@/ui/sheets';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { dayOf, monthOf, timeOf, weekdayOf } from '../dates';
import { DateTile } from '../pieces';
import { GREEN } from '../vocabulary';
import { type ClubRide, type RideAnswer } from './records';
import { goingLine, statusAfter } from './rides';

function RsvpRow({ ride, onAnswered }: { ride: ClubRide; onAnswered: () => Promise<void> }) {
  const [busy, run] = useAction();
  const going = goingLine(ride);

  async function rsvpRide(tapped: RideAnswer) {
    const status = statusAfter(ride, tapped);
    await write.post(apiPath`/events/${ride.id}/rsvp`, { status });
    await onAnswered();
    if (status === 'GOING') void promptPush('event');
  }
  const answer = (value: RideAnswer) =>
    ({
      selected: ride.myRsvp === value,
      look: ride.myRsvp === value ? 'filled' : 'plain',
      onPress: () => void run(() => rsvpRide(value), { drop: ['/events/mine', apiPath`/events/${ride.id}`] }),
    }) as const;

  return (
    <Column gap={6} style={styles.rsvp}>
      <Row style={busy && styles.waiting}>
        <Button small grow icon="checkmark" label="Участвую" color={GREEN} {...answer('GOING')} />
        <Button small grow label="Не участвую" color={C.mu} {...answer('DECLINED')} />
      </Row>
      {going ? (
        <Txt kind="note" lines={1}>
          {going}
        </Txt>
      ) : null}
    </Column>
  );
}

/** With `onAnswered`, which only a member's page gives, the ride can be answered. */
export function RideRow({ ride, onAnswered }: { ride: ClubRide; onAnswered?: () => Promise<void> }) {
  const { startDate } = ride;
  const title = ride.title ?? '';
  return (
    <LuxCard tone="gold">
      <ListRow
        oneLine
        left={<DateTile top={dayOf(startDate)} bottom={monthOf(startDate)} color={C.gold} />}
        title={title}
        sub={dotted(weekdayOf(startDate), timeOf(startDate), ride.city)}
        spoken={`Выезд ${title}`}
        onPress={() => openEvent(ride.id)}
      />
      {onAnswered ? <RsvpRow ride={ride} onAnswered={onAnswered} /> : null}
    </LuxCard>
  );
}

const styles = StyleSheet.create({
  rsvp: { paddingHorizontal: 14, paddingBottom: 12 },
  waiting: { opacity: 0.6 },
});
