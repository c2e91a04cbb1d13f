import { StyleSheet, View } from 'react-native';

import { eventLine, eventTime, toneColor } from '@/garage/requestTexts';
import { type ServiceRequest } from '@/garage/serviceRequest';
import { Column, Panel, Row } from '@/ui/layout';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { statusLineOf } from './statusLine';

export const History = ({ request }: { request: ServiceRequest }) => (
  <Panel gap={12}>
    <Txt role="heading" kind="label" color={C.mu2}>
      Ход выполнения
    </Txt>
    {request.events?.map((event, i, all) => (
      <Row key={i} gap={10} style={styles.step}>
        <View
          style={[
            styles.dot,
            { backgroundColor: i === all.length - 1 ? toneColor(statusLineOf(request).tone) : C.mu3 },
          ]}
        />
        <Column grow gap={1}>
          <Txt>{eventLine(event, request)}</Txt>
          <Txt kind="note">{eventTime(event.at)}</Txt>
        </Column>
      </Row>
    ))}
  </Panel>
);

const styles = StyleSheet.create({
  step: { alignItems: 'flex-start' },
  dot: { width: 9, height: 9, borderRadius: 5, marginTop: 6 },
});
