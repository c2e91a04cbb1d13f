/*
 * Shows one entry of a vehicle's service history and lets it be edited or deleted, unless its
 * executor is a mechanic or a service. The route gives the entry's `rid` and the vehicle's `moto`;
 * ServiceRecordScreen loads the entry with them and hands it to Entry, which lays it out. The edit
 * link, the badge and the delete button all ask isOwnEntry, so they agree on whose entry it is.
 * Deleting stays in the screen, because a success must also leave it.
 */
import { router, useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { write } from '@/core/api/write';
import { useGoBack } from '@/core/links/goBack';
import { useApi } from '@/core/load/useApi';
import { Button } from '@/ui/controls/Button';
import { Icon } from '@/ui/Icon';
import { Column, Panel, Row, SectionTitle } from '@/ui/layout';
import { LoadFailed } from '@/ui/LoadFailed';
import { ShimmerList } from '@/ui/lux';
import { Pill } from '@/ui/Pill';
import { Screen, ScreenScroll } from '@/ui/screen';
import { useAction } from '@/ui/sheets';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { dateLong, hoursText, rub } from '../format';
import { type ServiceRecord } from '../records';
import { GARAGE } from '../useGarage';
import { executorText, isOwnEntry, recordTexts } from './record';

const Fact = ({ caption, value }: { caption: string; value: string }) => (
  <Panel gap={4} style={styles.fact}>
    <Txt kind="label" color={C.mu2}>
      {caption}
    </Txt>
    <Txt kind="h2">{value}</Txt>
  </Panel>
);

const Cost = ({ label, amount }: { label: string; amount: number }) => (
  <Row>
    <Txt color={C.mu} grow>
      {label}
    </Txt>
    <Txt weight="700" style={T.text.num}>
      {rub(amount)}
    </Txt>
  </Row>
);

/**
 * A section without content is left out together with its heading, while the four facts stay and
 * show a dash for missing hours or cost. Hours are tested against null, so a reading of 0 is
 * shown; a cost of 0 gets the dash.
 */
function Entry({ record, onRemove }: { record: ServiceRecord; onRemove: () => void }) {
  // With works, the title is their names joined. Without them it is the first line of the
  // description, which `comment` then omits, so the text does not appear twice.
  const { title, works, comment } = recordTexts(record);
  // Matters only where isOwnEntry is false. The executor is then MECHANIC or SERVICE, so false
  // here means a service.
  const byMechanic = record.executor === 'MECHANIC';
  // The split needs both figures above zero: parts of 3000 with labour of 2000 give two lines,
  // parts of 3000 alone give no section. The total shown higher up is `amount` as it was sent, not
  // a sum made here.
  const parts = record.partsCost ?? 0;
  const labour = record.laborCost ?? 0;
  return (
    <ScreenScroll gap={10}>
      <Column gap={4}>
        <Txt role="heading" kind="title">
          {title}
        </Txt>
        <Txt color={C.mu}>{record.motoTitle}</Txt>
      </Column>
      {isOwnEntry(record) ? null : (
        <Pill
          icon="shield-checkmark"
          color={C.grn}
          label={byMechanic ? 'Подтверждено механиком' : 'Запись от сервиса'}
          style={styles.badge}
        />
      )}
      <Row wrap gap={10} style={styles.facts}>
        <Fact caption="Дата" value={dateLong(record.date)} />
        <Fact caption="Моточасы" value={record.hours == null ? '—' : hoursText(record.hours)} />
      </Row>
      <Row wrap gap={10} style={styles.facts}>
        <Fact caption="Исполнитель" value={executorText(record)} />
        <Fact caption="Стоимость" value={record.amount ? rub(record.amount) : '—'} />
      </Row>
      {works.length > 0 ? (
        <>
          <SectionTitle>Выполненные работы</SectionTitle>
          <Panel>
            {works.map((work, i) => (
              <Row key={i}>
                <Icon name="checkmark" size={17} color={C.grn} />
                <Txt grow>{work}</Txt>
              </Row>
            ))}
          </Panel>
        </>
      ) : null}
      {comment ? (
        <>
          <SectionTitle>Комментарий</SectionTitle>
          <Panel>
            <Txt selectable>{comment}</Txt>
          </Panel>
        </>
      ) : null}
      {parts > 0 && labour > 0 ? (
        <>
          <SectionTitle>Стоимость</SectionTitle>
          <Panel>
            <Cost label="Запчасти" amount={parts} />
            <Cost label="Работа" amount={labour} />
          </Panel>
        </>
      ) : null}
      <View style={styles.end}>
        {isOwnEntry(record) ? (
          <Button
            look="tinted"
            color={C.red}
            icon="trash-outline"
            label="Удалить запись"
            onPress={onRemove}
          />
        ) : (
          <Txt kind="note" center>
            {byMechanic
              ? 'Запись внёс механик по вашей заявке, поэтому изменить или удалить её нельзя.'
              : 'Запись от сервиса изменить или удалить нельзя.'}
          </Txt>
        )}
      </View>
    </ScreenScroll>
  );
}

export function ServiceRecordScreen() {
  const { rid, moto = '' } = useLocalSearchParams<{ rid: string; moto?: string }>();
  const vehicle = moto ? apiPath`/garage/${moto}` : '/garage';
  const goBack = useGoBack(vehicle);
  const query = useApi<{ record?: ServiceRecord | null }>(apiPath`/garage/${moto}/records/${rid}`);
  // A cached entry may have been changed or deleted since: it is not shown.
  const [cached] = useState(query.data);
  // `cached` keeps whatever the first render had. The record is taken only once `query.data` is a
  // different object, so this relies on a fresh answer being a new object even if its content is
  // equal. With nothing cached both start undefined, and the first answer already differs. An
  // answer whose record is null ends in the failure notice.
  const record = query.data === cached ? null : query.data?.record;
  const [, run] = useAction();

  // The request is passed as a function, so that calling `run` does not send it by itself: the
  // confirmation texts go along with it.
  async function removeEntry() {
    const isRemoved = await run(() => write.delete(apiPath`/moto/service/${rid}`), {
      confirm: {
        title: 'Удалить запись?',
        body: 'Запись исчезнет из истории техники, связанный расход тоже удалится. Сроки работ регламента не вернутся.',
        confirmLabel: 'Удалить запись',
        cancelLabel: 'Оставить',
        tone: 'danger',
      },
      phrase: 'удалить запись',
      done: 'Запись удалена',
      drop: GARAGE,
    });
    // Without a truthy result the screen stays open, with the entry still on it.
    if (isRemoved) goBack();
  }

  // The form is not here: the vehicle's route is opened with `edit` naming this entry.
  const edit = () => router.navigate(apiPath`/garage/${moto}?edit=${rid}`);

  // A record comes before loading and errors, so neither takes away an entry that is shown. The
  // shimmer needs loading without an error: while an earlier error stands, a retry keeps the
  // notice and marks it busy.
  return (
    <Screen
      title="Обслуживание"
      onBack={goBack}
      right={record && isOwnEntry(record) ? <Button look="link" label="Изменить" onPress={edit} /> : null}
    >
      {record ? (
        <Entry record={record} onRemove={() => void removeEntry()} />
      ) : query.loading && !query.error ? (
        <View style={styles.waiting}>
          <ShimmerList count={3} height={80} />
        </View>
      ) : (
        <LoadFailed
          title="Запись не загрузилась"
          sub="Проверьте интернет и попробуйте ещё раз."
          busy={query.loading}
          onRetry={query.reload}
        />
      )}
    </Screen>
  );
}

/**
 * Two facts of 48% leave 4% for the gap of 10, so they share a line once the row is 250 wide (250
 * * 0.04 = 10). Growing then fills what is left.
 */
const styles = StyleSheet.create({
  waiting: { paddingHorizontal: 16, paddingTop: 6 },
  badge: { alignSelf: 'flex-start' },
  facts: { alignItems: 'stretch' },
  // Two in a row, unless a word needs more.
  fact: { flexGrow: 1, minWidth: '48%' },
  end: { marginTop: 10 },
});
