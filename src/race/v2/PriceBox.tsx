/*
 * Shows what a rider pays: the current price, the rider's own discount, pills for the women's and
 * children's discounts, the days left and, on request, the other tiers. The tier prices come from
 * one tierView result, and the only state is whether the other tiers are unfolded.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { counted } from '@/core/text/numbers';
import { type EventRecord } from '@/events/records/event';
import { Button } from '@/ui/controls/Button';
import { Column, Row } from '@/ui/layout';
import { Pill } from '@/ui/Pill';
import { C, ink, T, tone } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { CurrentPrice, DaysLeft, Free, OtherTiers, RiderPrice } from '../registration/prices';
import { type RiderDiscount, tierView } from '../rules/fees';

type PriceBoxProps = {
  event: EventRecord;
  myDiscount?: RiderDiscount | null;
  /** The sums are an announcement's. */
  external?: boolean;
};

export function PriceBox({ event, myDiscount, external }: PriceBoxProps) {
  const [showAll, setShowAll] = useState(false);
  // Without a view Free replaces the whole box. This early return has to stay after useState, as
  // hooks must run in the same order on each render.
  const view = tierView(event);
  if (!view) return <Free />;
  // Either discount may be missing or switched off, and the row is drawn only if one is enabled.
  // From 100 percent up a pill says free: 50 gives '−50 %', 100 gives 'бесплатно'.
  const { female, child } = event.discounts ?? {};
  return (
    <Column gap={10} style={styles.box}>
      <CurrentPrice view={view} />
      {myDiscount ? <RiderPrice discount={myDiscount} /> : null}
      {female?.enabled || child?.enabled ? (
        <Row wrap gap={6}>
          {female?.enabled ? (
            <Pill
              color={tone('#f472b6', '#c73264')}
              label={female.percent >= 100 ? 'Девушкам — бесплатно' : `Девушкам −${female.percent} %`}
            />
          ) : null}
          {child?.enabled ? (
            <Pill
              color={tone('#7fb0f5', '#2469da')}
              label={`Детям до ${counted(child.maxAge, 'года', 'лет', 'лет')} ${child.percent >= 100 ? 'бесплатно' : `−${child.percent} %`}`}
            />
          ) : null}
        </Row>
      ) : null}
      <DaysLeft view={view} lead="Эта цена ещё" />
      {view.others.length ? (
        <Button
          small
          iconLast
          look="link"
          color={C.mu}
          icon={showAll ? 'chevron-up' : 'chevron-down'}
          label={showAll ? 'Свернуть цены' : 'Все цены по датам'}
          style={styles.toggle}
          onPress={() => setShowAll(!showAll)}
        />
      ) : null}
      {showAll ? <OtherTiers rows={view.others} /> : null}
      {external ? (
        <Txt kind="note">Суммы справочно, по анонсу — окончательную стоимость подтверждает организатор.</Txt>
      ) : null}
    </Column>
  );
}

const styles = StyleSheet.create({
  box: { padding: 12, borderRadius: T.radius.md, backgroundColor: ink(0.04) },
  toggle: { alignSelf: 'flex-start', marginVertical: -6 },
});
