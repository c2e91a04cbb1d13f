import { router } from 'expo-router';
import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { arrivalsAt } from '@/core/api/arrived';
import { api, type ApiError } from '@/core/api/client';
import { readFresh } from '@/core/api/readFresh';
import { type Id, listOf, sameId, type Sent } from '@/core/api/record';
import { write } from '@/core/api/write';
import { useLoad } from '@/core/load/load';
import { dotted } from '@/core/text/names';
import { Pressable } from '@/platform/screen/Pressable';
import { press } from '@/ui/cues';
import {
  Chips,
  Cta,
  DateField,
  Field,
  fk,
  GrowInput,
  Label,
  useFormErrors,
  useKeptForm,
  useLeaveSheet,
} from '@/ui/form';
import { Icon } from '@/ui/Icon';
import { Row } from '@/ui/layout';
import { showToast } from '@/ui/sheets';
import { another } from '@/ui/sheets/another';
import { AppSheet } from '@/ui/sheets/AppSheet';
import { useReveal } from '@/ui/sheets/reveal';
import { Spinner } from '@/ui/Spinner';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { WorkChips } from '../plan/WorkChips';
import { type MaintenanceReminder } from '../records';
import { type RequestReason, type ServiceRequest } from '../serviceRequest';
import { GARAGE } from '../useGarage';
import { ExecutorList } from './ExecutorList';
import { type ServiceOptions } from './executors';
import { ReasonCards } from './ReasonCards';
import {
  addressee,
  isSameRequest,
  newRequest,
  type RequestForm,
  requestPayload,
  retick,
  type ServiceRequestPayload,
  tickedWorks,
  type Ticks,
} from './requestForm';

const PARTS_MODES = [
  { key: 'SELF', label: 'Куплю сам' },
  { key: 'MECHANIC', label: 'Пусть закажет механик' },
];

type Created = Sent<{ id: Id; targetName: string }> | null;

type ServiceRequestSheetProps = {
  visible: boolean;
  motorcycleId: Id;
  initialReason?: RequestReason;
  dueWorks: readonly MaintenanceReminder[];
  reminders: readonly MaintenanceReminder[];
  onClose: () => void;
};

/** Asks a mechanic or a workshop for work on a vehicle. It takes its values, and reads whom to ask, when it is mounted. */
export function ServiceRequestSheet(props: ServiceRequestSheetProps) {
  const { visible, motorcycleId, initialReason, dueWorks, reminders, onClose } = props;
  const [opened] = useState(() => newRequest(initialReason, dueWorks));
  const { touched, ...kept } = useKeptForm<RequestForm & Ticks>(`request of ${motorcycleId}`, props);
  const workIds = tickedWorks(opened.workIds, touched).filter((id) =>
    reminders.some((work) => sameId(work.id, id)),
  );
  const form = { ...opened, ...touched, workIds };
  const { errors, fail, clear } = useFormErrors();
  const leave = useLeaveSheet(visible && kept.changed && form.comment.trim() !== '', kept.leave);
  const [scrollRef, reveal] = useReveal();
  const commentAt = useRef(0);

  const path = apiPath`/garage/${motorcycleId}/service-options`;
  const loaded = useLoad<ServiceOptions>(path, async (show) => show((await api.get(path)) ?? {}));
  const options = loaded.data ?? {};
  const { executor, mayPrefer, makePreferred } = addressee(form, options);

  function change(part: Partial<RequestForm & Ticks>, mended?: 'works' | 'executor') {
    kept.change(part);
    if (mended) clear(mended);
  }

  async function post(body: ServiceRequestPayload) {
    let created: Created;
    try {
      const sendTo = apiPath`/garage/${motorcycleId}/service-request`;
      const mine = apiPath`/service/requests?box=mine&moto=${motorcycleId}`;
      created = await arrivalsAt(sendTo)({
        what: body,
        send: () => write.post<Created>(sendTo, body),
        read: async () => listOf((await readFresh<Sent<{ requests: ServiceRequest[] }>>(mine)).requests),
        isIt: (request) => isSameRequest(request, body),
        isRetry: kept.isRetry,
        wantsAnother: kept.isRetry && another('заявка'),
      });
    } catch (error) {
      const { field, message } = error as ApiError;
      if (field !== 'works' && field !== 'executor') throw error;
      fail(field, message);
      if (field === 'works') reveal(commentAt.current);
      return;
    }
    press();
    onClose();
    const id = created?.id;
    showToast({
      text: `Заявка отправлена: ${created?.targetName || executor?.name}`,
      action:
        id == null
          ? null
          : { label: 'Открыть', onPress: () => router.navigate(apiPath`/service/requests/${id}`) },
    });
  }

  function send() {
    const request = requestPayload(form, options);
    if ('body' in request) {
      void kept.save(() => post(request.body), {
        phrase: 'отправить заявку',
        drop: [GARAGE, '/service/requests'],
      });
      return;
    }
    for (const [field, message] of Object.entries(request.errors)) fail(field, message);
    if (request.errors.works) reveal(commentAt.current); // the button is a screen below it
  }

  return (
    <AppSheet
      scroll
      visible={visible}
      title="Заявка на обслуживание"
      snapTo="92%"
      contentPan={false}
      scrollRef={scrollRef}
      onClose={() => kept.saving || leave()}
    >
      <View style={styles.content}>
        <Label>Причина</Label>
        <ReasonCards value={form.reason} onChange={(reason) => change({ reason })} />
        {reminders.length > 0 ? (
          <Field label={dotted('Что сделать', workIds.length > 0 && `отмечено: ${workIds.length}`)}>
            <WorkChips
              works={reminders}
              ticked={workIds}
              onChange={(ticked) => change(retick(touched, workIds, ticked), 'works')}
            />
          </Field>
        ) : null}
        <View onLayout={({ nativeEvent }) => (commentAt.current = nativeEvent.layout.y)}>
          <Field label="Комментарий" error={errors.works}>
            <GrowInput
              aria-label="Комментарий"
              placeholder="Стучит задний тормоз, проверьте колодки"
              minHeight={72}
              style={[fk.inp, errors.works ? fk.inpErr : null]}
              value={form.comment}
              onChangeText={(comment) => change({ comment }, 'works')}
              // To the field, not to the end: a long list of executors would push it out at the top.
              onFocus={() => reveal(commentAt.current)}
            />
          </Field>
        </View>
        <Label>Запчасти</Label>
        <Chips
          fill
          items={PARTS_MODES}
          value={form.partsMode}
          onChange={(mode) => change({ partsMode: mode === form.partsMode ? null : mode })}
        />
        <DateField
          label="Когда удобно привезти"
          placeholder="Не указано"
          minimumDate={new Date()}
          value={form.plannedAt}
          onChange={(plannedAt) => change({ plannedAt })}
        />
        <Field label="Кому отправить" error={errors.executor}>
          {loaded.data || loaded.error ? (
            <ExecutorList
              options={options}
              chosen={executor}
              onChoose={(chosen) => change({ executor: chosen }, 'executor')}
            />
          ) : (
            <Spinner style={styles.spinner} />
          )}
        </Field>
        {mayPrefer ? (
          <Pressable
            role="checkbox"
            aria-checked={makePreferred}
            onPress={() => change({ makePreferred: !makePreferred })}
            style={styles.prefer}
          >
            <Icon
              name={makePreferred ? 'checkbox' : 'square-outline'}
              size={22}
              color={makePreferred ? C.acc : C.mu2}
            />
            <Txt kind="bodySm" grow>
              Сделать моим {executor?.kind === 'MECH' ? 'механиком' : 'сервисом'} для этой техники
            </Txt>
          </Pressable>
        ) : null}
        {options.limit?.left === 0 ? (
          <Txt weight="700" center style={styles.limit}>
            Сегодня отправлено заявок: {options.limit.perDay}. Новую можно отправить завтра.
          </Txt>
        ) : (
          <Row>
            <Cta label="Отправить заявку" busy={kept.saving} onPress={send} />
          </Row>
        )}
        <Txt kind="note" center style={styles.note}>
          Исполнитель получит уведомление и сообщение в чате, увидит технику, работы и ваш телефон.
        </Txt>
      </View>
    </AppSheet>
  );
}

const styles = StyleSheet.create({
  content: { paddingHorizontal: 16 },
  spinner: { marginVertical: 16 },
  prefer: { minHeight: 44, marginBottom: 8, flexDirection: 'row', alignItems: 'center', gap: 10 },
  limit: { paddingVertical: 10 },
  note: { marginTop: 10 },
});
