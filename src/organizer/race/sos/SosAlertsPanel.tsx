import { StyleSheet } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { write } from '@/core/api/write';
import { dial } from '@/core/links/links';
import { useNow } from '@/core/load/useNow';
import { dotted } from '@/core/text/names';
import { AGO, timeAgo } from '@/core/time/ago';
import { type SosAlert } from '@/ride/sos/alert';
import { MAP_SEARCH_URL } from '@/settings';
import { Button } from '@/ui/controls/Button';
import { Icon } from '@/ui/Icon';
import { Column, Panel, Row } from '@/ui/layout';
import { openExternal } from '@/ui/openExternal';
import { Pill } from '@/ui/Pill';
import { runAction, useAction } from '@/ui/sheets';
import { C, HUE } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { activeIn, useAlerts } from './useAlerts';

const RED = '#dc2626';

const agoTxt = (moment: SosAlert['created_at'], now: number) =>
  timeAgo(moment, now, { ...AGO, days: (_, at) => AGO.hours(Math.floor((now - at.getTime()) / 3_600_000)) });

const Detail = ({ children }: { children: string }) => (
  <Txt kind="bodySm" color={C.mu}>
    {children}
  </Txt>
);

type AlertCardProps = { alert: SosAlert; now: number; act: (action: 'ack' | 'resolve') => Promise<void> };

function AlertCard({ alert, now, act }: AlertCardProps) {
  const [taking, run] = useAction();
  const isTaken = alert.status === 'ACKNOWLEDGED';
  const isSelf = alert.type === 'SELF';
  const phone = alert.subject_phone || alert.reporter_phone;
  const [lat, lng] = [alert.subject_lat ?? alert.lat, alert.subject_lng ?? alert.lng];
  const color = isTaken ? C.gold : C.red;
  const confirmResolve = () =>
    void runAction(() => act('resolve'), {
      confirm: {
        title: 'Закрыть тревогу?',
        body: 'Отметить происшествие как разрешённое.',
        confirmLabel: 'Закрыть',
        tone: 'danger',
      },
    });
  return (
    <Column style={[styles.card, { backgroundColor: color + '14' }]}>
      <Row style={styles.apart}>
        <Pill
          outlined
          icon={isSelf ? 'medkit' : 'people'}
          label={isTaken ? 'ПРИНЯТО' : 'SOS'}
          color={color}
        />
        <Detail>{agoTxt(alert.created_at, now)}</Detail>
      </Row>
      <Txt kind="h1">
        {isSelf
          ? alert.subject_name || 'Участник'
          : dotted(`Райдер №${alert.subject_start_number ?? '—'}`, alert.subject_name)}
      </Txt>
      {alert.note ? <Txt style={styles.note}>«{alert.note}»</Txt> : null}
      {isSelf ? null : <Detail>{`Сообщил: ${alert.reporter_name || '—'}`}</Detail>}
      {isTaken && alert.acknowledged_by_name ? (
        <Detail>{`Принял: ${alert.acknowledged_by_name}`}</Detail>
      ) : null}
      <Row>
        {phone ? (
          <Button
            grow
            icon="call"
            color={HUE.green}
            label="Позвонить"
            onPress={() => dial(phone.replace(/[^\d+]/g, ''))}
          />
        ) : null}
        {lat != null && lng != null ? (
          <Button
            grow
            icon="map"
            color={HUE.blue}
            label="На карте"
            onPress={() => openExternal(`${MAP_SEARCH_URL}?api=1&query=${Number(lat)},${Number(lng)}`)}
          />
        ) : null}
      </Row>
      <Row>
        {isTaken ? null : (
          <Button
            grow
            color={C.gold}
            label="Принял"
            busy={taking}
            onPress={() => void run(() => act('ack'))}
          />
        )}
        <Button grow look="plain" label="Закрыть" onPress={confirmResolve} />
      </Row>
    </Column>
  );
}

/** The calls for help of an event. Without any it takes no room. */
export function SosAlertsPanel({ eventId }: { eventId: string }) {
  const { alerts, at, load } = useAlerts(eventId);
  const now = Math.max(at, useNow()); // without a network the calls grow older all the same
  if (alerts.length === 0) return null;
  return (
    <Panel flush style={styles.panel}>
      <Row role="alert" aria-live="polite" style={styles.head}>
        <Icon name="warning" color="#fff" />
        <Txt kind="h1" color="#fff">
          SOS · {activeIn(alerts).length} активн.
        </Txt>
      </Row>
      {alerts.map((alert) => (
        <AlertCard
          key={alert.id}
          alert={alert}
          now={now}
          // Whoever has pressed «Принял» must not believe it done because a Wi-Fi's own page has answered.
          act={(action) => write.post(apiPath`/events/${eventId}/sos/${alert.id}/${action}`).then(load)}
        />
      ))}
    </Panel>
  );
}

const styles = StyleSheet.create({
  panel: { borderWidth: 2, borderColor: RED },
  head: { paddingHorizontal: 14, paddingVertical: 10, backgroundColor: RED },
  card: { padding: 14, borderTopWidth: 1, borderTopColor: C.brd2 },
  apart: { justifyContent: 'space-between' },
  note: { fontStyle: 'italic' },
});
