/*
 * Shows what taking part costs. tierView turns the event into a view of its prices, and without
 * one the section only says that it is free. Otherwise the discounts on offer come first, then the
 * current price with the rider's own, the days left, and the other tiers. The caller decides whose
 * discount applies and which note fits.
 */
import { Section } from '@/events/page/Section';
import { type EventRecord } from '@/events/records/event';
import { Panel, Row } from '@/ui/layout';
import { Pill } from '@/ui/Pill';
import { HUE, tone } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { CurrentPrice, DaysLeft, Free, OtherTiers, RiderPrice } from '../registration/prices';
import { type RiderDiscount, tierView } from '../rules/fees';

type PriceTiersProps = {
  event: EventRecord;
  /**
   * Null leaves out the line with the rider's own price.
   */
  myDiscount: RiderDiscount | null;
  /** The sums are an announcement's. */
  external: boolean;
  /** Whoever reads them can pay before the race. */
  mayPay: boolean;
};

export function PriceTiers({ event, myDiscount, external, mayPay }: PriceTiersProps) {
  const view = tierView(event);
  // The reminder that sums are for reference wins over the advice to pay early. When neither
  // applies the value is false, and no note is drawn.
  const note = external
    ? 'Суммы приведены справочно по анонсу — окончательную стоимость подтверждает организатор.'
    : mayPay && 'Оплатите сегодня — цена зафиксируется, дальнейшие повышения вас не коснутся';
  // Discounts may be missing altogether; both names are then undefined and the row of pills is
  // skipped. A discount of 30 reads as −30%, and one of 100 or more as free.
  const { female, child } = event.discounts ?? {};
  return (
    <Section title="Стоимость участия">
      {view ? (
        <>
          {female?.enabled || child?.enabled ? (
            <Row wrap gap={6}>
              {female?.enabled ? (
                <Pill
                  icon="female"
                  color={tone('#d4537e', '#c73264')}
                  label={female.percent >= 100 ? 'Девушкам — бесплатно' : `Девушкам −${female.percent}%`}
                />
              ) : null}
              {child?.enabled ? (
                <Pill
                  icon="happy-outline"
                  color={HUE.blue}
                  label={`детям до ${child.maxAge} ${child.percent >= 100 ? 'бесплатно' : `−${child.percent}%`}`}
                />
              ) : null}
            </Row>
          ) : null}
          <Panel>
            <CurrentPrice view={view} />
            {myDiscount ? (
              <RiderPrice
                discount={myDiscount}
                after={myDiscount.percent < 100 ? ` −${myDiscount.percent}%` : ''}
              />
            ) : null}
            <DaysLeft view={view} lead="Ранняя цена ещё" />
          </Panel>
          <OtherTiers rows={view.others} />
          {note ? <Txt kind="note">{note}</Txt> : null}
        </>
      ) : (
        <Free />
      )}
    </Section>
  );
}
