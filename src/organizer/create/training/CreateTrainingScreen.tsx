import { useState } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { useToday } from '@/core/load/renewed';
import { useFormErrors, useSections } from '@/ui/form';
import { FormScreen } from '@/ui/screen';

import { Hints, SaveButtons } from '../fields';
import { hasRegion, type Hint, pastDay } from '../form';
import { EventLinksCard, linksOfNewEvent } from '../links/EventLinksCard';
import { hasLinks, NO_LINKS } from '../links/requests';
import { FILES_LOST, useNewEvent } from '../newEvent';
import { NO_REGION, NOT_READY, summaryOf } from '../outing/form';
import { BLU, TRAINING } from '../outing/kinds';
import { useAttachments } from '../outing/picking';
import { LocationPickerModal } from '../place/LocationPickerModal';
import { TrainingExtrasCard, TrainingMainCard } from './cards';
import { createTraining, emptyTraining } from './form';

export function CreateTrainingScreen() {
  const training = useNewEvent('create-training', () => ({ ...emptyTraining(), ...NO_LINKS }));
  const { v, set, setForm, creation, saving, locked, replace, draftSaved, failed } = training;
  const { errors, fail, clear } = useFormErrors();
  const { scrollRef, onLayoutFor, goTo } = useSections();
  const [hint, setHint] = useState<Hint | null>(null);
  const [picking, setPicking] = useState(false);
  const today = useToday();
  const { route, card } = useAttachments(TRAINING, (coverLocal) =>
    setForm((now) => ({ ...now, outing: { ...now.outing, coverLocal } })),
  );

  function validate(): boolean {
    if (!v.date) return fail('date', 'Укажите дату тренировки');
    if (!hasRegion(v)) return fail('city', NO_REGION);
    const past = pastDay(v.date);
    return !past || fail(...past);
  }

  async function submit(publish: boolean) {
    if (!validate()) return goTo('main');
    try {
      const event = await createTraining(creation, v, route, publish);
      void training.saved();
      if (!publish) return await draftSaved();
      await creation.close(`«${event.title}» — тренировка опубликована`);
      replace(apiPath`/event/${event.id}`);
    } catch (error) {
      await failed(error);
    }
  }

  return (
    <FormScreen
      key={training.generation}
      title="Тренировка"
      head={{ icon: 'fitness', accent: BLU, backLabel: '← Тип' }}
      fallback="/create?tab=outing"
      changed={training.hasFiles || route !== null}
      warning={FILES_LOST}
      scrollRef={scrollRef}
      footer={
        <SaveButtons
          saving={saving}
          accent={BLU}
          sub={summaryOf(v) || NOT_READY}
          onSave={(publish) => locked(() => submit(publish))}
        />
      }
    >
      <TrainingMainCard
        v={v}
        set={set}
        errors={errors}
        clear={clear}
        minDate={today}
        onLayout={onLayoutFor('main')}
        onPickMap={() => setPicking(true)}
        onHint={() => setHint(TRAINING.hints.main)}
      />
      <TrainingExtrasCard
        v={v}
        set={set}
        {...card}
        hasLinks={hasLinks(v)}
        links={<EventLinksCard accent={BLU} {...linksOfNewEvent(v, set)} />}
        onHint={() => setHint(TRAINING.hints.extra)}
      />
      <Hints hint={hint} accent={BLU} onClose={() => setHint(null)} />
      <LocationPickerModal
        title={TRAINING.place}
        visible={picking}
        selected={v.location}
        onSelect={(location) => set({ location })}
        onClose={() => setPicking(false)}
      />
    </FormScreen>
  );
}
