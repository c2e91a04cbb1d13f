/*
 * Draws three cards for a race: the organiser's figures with the way to the console, the
 * announcement with its price and reminder, and the race day with the rider's number and track
 * button. All read the race from `race`; `RaceDayCard` also needs `mine`, the rider's own
 * registration with its payment and track state. The cards keep no state: counts and wording come
 * from the rules, and presses go to the router or to the context.
 */
import { router } from 'expo-router';

import { plural } from '@/core/text/numbers';
import { classColor } from '@/events/classes';
import { isPaidOnSite, PAID_ON_SITE } from '@/events/paidOnSite';
import { Button } from '@/ui/controls/Button';
import { Figures } from '@/ui/Figures';
import { Column, Panel, Row } from '@/ui/layout';
import { Oswald } from '@/ui/Oswald';
import { Pill } from '@/ui/Pill';
import { C, HUE } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { REMINDER_PROMISE } from '../imported/bell';
import { ReminderRow } from '../imported/ReminderRow';
import { TrackButton } from '../page/blocks';
import { consoleOf } from '../page/console';
import { DayPlate } from '../page/Plate';
import { type EntrantProps, type RaceProps } from '../page/useRace';
import { capacityOf } from '../registration/classes';
import { isFree } from '../rules/fees';
import { raceDayWords } from '../rules/start';
import { Eyebrow, Footnote } from './cardParts';
import { PriceBox } from './PriceBox';

// What stands in the registration's place: for the organiser, on an announcement, on the day of the race.

export function OrganizerCard({ race: { ctx, event } }: RaceProps) {
  // A race without a count shows 0 entries instead of an empty figure.
  const entered = event.registeredCount ?? 0;
  const capacity = capacityOf(event);
  // More entries than places must not give a negative number: 52 entered for 50 places shows 0.
  // Without a capacity above 0 the figure is dropped, since 0 free places would read as a full
  // race.
  const free = { value: Math.max(0, capacity - entered), label: 'свободно мест' };
  return (
    <Panel gap={12}>
      <Eyebrow>ВЫ ОРГАНИЗАТОР</Eyebrow>
      <Figures
        figures={[
          { value: entered, label: plural(entered, 'заявка', 'заявки', 'заявок') },
          capacity > 0 && free,
        ]}
      />
      <Button icon="options" label="Управление гонкой" onPress={() => router.navigate(consoleOf(ctx.id))} />
      <Footnote>Карточку видят организатор и команда гонки. Ниже — экран, как у участника.</Footnote>
    </Panel>
  );
}

/**
 * A free race has no price box, and a finished one loses both the reminder and the promise below
 * it.
 */
export const AnnouncementCard = ({ race: { event } }: RaceProps) => (
  <Panel gap={12}>
    <Row>
      <Pill outlined label="АНОНС" color={HUE.blue} />
      <Txt kind="h2">Запись ведёт организатор</Txt>
    </Row>
    {isFree(event) ? null : <PriceBox event={event} external />}
    {event.status === 'FINISHED' ? null : (
      <>
        <ReminderRow event={event} generation={2} />
        <Footnote>{REMINDER_PROMISE}</Footnote>
      </>
    )}
  </Panel>
);

/**
 * An unpaid entry adds a link at the bottom. Its label depends on whether the fee is paid on the
 * spot, but either way the press calls `payRegistration`, and the button is busy while a payment
 * upload runs.
 */
export function RaceDayCard({ race, mine }: EntrantProps) {
  // A registration may have no class; the plate's colour and the day's words are then asked for
  // with undefined.
  const className = mine.reg.class?.name;
  const { title, sub, countdown } = raceDayWords(race.start, race.days, className);
  return (
    <Panel gap={12} style={{ borderColor: C.acc + '99' }}>
      <Row gap={12}>
        <DayPlate number={mine.reg.startNumber} color={classColor(className)} />
        <Column grow gap={2}>
          <Row wrap style={{ justifyContent: 'space-between', rowGap: 2 }}>
            <Oswald bold size={20}>
              {title}
            </Oswald>
            {countdown ? <Pill label={countdown} color={C.gold} /> : null}
          </Row>
          <Txt kind="bodySm" color={C.mu}>
            {sub}
          </Txt>
        </Column>
      </Row>
      <TrackButton race={race} mine={mine} />
      {mine.trackAvailable ? ( // else the button itself says why not
        <Footnote>
          Трек нужен для зачёта и безопасности. Включите до выезда на старт — запись идёт и с выключенным
          экраном.
        </Footnote>
      ) : null}
      {mine.paid ? null : (
        <Button
          small
          look="link"
          color={C.gold}
          icon="card-outline"
          label={isPaidOnSite(race.event) ? PAID_ON_SITE : 'Оплата не отмечена — загрузить чек'}
          busy={race.ctx.uploadingPayment}
          onPress={race.ctx.payRegistration}
        />
      )}
    </Panel>
  );
}
