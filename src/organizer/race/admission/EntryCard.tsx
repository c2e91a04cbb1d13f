import { StyleSheet } from 'react-native';

import { own } from '@/core/ownKey';
import { classColor, classLabel } from '@/events/classes';
import { type EventClass } from '@/events/records/race';
import { type Booking } from '@/events/records/registration';
import { Pressable } from '@/platform/screen/Pressable';
import { Button } from '@/ui/controls/Button';
import { IconButton } from '@/ui/controls/IconButton';
import { SwipeRow } from '@/ui/controls/SwipeRow';
import { Icon } from '@/ui/Icon';
import { Column, Panel, Row } from '@/ui/layout';
import { Avatar } from '@/ui/media/Avatar';
import { Oswald } from '@/ui/Oswald';
import { Pill } from '@/ui/Pill';
import { useAction } from '@/ui/sheets';
import { Spinner } from '@/ui/Spinner';
import { C, HUE, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { actionsOn, classOf, type EntryActions } from './actions';
import { Papers } from './Papers';
import { Sticker } from './sticker';

const WAITING = { label: 'Ожидает', color: C.gold };
const STATUSES = {
  ADMITTED: { label: 'Допущен', color: HUE.green },
  REJECTED: { label: 'Отклонён', color: C.acc },
};

function Rider({ entry, actions }: { entry: Booking; actions: EntryActions }) {
  const { user, startNumber } = entry;
  const color = classColor(entry.class?.name);
  return (
    <Row style={styles.top}>
      <Pressable
        role="button"
        aria-label={`Стартовый номер ${startNumber ?? 'не задан'}, изменить`}
        onPress={actions.editNumber}
        style={[styles.number, { borderColor: color, backgroundColor: color + '1a' }]}
      >
        <Oswald size={19} bold>
          {startNumber ?? '—'}
        </Oswald>
        <Icon name="pencil" size={10} color={C.mu2} />
      </Pressable>
      <Avatar uri={user?.avatarUrl} name={user?.name} size={38} />
      <Column grow gap={1}>
        <Txt kind="h2">{user?.name || 'Без имени'}</Txt>
        {user?.bike ? (
          <Txt kind="note" lines={1}>
            {user.bike}
          </Txt>
        ) : null}
        <Pressable
          role="button"
          aria-label={`Класс ${classLabel(entry.class?.name) || 'не задан'}, сменить`}
          hitSlop={12}
          onPress={actions.changeClass}
          style={styles.classLine}
        >
          <Txt kind="caption" style={styles.dotted}>
            {classOf(entry)}
          </Txt>
          <Icon name="chevron-down" size={12} color={C.mu} />
          <Txt kind="note" lines={1}>
            {` · ${user?.city || '—'}`}
          </Txt>
        </Pressable>
      </Column>
      <IconButton
        bare
        icon="ellipsis-vertical"
        label="Действия с заявкой: номер, класс"
        size={32}
        color={C.mu}
        onPress={actions.regMenu}
      />
    </Row>
  );
}

function Tags({ entry, isFree }: { entry: Booking; isFree: boolean }) {
  const { discountLabel, discountPercent, reappliedAt, rejectReason, prevRejectReason } = entry;
  const off = (discountPercent ?? 0) >= 100 ? 'бесплатно' : `−${discountPercent ?? 0}%`;
  const reasons = [
    entry.status === 'REJECTED' && rejectReason && `Причина отказа: ${rejectReason}`,
    reappliedAt && prevRejectReason && `Прошлый отказ: ${prevRejectReason}`,
  ];
  return (
    <>
      <Row wrap gap={6}>
        <Pill small outlined {...(own(STATUSES, entry.status) ?? WAITING)} />
        {isFree ? null : entry.paymentStatus === 'PAID' ? (
          <Pill small icon="card" color={HUE.green} label="Оплачено" />
        ) : (
          <Pill small icon="card-outline" color={C.acc} label="Не оплачено" />
        )}
        {discountLabel ? (
          <Pill small icon="pricetag" color={C.pur} label={`${off} ${discountLabel}`} />
        ) : null}
        {reappliedAt ? <Pill small icon="refresh" color={HUE.blue} label="Подана заново" /> : null}
      </Row>
      {reasons.map((reason, i) =>
        reason ? (
          <Txt key={i} kind="bodySm" color={C.mu} lines={3}>
            {reason}
          </Txt>
        ) : null,
      )}
    </>
  );
}

type EntryCardProps = {
  entry: Booking;
  isFree: boolean;
  classes: EventClass[] | undefined;
  load: () => Promise<void>;
  onSticker: (entry: Booking) => void;
};

export function EntryCard({ entry, isFree, classes, load, onSticker }: EntryCardProps) {
  const [busy, work] = useAction();
  const actions = actionsOn(entry, { classes, load, work });
  const { color } = own(STATUSES, entry.status) ?? WAITING;
  return (
    <SwipeRow
      left={[{ label: 'Допустить', icon: 'checkmark-circle', color: HUE.green, onPress: actions.admit }]}
      right={[{ label: 'Отклонить', icon: 'close-circle', color: C.acc, onPress: actions.reject }]}
    >
      <Panel
        role="group"
        aria-label={entry.user?.name ?? undefined}
        style={[styles.card, { borderLeftColor: color }]}
      >
        <Rider entry={entry} actions={actions} />
        <Tags entry={entry} isFree={isFree} />
        <Papers entry={entry} isFree={isFree} actions={actions} />
        {busy ? (
          <Spinner style={styles.busy} />
        ) : entry.status === 'PENDING' ? (
          <Row>
            <Button grow color={HUE.green} label="Допустить" onPress={actions.admit} />
            <Button grow look="tinted" label="Отклонить" onPress={actions.reject} />
          </Row>
        ) : entry.status === 'ADMITTED' ? (
          <Sticker entry={entry} onIssue={() => onSticker(entry)} onRevoke={actions.revokeSticker} />
        ) : null}
      </Panel>
    </SwipeRow>
  );
}

const styles = StyleSheet.create({
  card: { padding: 12, borderLeftWidth: 3 },
  top: { alignItems: 'flex-start' },
  number: {
    minWidth: 50,
    alignItems: 'center',
    paddingHorizontal: 4,
    paddingVertical: 5,
    borderRadius: T.radius.md,
    borderWidth: 1.5,
  },
  classLine: { flexDirection: 'row', alignItems: 'center', gap: 2 },
  // The town beside it gives way first.
  dotted: { flexShrink: 0, maxWidth: '75%', textDecorationLine: 'underline', textDecorationStyle: 'dotted' },
  busy: { height: 46 },
});
