/*
 * Shows a ride proposal, takes the viewer's answer and leads on to the event made from it. All is
 * drawn from the message's card: answers go out through changeCard, and the full list of who
 * answered what is read only when the row of faces is pressed. At the foot, EventButton opens the
 * event if there is one, or else offers to create it on the viewer's own message.
 */
import { router } from 'expo-router';
import { StyleSheet } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { FaceStack } from '@/people/FaceStack';
import { Pressable } from '@/platform/screen/Pressable';
import { Button } from '@/ui/controls/Button';
import { tap } from '@/ui/cues';
import { Icon, type IconName } from '@/ui/Icon';
import { Row } from '@/ui/layout';
import { openInfo, useAction } from '@/ui/sheets';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type RideAnswer, type RideProposal, type RideProposalRsvps } from '../cardRecords';
import { CardFrame } from './CardFrame';
import { changeCard, type CardProps, readAnswers } from './cardRequests';
import { cardMoment } from './moments';
import { answersText, creationPath, hasTakers, proposalKind, rsvpsText } from './proposal';

const ANSWERS: [answer: RideAnswer, label: string, icon: IconName][] = [
  ['GOING', 'Участвую', 'checkmark-circle-outline'],
  ['MAYBE', 'Возможно', 'help-circle-outline'],
  ['NO', 'Нет', 'close-circle-outline'],
];

export function RideCard(card: CardProps) {
  const ride = card.m.card as RideProposal;
  // Kept apart from run, so the spinner shows while an answer is sent and not while the answers
  // are read.
  const [isAnswering, runAnswer] = useAction();
  const [, run] = useAction();

  // Pressing the current answer again takes it back: with my at 'GOING', a press on 'GOING' gives
  // the status null, and one on 'NO' gives 'NO'. This is worked out from the ride as rendered,
  // before anything is sent.
  function answer(chosen: RideAnswer) {
    const isRepeated = chosen === ride.my;
    const status = isRepeated ? null : chosen;
    // Without an answer, my may be null or absent; ?? null makes both equal the null of a
    // withdrawn answer.
    const hasAnswered = ({ my }: RideProposal) => (my ?? null) === status;
    // On a linked ride a repeated press ends after the tap: no request is made, and the answer
    // stays.
    const send = async () => {
      tap();
      // Once it is an event, the answer is an invitation's: it can be changed, but not taken back.
      if (status || !ride.linked) await changeCard(card, 'rsvp', { status }, hasAnswered);
    };
    void runAnswer(send, { phrase: 'ответить' });
  }
  // Reached only when hasTakers holds, as the row is disabled otherwise. The sheet opens after the
  // answers have been read, so a failed read opens nothing.
  const showAnswers = () =>
    run(async () => {
      openInfo({ title: ride.title, body: rsvpsText(await readAnswers<RideProposalRsvps>(card, 'rsvps')) });
    });

  // The answer buttons need three things at once: canAct, a ride that is not past, and a viewer
  // who is not the host. The row of faces stays in any case.
  return (
    <CardFrame icon="flag" kind={proposalKind(ride)} muted={ride.past} busy={isAnswering}>
      <Txt kind="h2">{ride.title}</Txt>
      <Fact icon="time-outline" text={cardMoment(ride.startsAt)} />
      <Fact icon="location-outline" text={ride.place} />
      {ride.note ? (
        <Txt kind="bodySm" color={C.mu} lines={4}>
          {ride.note}
        </Txt>
      ) : null}
      {card.canAct && !ride.past && !ride.isHost ? <Answers chosen={ride.my} onPress={answer} /> : null}
      <Pressable
        role="button"
        aria-label="Участники"
        disabled={!hasTakers(ride)}
        onPress={showAnswers}
        style={styles.takers}
      >
        <FaceStack people={ride.going} size={20} overlap={6} max={5} />
        <Txt kind="caption" color={hasTakers(ride) ? C.accTxt : C.mu}>
          {answersText(ride)}
        </Txt>
      </Pressable>
      <EventButton {...card} />
    </CardFrame>
  );
}

/**
 * Draws nothing for a missing or empty text, so a proposal without a place leaves no bare icon.
 */
const Fact = ({ icon, text }: { icon: IconName; text?: string | null }) =>
  text ? (
    <Row gap={6}>
      <Icon name={icon} size={15} color={C.mu} />
      <Txt kind="bodySm" lines={2}>
        {text}
      </Txt>
    </Row>
  ) : null;

const Answers = ({
  chosen,
  onPress,
}: {
  chosen?: RideAnswer | null;
  onPress: (answer: RideAnswer) => void;
}) => (
  <Row gap={5} style={styles.answers}>
    {ANSWERS.map(([answer, label, icon]) => {
      // The highlight follows the card's data and not the press, so it moves only once ride.my has
      // changed.
      const selected = answer === chosen;
      const color = selected ? C.onAcc : C.text;
      return (
        <Pressable
          key={answer}
          role="button"
          aria-label={label}
          aria-selected={selected}
          onPress={() => onPress(answer)}
          style={({ pressed }) => [styles.answer, selected && styles.selected, pressed && styles.pressed]}
        >
          <Icon name={icon} size={18} color={color} />
          <Txt kind="caption" weight="700" color={color} lines={1} maxFontSizeMultiplier={1.2}>
            {label}
          </Txt>
        </Pressable>
      );
    })}
  </Row>
);

/**
 * An existing event comes first: its button shows to everyone who sees the card, even when the
 * ride is past. Without one, creating is offered only on the viewer's own message and only while
 * the ride is not past.
 */
function EventButton({ m, chat }: CardProps) {
  const ride = m.card as RideProposal;
  const { eventId } = ride;
  if (eventId) {
    const open = () => router.navigate(apiPath`/event/${eventId}`);
    return <Button look="tinted" icon="calendar-outline" label="Открыть выезд" onPress={open} />;
  }
  if (!m.mine || ride.past) return null;
  return (
    <Button
      look="tinted"
      icon="add"
      label="Создать выезд"
      spoken="Создать выезд и пригласить участников"
      onPress={() => router.navigate(creationPath(chat.id, m.id, ride))}
    />
  );
}

const styles = StyleSheet.create({
  answers: { marginTop: 4 },
  answer: {
    flex: 1,
    minHeight: 52,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 2,
    borderRadius: 12,
    borderWidth: 1,
    borderColor: C.brd,
    backgroundColor: C.bg3,
  },
  selected: { borderColor: C.acc, backgroundColor: C.acc },
  pressed: { opacity: 0.7 },
  takers: { minHeight: 36, flexDirection: 'row', alignItems: 'center', gap: 8 },
});
