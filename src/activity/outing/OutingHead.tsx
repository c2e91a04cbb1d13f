import { router } from 'expo-router';
import { type ReactNode } from 'react';
import { StyleSheet } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { dotted } from '@/core/text/names';
import { fmtDur } from '@/core/time/rideFormat';
import { Pressable } from '@/platform/screen/Pressable';
import { IconButton } from '@/ui/controls/IconButton';
import { Icon } from '@/ui/Icon';
import { Column, Row } from '@/ui/layout';
import { Pill } from '@/ui/Pill';
import { Spinner } from '@/ui/Spinner';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type OutingRecord } from '../records';
import { AiSparkle } from './coach/AiSparkle';
import { dateLine, kmText, sourcesLine, typeLabel } from './words';

type OutingHeadProps = {
  record: OutingRecord;
  isEvent: boolean;
  isCoachBusy: boolean;
  isCardBusy: boolean;
  onShare: () => void;
  /** A button without its action is not there. */
  onCoach?: () => void;
  onMore?: () => void;
};

export function OutingHead({
  record,
  isEvent,
  isCoachBusy,
  isCardBusy,
  onShare,
  onCoach,
  onMore,
}: OutingHeadProps) {
  const position = record._race?.position;
  const sparkle = (size: number) => (isCoachBusy ? <Spinner /> : <AiSparkle size={size} />);
  return (
    <>
      <Row style={styles.top}>
        <Title record={record} isEvent={isEvent} />
        {onCoach ? (
          <Plate spoken="Разбор поездки" onPress={onCoach}>
            {sparkle(17)}
          </Plate>
        ) : null}
        {onMore ? (
          <IconButton icon="ellipsis-horizontal" label="Действия с поездкой" onPress={onMore} />
        ) : null}
      </Row>
      <Row>
        <Txt kind="h2" color={C.mu} grow lines={1}>
          <Txt kind="display">{kmText(record)}</Txt> км · {fmtDur(record.durationS)}
        </Txt>
        {position ? <Pill outlined icon="trophy" color={C.gold} label={`${position} место`} /> : null}
      </Row>
      <Row>
        <Plate label="Поделиться" spoken="Поделиться поездкой" onPress={onShare}>
          {isCardBusy ? <Spinner /> : <Icon name="share-outline" size={16} />}
        </Plate>
        {onCoach ? (
          <Plate label="AI-разбор" spoken="AI-разбор поездки" onPress={onCoach}>
            {sparkle(15)}
          </Plate>
        ) : null}
      </Row>
    </>
  );
}

function Title({ record, isEvent }: Pick<OutingHeadProps, 'record' | 'isEvent'>) {
  const { text, byWatch } = dateLine(record, isEvent);
  const sources = sourcesLine(record);
  const { event } = record;
  const eventTitle = event?.title || 'Событие';
  return (
    <Column grow gap={1}>
      <Txt role="heading" kind="h1" lines={1}>
        {record.note || (isEvent ? 'Событие' : 'Личная поездка')}
      </Txt>
      <Txt kind="note" color={C.mu} lines={1}>
        {text}
        {byWatch ? (
          <>
            {'  '}
            <Icon name="watch-outline" size={12} color={C.mu} />
            {byWatch}
          </>
        ) : null}
      </Txt>
      {sources ? (
        <Txt kind="note" lines={1}>
          {sources}
        </Txt>
      ) : null}
      {event ? (
        <Pressable
          role="link"
          aria-label={`Открыть событие ${eventTitle}`}
          hitSlop={8}
          onPress={() => router.navigate(apiPath`/event/${event.id}`)}
        >
          <Txt kind="caption" color={C.accTxt} lines={1}>
            {dotted(typeLabel(record), eventTitle)} ›
          </Txt>
        </Pressable>
      ) : null}
    </Column>
  );
}

type PlateProps = { label?: string; spoken: string; onPress: () => void; children: ReactNode };

/** A button whose icon may be a spinner while it can still be pressed. */
const Plate = ({ label, spoken, onPress, children }: PlateProps) => (
  <Pressable
    role="button"
    aria-label={spoken}
    hitSlop={4}
    onPress={onPress}
    style={({ pressed }) => [styles.plate, label ? styles.wide : null, pressed && styles.pressed]}
  >
    {children}
    {label ? (
      <Txt kind="bodySm" weight="700" lines={1}>
        {label}
      </Txt>
    ) : null}
  </Pressable>
);

const styles = StyleSheet.create({
  top: { alignItems: 'flex-start' },
  plate: {
    minWidth: 40,
    height: 40,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    borderRadius: T.radius.md,
    borderWidth: 1,
    borderColor: C.brd,
    backgroundColor: C.bg2,
  },
  wide: { flex: 1 },
  pressed: { opacity: 0.6 },
});
