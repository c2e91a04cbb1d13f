import { StyleSheet } from 'react-native';

import { money } from '@/core/text/numbers';
import { dayWord } from '@/events/vocabulary';
import { Icon } from '@/ui/Icon';
import { Column, Row } from '@/ui/layout';
import { Oswald } from '@/ui/Oswald';
import { Pill } from '@/ui/Pill';
import { C, HUE, readable, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type RiderDiscount, type TierRow, type TierView } from '../rules/fees';

// The lines of which both generations make their block of fees.

export const Free = () => (
  <Oswald bold size={28} color={HUE.green}>
    Бесплатно
  </Oswald>
);

export const CurrentPrice = ({ view }: { view: TierView }) => (
  <Column gap={2}>
    <Row wrap gap={10}>
      <Oswald bold size={28}>
        {money(view.price)}
      </Oswald>
      {view.saving > 0 ? (
        <>
          <Txt color={C.mu2} style={styles.struck}>
            {money(view.price + view.saving)}
          </Txt>
          <Pill label={`выгода ${money(view.saving)}`} color={HUE.green} />
        </>
      ) : null}
    </Row>
    <Txt kind="bodySm" color={C.mu}>
      {view.line}
    </Txt>
  </Column>
);

export const RiderPrice = ({ discount, after = '' }: { discount: RiderDiscount; after?: string }) => (
  <Row style={styles.mine}>
    <Icon name="pricetag" size={15} color={HUE.green} />
    <Txt kind="bodySm" grow>{`Ваша цена · ${discount.label}${after}`}</Txt>
    <Txt kind="h2" color={HUE.green}>
      {discount.price > 0 ? money(discount.price) : 'Бесплатно'}
    </Txt>
  </Row>
);

/** `lead` is how the sentence begins while there is more than a day left. */
export function DaysLeft({ view: { daysLeft, nextPrice }, lead }: { view: TierView; lead: string }) {
  if (daysLeft === null || nextPrice === null) return null;
  return (
    <Row gap={6}>
      <Icon name="trending-up" size={15} color={readable(C.gold)} />
      <Txt kind="caption" color={readable(C.gold)} grow>
        {daysLeft <= 1
          ? `Сегодня последний день этой цены — завтра ${money(nextPrice)}`
          : `${lead} ${daysLeft} ${dayWord(daysLeft)} — потом ${money(nextPrice)}`}
      </Txt>
    </Row>
  );
}

export const OtherTiers = ({ rows }: { rows: readonly TierRow[] }) =>
  rows.map(({ when, name, price, passed }, i) => {
    const look = { kind: 'bodySm', color: passed ? C.mu2 : C.text, style: passed && styles.struck } as const;
    return (
      <Row key={i}>
        {when ? (
          <Txt {...look} color={passed ? C.mu2 : C.mu} style={[look.style, styles.whole]}>
            {when}
          </Txt>
        ) : null}
        <Txt {...look} grow lines={1}>
          {name}
        </Txt>
        <Txt {...look} weight="700" style={[look.style, styles.whole]}>
          {money(price)}
        </Txt>
      </Row>
    );
  });

const styles = StyleSheet.create({
  struck: { textDecorationLine: 'line-through' },
  whole: { flexShrink: 0 },
  mine: { padding: 10, borderRadius: T.radius.sm, backgroundColor: HUE.green + '14' },
});
