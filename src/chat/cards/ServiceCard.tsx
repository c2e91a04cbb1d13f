/*
 * Renders the service request of a message and offers the next step on it. The wording follows the
 * reader's side, the facts that are present are laid out in turn, and the whole record is handed
 * to NextStep, which chooses the buttons by side and status. A request whose vehicle is gone gets
 * a muted card with one line and no buttons.
 */
import { router } from 'expo-router';
import { StyleSheet } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { dotted } from '@/core/text/names';
import { fmtDateRu } from '@/core/time/civilDay';
import { hoursText } from '@/garage/format';
import { executorStatus, ownerStatus, rub, toneColor } from '@/garage/requestTexts';
import { Button } from '@/ui/controls/Button';
import { tap } from '@/ui/cues';
import { Icon } from '@/ui/Icon';
import { Column, Row } from '@/ui/layout';
import { C, readable } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type ChatServiceCard } from '../cardRecords';
import { type ChatMessage } from '../records';
import { CardFrame } from './CardFrame';

/**
 * The rest is told as a count: nine works give six lines and «Ещё работ: 3».
 */
const SHOWN_WORKS = 6;
const UNNUMBERED = 'Заявка на обслуживание';

/** A service request as it stands, in the words of the side that reads it. It sends nothing itself. */
export function ServiceCard({ m: { service } }: { m: ChatMessage }) {
  if (!service) return null;
  if (service.gone) {
    return (
      <CardFrame muted icon="construct-outline" kind={UNNUMBERED}>
        <Txt color={C.mu}>Техника удалена из гаража</Txt>
      </CardFrame>
    );
  }
  // Read only after the check for a gone vehicle. The optional facts have guards of their own
  // below, so a missing one leaves no empty row; a price of 0 counts as missing too.
  const { number, moto, hours, reasonTitle, works, comment, plannedAt, priceEstimate } = service;
  // The same status reads differently for the two sides. A missing owner counts as the executor's
  // side.
  const status = (service.owner ? ownerStatus : executorStatus)(service);
  const color = readable(toneColor(status.tone));
  return (
    <CardFrame icon="document-text" kind={number ? `Заказ-наряд № ${number}` : UNNUMBERED}>
      <Column gap={2}>
        <Txt kind="h2">{moto}</Txt>
        <Txt kind="bodySm" color={C.mu}>
          {dotted(hoursText(hours), reasonTitle)}
        </Txt>
      </Column>
      {works?.length ? <Works works={works} /> : null}
      {comment ? <Txt kind="bodySm" color={C.mu} lines={4}>{`Со слов заказчика: «${comment}»`}</Txt> : null}
      {plannedAt ? <Txt kind="bodySm">{`Дата приёма техники: ${fmtDateRu(plannedAt)}`}</Txt> : null}
      {priceEstimate ? <Txt kind="bodySm">{`Предварительная стоимость: ${rub(priceEstimate)}`}</Txt> : null}
      <Row gap={6} style={styles.status}>
        <Icon name={status.icon} size={17} color={color} />
        <Txt kind="bodySm" weight="700" color={color}>
          {status.text}
        </Txt>
      </Row>
      <NextStep {...service} />
    </CardFrame>
  );
}

/**
 * Keyed by place, since two works may bear the same title and the list is only cut, never
 * reordered.
 */
const Works = ({ works }: { works: string[] }) => (
  <Column gap={2}>
    {works.slice(0, SHOWN_WORKS).map((title, i) => (
      <Txt key={i} kind="bodySm">{`${i + 1}. ${title}`}</Txt>
    ))}
    {works.length > SHOWN_WORKS ? (
      <Txt kind="bodySm" color={C.mu}>{`Ещё работ: ${works.length - SHOWN_WORKS}`}</Txt>
    ) : null}
  </Column>
);

/**
 * An executor's NEW request can be accepted or declined, and an owner's READY one leads to taking
 * over the work. The other cases share one general button.
 */
function NextStep({ requestId, owner, status }: ChatServiceCard) {
  // apiPath handles only the id; the query is joined on as it is, so it has to bring its own
  // question mark.
  const open = (query = '') => router.navigate(apiPath`/service/requests/${requestId}` + query);
  if (!owner && status === 'NEW') {
    // Returns a handler, so calling it in the markup does not navigate during render. The decision
    // is merely carried along, as in '?act=accept'; nothing about the request changes here.
    const decide = (act: 'accept' | 'decline') => () => {
      tap();
      open(`?act=${act}`);
    };
    return (
      <Row gap={6}>
        <Button grow icon="checkmark" label="Принять" spoken="Принять заявку" onPress={decide('accept')} />
        <Button
          grow
          look="plain"
          icon="close"
          label="Не могу"
          spoken="Не могу взять заявку"
          onPress={decide('decline')}
        />
      </Row>
    );
  }
  return owner && status === 'READY' ? (
    <Button look="tinted" icon="open-outline" label="Принять работы" onPress={() => open('?confirm=1')} />
  ) : (
    <Button look="tinted" icon="open-outline" label="Открыть заявку" onPress={open} />
  );
}

const styles = StyleSheet.create({ status: { alignItems: 'flex-start', marginVertical: 2 } });
