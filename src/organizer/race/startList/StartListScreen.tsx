import { useLocalSearchParams } from 'expo-router';
import { useMemo, useState } from 'react';
import { StyleSheet } from 'react-native';

import { own } from '@/core/ownKey';
import { plural } from '@/core/text/numbers';
import { daysOf } from '@/events/dates';
import { peopleWord } from '@/events/vocabulary';
import { type StartList } from '@/race/course/records';
import { consoleOf } from '@/race/page/console';
import { dayOfQuery } from '@/race/results/DayTabs';
import { EntryList } from '@/race/startList/EntryList';
import { START_FORMAT_LABELS } from '@/race/startList/sections';
import { Button } from '@/ui/controls/Button';
import { IconButton } from '@/ui/controls/IconButton';
import { Figures } from '@/ui/Figures';
import { Column, Panel, Row } from '@/ui/layout';
import { LuxEmpty } from '@/ui/lux';
import { Note } from '@/ui/Note';
import { Pill } from '@/ui/Pill';
import { Loaded, Screen } from '@/ui/screen';
import { Spinner } from '@/ui/Spinner';
import { C, HUE } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { FormatConfigModal } from './FormatConfigModal';
import { countsOf, sectionsOf } from './sections';
import { type StartListDesk, useStartList } from './useStartList';

export function StartListScreen() {
  const query = useLocalSearchParams<{ id?: string; day?: string }>();
  const eventId = query.id ?? '';
  const day = dayOfQuery(query.day);
  const desk = useStartList(eventId, day);
  const { event, list, busy, error, loading } = desk;
  const [isSetting, setSetting] = useState(false);

  const ofDay = day === 2 || (event && daysOf(event) >= 2) ? ` — ДЕНЬ ${day}` : '';

  return (
    <Screen
      title={`СТАРТОВАЯ ВЕДОМОСТЬ${ofDay}`}
      subtitle={event?.title ?? '...'}
      fallback={consoleOf(eventId)}
      right={
        list ? (
          <IconButton
            icon="settings-outline"
            label="Настройки"
            disabled={busy || !event}
            onPress={() => setSetting(true)}
          />
        ) : null
      }
    >
      {list ? (
        <Entries desk={desk} list={list} />
      ) : (
        <Loaded
          query={{ data: desk.isRead && !error ? true : undefined, error, loading, reload: desk.reload }}
          placeholder={<Spinner size="large" style={styles.fill} />}
        >
          {() => (
            <LuxEmpty
              icon="list-outline"
              title="Ведомость не создана"
              sub="Выберите формат старта и порядок классов"
              action={
                <Button
                  label="Создать ведомость"
                  busy={loading}
                  style={styles.create}
                  onPress={() => setSetting(true)}
                />
              }
            />
          )}
        </Loaded>
      )}
      {busy && !list ? (
        <Column gap={14} style={[StyleSheet.absoluteFill, styles.overlay]}>
          <Spinner size="large" />
          <Txt kind="h2">Формируем ведомость...</Txt>
        </Column>
      ) : null}
      <FormatConfigModal
        visible={isSetting}
        list={list}
        classes={event?.classes}
        onClose={() => setSetting(false)}
        onSave={(settings) => {
          setSetting(false);
          void desk.generate(settings);
        }}
      />
    </Screen>
  );
}

type ListProps = { desk: StartListDesk; list: StartList };

function Entries({ desk, list }: ListProps) {
  const sections = useMemo(() => sectionsOf(list), [list]);
  return <EntryList sections={sections} format={list.format} header={<Summary desk={desk} list={list} />} />;
}

function Summary({ desk, list }: ListProps) {
  const { riders, qualified, lines } = countsOf(list);
  const { busy } = desk;
  const isPublished = list.status === 'PUBLISHED';
  return (
    <Panel gap={12}>
      <Row wrap gap={6}>
        <Pill
          outlined
          label={isPublished ? 'Опубликована' : 'Черновик'}
          color={isPublished ? HUE.green : C.mu}
        />
        <Pill outlined label={own(START_FORMAT_LABELS, list.format) ?? list.format} color={C.acc} />
        {qualified ? <Pill outlined label={`КВ: ${qualified} из ${riders}`} color={C.gold} /> : null}
      </Row>
      {desk.followsQualification && !qualified ? (
        <Note icon="warning" color={C.gold}>
          Квалификация не учтена: завершённых попыток нет. Порядок — по стартовым номерам.
        </Note>
      ) : null}
      <Figures
        figures={[
          { value: riders, label: peopleWord(riders) },
          list.format === 'LINE' && { value: lines, label: plural(lines, 'линия', 'линии', 'линий') },
          qualified > 0 && { value: qualified, label: 'квалиф.' },
        ]}
      />
      <Row>
        {isPublished ? (
          <Button
            grow
            look="plain"
            icon="eye-off-outline"
            label="Снять с публикации"
            disabled={busy}
            onPress={desk.unpublish}
          />
        ) : (
          <Button grow icon="megaphone-outline" label="Опубликовать" busy={busy} onPress={desk.publish} />
        )}
        <IconButton
          icon="trash-outline"
          label="Удалить"
          size={48}
          color={C.red}
          disabled={busy}
          onPress={desk.remove}
        />
      </Row>
    </Panel>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  create: { marginTop: 20 },
  overlay: { alignItems: 'center', justifyContent: 'center', backgroundColor: C.bg + 'e6' },
});
