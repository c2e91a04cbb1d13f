import { useMemo } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { api } from '@/core/api/client';
import { useGoBack } from '@/core/links/goBack';
import { usePressLock } from '@/core/load/pressLock';
import { type EventRecord } from '@/events/records/event';
import { Cta } from '@/ui/form';
import { LoadFailed } from '@/ui/LoadFailed';
import { Screen } from '@/ui/screen';
import { showError, showToast, useAction } from '@/ui/sheets';
import { Spinner } from '@/ui/Spinner';

import { type Desk } from '../desk/desk';
import { useDesk, useEventId } from '../desk/useDesk';
import { linksOfNewEvent } from '../links/EventLinksCard';
import { deleteRegulation, pickRegulationFile, uploadRegulation } from '../links/requests';
import { letGo } from '../newEvent';
import { afterRemovals, type ClassRow, enteredSince, withoutClass } from './classes';
import { askClassRemoval } from './ClassFields';
import { type RaceValues, readBack } from './form';
import { RaceForm, summaryOf, useRaceChecks } from './RaceForm';
import { updateRace } from './save';

const NOT_LOADED = 'Не удалось загрузить соревнование';

const raceSource = (id: string) => ({
  // Never from the cache: a form filled from an old copy would write it back.
  async load() {
    const event = await api.get<EventRecord | null>(apiPath`/events/${id}`);
    if (!event?.id) throw new Error(NOT_LOADED);
    return event;
  },
  formOf: readBack,
});

export function EditRaceScreen() {
  const id = useEventId();
  const [{ form, dirty, error }, desk] = useDesk(useMemo(() => raceSource(id), [id]));
  if (form) return <Editor key={id} eventId={id} desk={desk} dirty={dirty} v={form} />;
  return (
    <Screen title="Редактирование" fallback="/calendar">
      {error ? (
        <LoadFailed title={error.message || NOT_LOADED} sub={null} onRetry={desk.retry} />
      ) : (
        <Spinner size="large" style={{ flex: 1 }} />
      )}
    </Screen>
  );
}

type EditorProps = { eventId: string; desk: Desk<EventRecord, RaceValues>; v: RaceValues; dirty: boolean };

function Editor({ eventId, desk, v, dirty }: EditorProps) {
  const checks = useRaceChecks(true);
  const [saving, locked] = usePressLock();
  const [uploading, run] = useAction();
  const goBack = useGoBack('/calendar');

  function set(patch: Partial<RaceValues>) {
    // Whether the zone follows the region is not stored.
    const isStored = Object.keys(patch).some((field) => field !== 'tzAuto');
    (isStored ? desk.edit : desk.amend)(patch);
  }

  async function pickRegulation() {
    const file = await pickRegulationFile();
    if (!file) return;
    await run(
      async () => {
        const regulation = await uploadRegulation(eventId, file);
        desk.amend({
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

  /** The class is back, and goes only with an answer. */
  function askAgain(entered: ClassRow, others: ClassRow[]) {
    desk.edit(({ classes }) => ({ classes: [...classes, entered] }));
    askClassRemoval(entered, others, (resolution) =>
      desk.edit((now) => withoutClass(now, entered, resolution)),
    );
  }

  async function submit() {
    let isSound = checks.validateAll(v);
    if (!isSound) return;
    let isWhole = true;
    let { removals } = v;
    try {
      await desk.save(async (form, stored) => {
        const entered = enteredSince(stored.classes, form);
        if (entered) askAgain(entered, form.classes);
        // With a co-organiser's changes, two classes may have the same start numbers.
        isSound = !entered && checks.validateAll(form);
        if (!isSound) throw new Error('Not sent');
        removals = form.removals;
        isWhole = await updateRace(stored, form);
        if (!isWhole) throw new Error('Sent without its links'); // they are still to be saved
      });
      void letGo(eventId);
      showToast('Изменения сохранены');
      goBack();
    } catch (error) {
      if (!isWhole) {
        desk.edit((now) => afterRemovals(now, removals));
        showToast({
          text: 'Изменения сохранены, кроме ссылок на запись и схему. Повторите сохранение.',
          tone: 'danger',
        });
      } else if (isSound) showError(error, 'сохранить'); // else the form has said what is wrong
    }
  }

  return (
    <RaceForm
      v={v}
      set={set}
      checks={checks}
      setForm={desk.edit}
      changed={dirty}
      warning="Внесённые изменения не будут применены."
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
          sub={dirty ? summaryOf(v) || 'Проверьте общие сведения' : 'Изменений нет'}
          // A save without the file that is on its way would say that there is no regulation.
          disabled={uploading || !dirty}
          busy={saving}
          onPress={() => locked(submit)}
        />
      }
    />
  );
}
