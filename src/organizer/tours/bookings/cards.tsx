import { type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { openDm } from '@/chat/openDm';
import { listOf } from '@/core/api/record';
import { dotted } from '@/core/text/names';
import { type Booking } from '@/events/records/registration';
import { Pressable } from '@/platform/screen/Pressable';
import { Bar } from '@/ui/Bar';
import { Button } from '@/ui/controls/Button';
import { IconButton } from '@/ui/controls/IconButton';
import { Icon } from '@/ui/Icon';
import { Column, Panel, Row } from '@/ui/layout';
import { Avatar } from '@/ui/media/Avatar';
import { C, readable } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { Tags } from '../frame/blocks';
import { ACC, BAD, INFO, OK } from '../frame/look';
import { ago, askedAt } from './filters';
import { type WaitlistEntry } from './records';
import { bikeOf, docsInfo, isLive, nameOf, payInfo } from './states';

// A booking, and a place in the queue, as the list of people shows them.

const ExtraTags = ({ of }: { of: Booking | WaitlistEntry }) => (
  <Tags labels={listOf(of.tourExtras).map(({ label }) => `+ ${label}`)} />
);

const Write = ({ user, label }: Pick<Booking, 'user'> & { label?: string }) =>
  user ? (
    <IconButton
      icon="chatbubble-outline"
      label={label ?? `Написать ${nameOf({ user })}`}
      color={ACC}
      onPress={() => openDm(user.id)}
    />
  ) : null;

const Names = ({ name, line, lines = 1 }: { name: string; line: string; lines?: number }) => (
  <Column grow gap={2}>
    <Txt kind="h2" lines={1}>
      {name}
    </Txt>
    <Txt kind="note" color={C.mu} lines={lines}>
      {line}
    </Txt>
  </Column>
);

type CardProps = { booking: Booking; onOpen: (booking: Booking) => void };

function Head({ booking, onOpen, children }: CardProps & { children: ReactNode }) {
  const { docs, ok } = docsInfo(booking);
  return (
    <Row>
      <Pressable
        role="button"
        aria-label={`${nameOf(booking)}, открыть карточку`}
        onPress={() => onOpen(booking)}
        style={styles.head}
      >
        <View>
          <Avatar uri={booking.user?.avatarUrl} name={booking.user?.name} size={44} />
          {docs.length > 0 && ok ? (
            <View style={styles.docsOk}>
              <Icon name="checkmark" size={10} color={C.bg2} />
            </View>
          ) : null}
        </View>
        <Names name={nameOf(booking)} line={bikeOf(booking)} />
      </Pressable>
      {children}
    </Row>
  );
}

type RequestCardProps = CardProps & {
  busy: boolean;
  onAdmit: (booking: Booking) => void;
  onReject: (booking: Booking) => void;
};

export const RequestCard = ({ booking, onOpen, busy, onAdmit, onReject }: RequestCardProps) => (
  <Panel style={[styles.card, { borderColor: INFO + '55' }]}>
    <Head booking={booking} onOpen={onOpen}>
      <Txt kind="note" color={C.mu}>
        {ago(askedAt(booking))}
      </Txt>
    </Head>
    {booking.reappliedAt ? (
      <Txt kind="caption" color={INFO} lines={2}>
        {dotted('Подана заново', booking.prevRejectReason && `прошлый отказ: ${booking.prevRejectReason}`)}
      </Txt>
    ) : null}
    <ExtraTags of={booking} />
    <Row>
      <Button
        grow
        label="Принять"
        spoken={`Принять ${nameOf(booking)}`}
        color={OK}
        busy={busy}
        onPress={() => onAdmit(booking)}
      />
      <Button
        grow
        look="tinted"
        label="Отклонить"
        spoken={`Отклонить ${nameOf(booking)}`}
        color={BAD}
        disabled={busy}
        onPress={() => onReject(booking)}
      />
      <Write user={booking.user} label="Написать" />
    </Row>
  </Panel>
);

export function BookingCard({ booking, onOpen, showsMoney }: CardProps & { showsMoney: boolean }) {
  const { label, color, pct } = payInfo(booking);
  return (
    <Panel style={styles.card}>
      <Head booking={booking} onOpen={onOpen}>
        <Write user={booking.user} />
      </Head>
      {!isLive(booking) && booking.rejectReason ? (
        <Txt kind="note" color={C.mu} lines={2}>
          Причина отказа: {booking.rejectReason}
        </Txt>
      ) : null}
      {!showsMoney ? (
        <ExtraTags of={booking} />
      ) : isLive(booking) ? (
        <Row gap={10}>
          <Bar label="Оплата" share={pct} color={color} height={5} style={styles.bar} />
          <Txt kind="caption" color={readable(color)} lines={1} style={styles.sum}>
            {label}
          </Txt>
        </Row>
      ) : null}
      {booking.staffNote ? (
        <Row gap={6}>
          <Icon name="document-text-outline" size={14} color={C.mu2} />
          <Txt kind="note" color={C.mu} lines={2}>
            {booking.staffNote}
          </Txt>
        </Row>
      ) : null}
    </Panel>
  );
}

type WaitCardProps = {
  entry: WaitlistEntry;
  canPromote: boolean;
  busy: boolean;
  onPromote: (entry: WaitlistEntry) => void;
  onRemove: (entry: WaitlistEntry) => void;
};

export const WaitCard = ({ entry, canPromote, busy, onPromote, onRemove }: WaitCardProps) => (
  <Panel style={styles.card}>
    <Row gap={10}>
      <Column style={styles.position}>
        <Txt kind="caption" weight="800" color={ACC}>
          {entry.position}
        </Txt>
      </Column>
      <Avatar uri={entry.user?.avatarUrl} name={entry.user?.name} size={40} />
      <Names name={nameOf(entry)} line={dotted(bikeOf(entry), ago(entry.createdAt))} lines={2} />
      <Write user={entry.user} />
    </Row>
    <ExtraTags of={entry} />
    <Row>
      <Button
        grow
        look={canPromote ? 'filled' : 'plain'}
        label={canPromote ? 'Пригласить сейчас' : 'Нет свободных мест'}
        spoken={`Пригласить ${nameOf(entry)} сейчас`}
        color={ACC}
        busy={busy}
        disabled={!canPromote}
        onPress={() => onPromote(entry)}
      />
      <Button
        look="tinted"
        label="Убрать"
        spoken={`Убрать ${nameOf(entry)} из очереди`}
        color={BAD}
        onPress={() => onRemove(entry)}
      />
    </Row>
  </Panel>
);

const centred = { alignItems: 'center', justifyContent: 'center' } as const;

const styles = StyleSheet.create({
  card: { padding: 12 },
  head: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 11 },
  docsOk: {
    ...centred,
    position: 'absolute',
    right: -4,
    bottom: -4,
    width: 18,
    height: 18,
    borderRadius: 9,
    borderWidth: 2,
    borderColor: C.bg2,
    backgroundColor: OK,
  },
  bar: { flex: 1 },
  sum: { minWidth: 150, textAlign: 'right' },
  position: { ...centred, minWidth: 26, height: 26, borderRadius: 13, backgroundColor: ACC + '1f' },
});
