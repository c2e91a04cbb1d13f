/*
 * Shows a strip of question cards, each with a yes and a no button. A press goes from the card
 * through its press lock to `answer`, which first tells the parent which card was answered and
 * then carries the answer out. The parent owns the list of cards; nothing here removes one.
 */
import { memo } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { usePressLock } from '@/core/load/pressLock';
import { Button } from '@/ui/controls/Button';
import { Icon } from '@/ui/Icon';
import { Row } from '@/ui/layout';
import { FadeInUp } from '@/ui/motion/FadeInUp';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { answerServiceCard, type ServiceCardDef } from './serviceCards';
import { Glow, STRIP, StripHeading } from './strip';

type ServiceCarouselProps = { cards?: readonly ServiceCardDef[] | null; onAnswered: (key: string) => void };

export const ServiceCarousel = memo(function ServiceCarousel({ cards, onAnswered }: ServiceCarouselProps) {
  // Without cards the heading goes too, so no empty section is left in the feed.
  if (!cards?.length) return null;
  // `onAnswered` comes first and isn't held up by the work behind the answer. It gets the key for
  // a refusal as well as for a consent. The promise is returned so that the card's lock can follow
  // it.
  const answer = (card: ServiceCardDef, granted: boolean) => {
    onAnswered(card.key);
    return answerServiceCard(card, granted);
  };
  return (
    <View>
      <StripHeading title="ПОЛЕЗНОЕ" />
      <ScrollView {...STRIP}>
        {cards.map((card) => (
          <ServiceCard key={card.key} card={card} onAnswer={answer} />
        ))}
      </ScrollView>
    </View>
  );
});

type ServiceCardProps = {
  card: ServiceCardDef;
  /**
   * `granted` is true from the yes button and false from the no button.
   */
  onAnswer: (card: ServiceCardDef, granted: boolean) => Promise<void>;
};

function ServiceCard({ card, onAnswer }: ServiceCardProps) {
  const { accent, icon, title, text, yes, no } = card;
  // One lock serves both buttons: while an answer is under way `busy` disables the pair, so a card
  // can't be answered yes and no at once.
  const [busy, run] = usePressLock();
  // `answer(true)` in the markup answers nothing yet; it builds the press handler. `void` drops
  // the promise, as a press handler has no use for it.
  const answer = (granted: boolean) => () => void run(() => onAnswer(card, granted));
  return (
    <FadeInUp distance={0} duration={240} style={[styles.card, { borderColor: accent + '44' }]}>
      <Glow from={accent + '2e'} stop={0.62} disc={{ color: accent + '1a', radius: 38, left: '90%' }} />
      <Row>
        <View style={[styles.tile, { backgroundColor: accent + '24' }]}>
          <Icon name={icon} size={15} color={accent} />
        </View>
        <Txt weight="800" lines={2} grow>
          {title}
        </Txt>
      </Row>
      <Txt kind="caption" color={C.mu} lines={3}>
        {text}
      </Txt>
      <Row gap={16} style={styles.answers}>
        <Button small look="tinted" color={accent} label={yes} disabled={busy} onPress={answer(true)} />
        <Button small look="link" color={C.mu} label={no} disabled={busy} onPress={answer(false)} />
      </Row>
    </FadeInUp>
  );
}

/**
 * `overflow: 'hidden'` clips the glow to the rounded corners. The automatic top margin of
 * `answers` keeps the buttons at the bottom when a short text leaves room in the 150 minimum
 * height.
 */
const styles = StyleSheet.create({
  card: {
    width: 234,
    minHeight: 150,
    gap: 6,
    padding: 11,
    borderRadius: 18,
    borderWidth: 1,
    overflow: 'hidden',
    backgroundColor: C.bg2,
  },
  tile: { width: 30, height: 30, borderRadius: 9, alignItems: 'center', justifyContent: 'center' },
  answers: { marginTop: 'auto' },
});
