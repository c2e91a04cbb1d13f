import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { api } from '@/core/api/client';
import { useGoBack } from '@/core/links/goBack';
import { useLoad } from '@/core/load/load';
import { usePressLock } from '@/core/load/pressLock';
import { useStore } from '@/core/state/store';
import { type EventRecord } from '@/events/records/event';
import { Cta, holdsText } from '@/ui/form';
import { LoadFailed } from '@/ui/LoadFailed';
import { Screen } from '@/ui/screen';
import { showError, showToast, useAction } from '@/ui/sheets';
import { Spinner } from '@/ui/Spinner';

import { useForm } from '../form';
import { afterRemovals } from './classes';
import { type RaceValues, readBack } from './form';
import { RaceForm, summaryOf, useRaceChecks } from './RaceForm';
import { updateRace } from './save';
import { linksOfNewEvent } from '../links/EventLinksCard';
import { deleteRegulation, pickRegulationFile, uploadRegulation } from '../links/requests';

const NOT_LOADED = 'Не удалось загрузить соревнование';

export function EditRaceScreen() {
  const id = [useLocalSearchParams<{ id?: string | string[] }>().id].flat()[0] ?? '';
  // Never from the cache: a form filled from an old copy would write it back.
  const race = useLoad<EventRecord>(id, async (show) => {
    const event = await api.get<EventRecord | null>(apiPath`/events/${id}`);
    if (!event?.id) throw new Error(NOT_LOADED);
    show(event);
  });
  if (race.data) return <Editor key={id} eventId={id} stored={race.data} />;
  return (
    <Screen title="Редактирование" fallback="/calendar">
      {race.error && !race.loading ? (
        <LoadFailed title={(race.error as Error).message || NOT_LOADED} sub={null} onRetry={race.reload} />
      ) : (
        <Spinner size="large" style={{ flex: 1 }} />
      )}
    </Screen>
  );
}

function Editor({ eventId, stored }: { eventId: string; stored: EventRecord }) {
  const [v, merge, change] = useForm(() => readBack(stored));
  const [changed, setChanged] = useState(false);
  const typing = useStore(holdsText); // a price that has not left its field yet
  const checks = useRaceChecks(true);
  const [saving, locked] = usePressLock();
  const [uploading, run] = useAction();
  const goBack = useGoBack('/calendar');

  const setForm: typeof change = (next) => {
    change(next);
    setChanged(true);
  };
  function set(patch: Partial<RaceValues>) {
    merge(patch);
    // Whether the zone follows the region is not stored.
    if (Object.keys(patch).some((field) => field !== 'tzAuto')) setChanged(true);
  }

  async function pickRegulation() {
    const file = await pickRegulationFile();
    if (!file) return;
    await run(
      async () => {
        const regulation = await uploadRegulation(eventId, file);
        merge({
          regulation: regulation ?? { kind: 'FILE', name: file.fileName, url: '' },
          regulationUrl: '',
        });
      },
      {
        phrase: 'загрузить файл',
        done: 'Регламент загружен. Документ доступен участникам в карточке соревнования.',
        drop: '/events',
      },
    );
  }

  const clearRegulation = () =>
    run(
      async () => {
        if (v.regulation?.kind === 'FILE') await deleteRegulation(eventId);
        set({ regulation: null, regulationUrl: '' });
      },
      {
        drop: '/events',
        confirm: {
          title: 'Удалить регламент?',
          body: 'Документ перестанет отображаться в карточке соревнования.',
          confirmLabel: 'Удалить',
          cancelLabel: 'Отмена',
          tone: 'danger',
        },
      },
    );

  async function submit() {
    if (!checks.validateAll(v)) return;
    try {
      if (await updateRace(stored, v)) {
        showToast('Изменения сохранены');
        return goBack();
      }
      change((now) => ({ ...now, ...afterRemovals(now, v.removals) }));
      showToast({
        text: 'Изменения сохранены, кроме ссылок на запись и схему. Повторите сохранение.',
        tone: 'danger',
      });
    } catch (error) {
      showError(error, 'сохранить');
    }
  }

  return (
    <RaceForm
      {...{ v, set, setForm, checks, changed }}
      links={{
        ...linksOfNewEvent(v, set),
        regulation: v.regulation,
        uploading,
        onPickFile: pickRegulation,
        onClearRegulation: clearRegulation,
      }}
      footer={
        <Cta
          label="Сохранить изменения"
          sub={changed || typing ? summaryOf(v) || 'Проверьте общие сведения' : 'Изменений нет'}
          // A save without the file that is on its way would say that there is no regulation.
          disabled={uploading || (!changed && !typing)}
          busy={saving}
          onPress={() => locked(submit)}
        />
      }
    />
  );
}
