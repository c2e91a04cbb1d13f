/*
 * Shows the poll that a message carries and lets people vote, see who voted and close it. All it
 * draws comes from the message's card; it keeps no votes of its own. Voting and closing go through
 * changeCard, together with a test that tells whether a given poll is as wanted, while the voters
 * are read only when asked for. The rows come from optionRows, and Option draws each with its bar.
 */
import { StyleSheet, View } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { Button } from '@/ui/controls/Button';
import { tap } from '@/ui/cues';
import { Icon } from '@/ui/Icon';
import { Column, Row } from '@/ui/layout';
import { openInfo, useAction } from '@/ui/sheets';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type ChatPoll, type PollVoters } from '../cardRecords';
import { CardFrame } from './CardFrame';
import { changeCard, type CardProps, readAnswers } from './cardRequests';
import { choiceAfter, hasChosen, type OptionRow, optionRows, pollFooter, pollKind, votersText } from './poll';
import { PollBar } from './PollBar';

const CLOSING = {
  title: 'Закрыть голосование?',
  body: 'Голосовать больше будет нельзя, итоги останутся в чате.',
  confirmLabel: 'Закрыть',
};

/**
 * canClose is split off so that the rest can be handed whole to changeCard and readAnswers.
 */
export function PollCard({ canClose, ...card }: CardProps & { canClose: boolean }) {
  // The cast checks nothing: this must be rendered only for a message whose card is a poll.
  const poll = card.m.card as ChatPoll;
  // Voting has an action of its own, so the card's spinner turns for a vote but not for closing or
  // for reading the voters.
  const [isVoting, runVote] = useAction();
  const [, run] = useAction();

  // The request carries the options that choiceAfter gives for this press on the poll as rendered,
  // and hasChosen tests against the same ones.
  const vote = (idx: number) =>
    runVote(
      () => {
        tap();
        const options = choiceAfter(poll, idx);
        return changeCard<ChatPoll>(card, 'vote', { options }, (now) => hasChosen(now, options));
      },
      { phrase: 'проголосовать' },
    );
  const showVoters = () =>
    run(async () => {
      const body = votersText(poll, await readAnswers<PollVoters>(card, 'voters'));
      openInfo({ title: 'Результаты голосования', body });
    });
  // A missing closed counts as still open.
  const isClosed = (now: ChatPoll) => Boolean(now.closed);
  // Nobody can vote after closing, so CLOSING is put to the user as a question first.
  const close = () => run(() => changeCard(card, 'close', {}, isClosed), { confirm: CLOSING });

  return (
    <CardFrame
      icon={poll.closed ? 'lock-closed' : 'stats-chart'}
      kind={pollKind(poll)}
      muted={poll.closed}
      busy={isVoting}
    >
      <Txt kind="h2">{poll.question}</Txt>
      <View>
        {optionRows(poll).map((option, order) => (
          <Option
            key={option.idx}
            option={option}
            order={order}
            multi={Boolean(poll.multi)}
            disabled={Boolean(poll.closed) || !card.canAct}
            onPress={() => void vote(option.idx)}
          />
        ))}
      </View>
      <Row wrap gap={0} style={styles.footer}>
        <Txt kind="note" color={C.mu}>
          {pollFooter(poll)}
        </Txt>
        <Row gap={12}>
          {poll.voters ? (
            <Button small look="link" label="Кто голосовал" spoken="Кто как голосовал" onPress={showVoters} />
          ) : null}
          {canClose && !poll.closed ? (
            <Button
              small
              look="link"
              color={C.mu}
              label="Закрыть"
              spoken="Закрыть голосование"
              onPress={close}
            />
          ) : null}
        </Row>
      </Row>
    </CardFrame>
  );
}

type OptionProps = {
  option: OptionRow;
  /**
   * The place in the list, from 0; it only sets how long the bar waits before it grows.
   */
  order: number;
  multi: boolean;
  /**
   * True once the poll is closed or when the card's canAct is false.
   */
  disabled: boolean;
  onPress: () => void;
};

function Option({ option: { text, mine, pct, lead, spoken }, order, multi, disabled, onPress }: OptionProps) {
  // Square marks stand for several answers, round ones for a single answer; the role below tells
  // screen readers the same.
  const [on, off] = multi
    ? (['checkbox', 'square-outline'] as const)
    : (['checkmark-circle', 'ellipse-outline'] as const);
  // While pct is null, neither the number nor the bar is there. PollBar therefore mounts when the
  // results first show, which is what starts its growth from 0.
  return (
    <Pressable
      role={multi ? 'checkbox' : 'radio'}
      aria-checked={mine}
      aria-label={spoken}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [styles.option, pressed && styles.pressed]}
    >
      <Icon name={mine ? on : off} size={22} color={mine ? C.acc : C.mu2} />
      <Column grow gap={4}>
        <Row>
          <Txt grow lines={2} weight={lead ? '800' : '500'}>
            {text}
          </Txt>
          {pct === null ? null : (
            <Txt
              kind="bodySm"
              weight="700"
              color={lead ? C.accTxt : C.mu}
              style={T.text.num}
            >{`${pct}%`}</Txt>
          )}
        </Row>
        {pct === null ? null : <PollBar pct={pct} lead={lead} order={order} />}
      </Column>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  option: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 10, paddingVertical: 5 },
  pressed: { opacity: 0.6 },
  footer: { justifyContent: 'space-between', columnGap: 12 },
});
