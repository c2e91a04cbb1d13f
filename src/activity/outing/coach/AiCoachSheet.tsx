import { router } from 'expo-router';
import { useEffect, useState } from 'react';
import { StyleSheet } from 'react-native';

import { useStore } from '@/core/state/store';
import { Button } from '@/ui/controls/Button';
import { IconButton } from '@/ui/controls/IconButton';
import { Icon } from '@/ui/Icon';
import { Column, Panel, Row } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { afterSheet } from '@/ui/sheets';
import { AppSheet } from '@/ui/sheets/AppSheet';
import { useReveal } from '@/ui/sheets/reveal';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type OutingRef } from '../../records';
import { type KmSplit } from '../../stats/splits';
import { Remark } from '../details/Section';
import { AiSparkle } from './AiSparkle';
import { coachOf, paragraphsOf } from './coach';
import { Conversation } from './Conversation';
import { SplitTable } from './SplitTable';

type AiCoachSheetProps = OutingRef & {
  visible: boolean;
  onClose: () => void;
  splits: KmSplit[] | null;
  avgKmh: string;
  hrMax: number | null;
  hasHr: boolean;
  /** A review is being built; it goes on while the sheet is closed. */
  onBusyChange: (busy: boolean) => void;
};

export default function AiCoachSheet(props: AiCoachSheetProps) {
  const { visible, onClose, splits, avgKmh, hrMax, hasHr, onBusyChange } = props;
  const [coach] = useState(() => coachOf(props));
  const { report, busy } = useStore(coach.state);
  const [scrollRef, showEnd] = useReveal();

  useEffect(() => onBusyChange(busy), [onBusyChange, busy]);
  useEffect(() => {
    if (visible && report) void coach.loadHistory();
  }, [coach, visible, report]);

  function linkWatch() {
    onClose();
    afterSheet(() => router.navigate('/account/garmin'));
  }

  return (
    <AppSheet
      scroll
      ignoresBackdrop
      contentPan={false}
      maxHeightPct={0.78}
      visible={visible}
      onClose={onClose}
      scrollRef={scrollRef}
      head={
        <Row style={styles.head}>
          <Icon name="sparkles" size={15} color={C.acc} />
          <Txt role="heading" kind="bodySm" weight="800" grow>
            РАЗБОР ПОЕЗДКИ
          </Txt>
          <IconButton bare icon="close" label="Закрыть" color={C.mu} onPress={onClose} />
        </Row>
      }
    >
      <Column gap={14} style={styles.content}>
        {splits ? <SplitTable splits={splits} avgKmh={avgKmh} hrMax={hrMax} /> : null}
        {report ? (
          <>
            {paragraphsOf(report).map((paragraph, i) => (
              <Txt key={i} selectable>
                {paragraph}
              </Txt>
            ))}
            {hasHr ? null : (
              <Panel flush style={styles.watch}>
                <ListRow
                  icon="heart-outline"
                  color={C.red}
                  title="Заезд записан без пульса"
                  sub="С часами тренер отличит «тяжело физически» от «тяжело технически» — и увидит, где вы работали на пределе"
                  spoken="Подключить часы, чтобы разбор видел пульс"
                  onPress={linkWatch}
                />
              </Panel>
            )}
            <Button
              look="plain"
              icon="refresh"
              label={busy ? 'Пересобираю…' : 'Пересобрать разбор'}
              spoken="Пересобрать разбор по свежим данным"
              busy={busy}
              disabled={busy}
              onPress={() => coach.requestAi(true)}
            />
            <Conversation coach={coach} showEnd={showEnd} />
          </>
        ) : (
          <>
            <Txt color={C.mu}>
              Тренерский разбор читает ваш трек целиком: темп по участкам, покрытие, пульс, где теряли время и
              что подтянуть к следующему заезду.
            </Txt>
            <Button
              mark={<AiSparkle size={16} color={C.onAcc} />}
              label={busy ? 'Читаю трек…' : 'Получить разбор от AI'}
              busy={busy}
              disabled={busy}
              onPress={coach.requestAi}
            />
            <Remark>{busy && 'Тренер читает заезд целиком — это занимает до полуминуты'}</Remark>
          </>
        )}
      </Column>
    </AppSheet>
  );
}

const styles = StyleSheet.create({
  head: { paddingLeft: 16, paddingRight: 8, paddingBottom: 4 },
  content: { paddingHorizontal: 16 },
  watch: { backgroundColor: C.bg3 },
});
