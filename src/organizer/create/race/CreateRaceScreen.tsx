import { useState } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { useLatest } from '@/core/state/useLatest';
import { dotted } from '@/core/text/names';
import { openEvent } from '@/events/cards/openEvent';
import { type EventBrief } from '@/events/records/event';
import { Button } from '@/ui/controls/Button';
import { Column, Panel } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { openConfirm, sheetGone } from '@/ui/sheets';
import { AppSheet } from '@/ui/sheets/AppSheet';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { duplicatesOf } from '../creation';
import { SaveButtons } from '../fields';
import { dayOfDuplicate } from '../form';
import { linksOfNewEvent } from '../links/EventLinksCard';
import { FILES_LOST, useNewEvent } from '../newEvent';
import { type ClassRow, lapsLine } from './classes';
import { emptyRace } from './form';
import { RaceForm, summaryOf, useRaceChecks } from './RaceForm';
import { createRace } from './save';

const askAboutLaps = (classes: ClassRow[]) =>
  openConfirm({
    title: 'Проверьте классы',
    body: `${classes.map(lapsLine).join('\n')}\n\nЧисло кругов и лимит должны совпадать с регламентом — по ним считаются финиш и сверка треков.`.trim(),
    confirmLabel: 'Опубликовать',
    cancelLabel: 'Исправить',
    tone: 'accent',
  });

const offerCourses = ({ title }: EventBrief) =>
  openConfirm({
    title: 'Соревнование опубликовано',
    body: `«${title}» уже видно участникам в календаре. Следующий шаг — GPS-треки и контрольные пункты.`,
    confirmLabel: 'К настройке трасс',
    cancelLabel: 'Позже',
    tone: 'accent',
  });

export function CreateRaceScreen() {
  const race = useNewEvent('create-race', emptyRace);
  const { v, set, setForm, creation, saving, locked, isOpen, replace, toTab, draftSaved, failed } = race;
  const latest = useLatest(v);
  const checks = useRaceChecks(false);
  const [warning, setWarning] = useState({ visible: false, publish: false, duplicates: [] as EventBrief[] });
  const closeWarning = () => setWarning((now) => ({ ...now, visible: false }));

  const submit = (publish: boolean, force = false) =>
    locked(async () => {
      if (!checks.validateAll(latest.current)) return;
      try {
        const event = await createRace(creation, latest.current, publish, force);
        void race.saved();
        if (!publish) return await draftSaved();
        if (!isOpen()) return await creation.close('Соревнование опубликовано');
        await sheetGone(); // the question about the laps
        if (await offerCourses(event)) replace(apiPath`/organizer/manage-race?id=${event.id}`);
        else toTab();
      } catch (error) {
        const duplicates = duplicatesOf(error);
        if (!duplicates.length || !isOpen()) return failed(error);
        await sheetGone();
        setWarning({ visible: true, publish, duplicates });
      }
    });

  async function save(publish: boolean) {
    if (!publish || (await askAboutLaps(v.classes))) await submit(publish);
  }

  return (
    <RaceForm
      key={race.generation}
      v={v}
      set={set}
      setForm={setForm}
      checks={checks}
      changed={race.hasFiles}
      warning={FILES_LOST}
      links={linksOfNewEvent(v, set)}
      footer={<SaveButtons saving={saving} sub={summaryOf(v) || 'Заполните общие сведения'} onSave={save} />}
    >
      <AppSheet
        scroll
        visible={warning.visible}
        title="Такое соревнование уже в календаре"
        onClose={closeWarning}
      >
        <Column gap={12} style={{ paddingHorizontal: 16 }}>
          <Txt kind="bodySm" color={C.mu}>
            Мы публикуем анонсы соревнований бесплатно, ещё до прихода организатора. Если это ваше
            соревнование — откройте карточку и подтвердите права: приём заявок, стартовая ведомость и
            хронометраж включатся на ней, а в календаре не появится вторая запись.
          </Txt>
          <Panel flush>
            {warning.duplicates.map((like, i) => (
              <ListRow
                key={like.id}
                divided={i > 0}
                icon="trophy"
                title={like.title ?? ''}
                sub={dotted(
                  dayOfDuplicate(like, v.timezone),
                  like.city,
                  like.origin === 'IMPORT' && 'анонс без организатора',
                )}
                spoken={`Открыть соревнование ${like.title}`}
                onPress={() => {
                  closeWarning();
                  openEvent(like.id);
                }}
              />
            ))}
          </Panel>
          <Button
            look="tinted"
            label="Это другое соревнование — создать"
            spoken="Это другое соревнование"
            onPress={() => {
              closeWarning();
              void submit(warning.publish, true);
            }}
          />
        </Column>
      </AppSheet>
    </RaceForm>
  );
}
