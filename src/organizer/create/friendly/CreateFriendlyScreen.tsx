import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { mayHaveArrived } from '@/core/api/error';
import { useToday } from '@/core/load/renewed';
import { Cta, useFormErrors, useSections } from '@/ui/form';
import { FormScreen } from '@/ui/screen';
import { showError, showToast } from '@/ui/sheets';

import { Hints } from '../fields';
import { hasRegion, type Hint, pastDay, type Problem } from '../form';
import { FILES_LOST, useNewEvent } from '../newEvent';
import { ExtrasCard } from '../outing/ExtrasCard';
import { emptyOuting, NO_REGION, NOT_READY, summaryOf } from '../outing/form';
import { FRIENDLY, GRN } from '../outing/kinds';
import { MainCard } from '../outing/MainCard';
import { useAttachments } from '../outing/picking';
import { LocationPickerModal } from '../place/LocationPickerModal';
import { createFriendly, finishLater } from './create';
import { GuestsCard } from './GuestsCard';
import { type Opening, type RideForm, useInvitees } from './invitees';

type Params = Opening & { title?: string; date?: string; time?: string; note?: string };

/** A ride that was proposed in a chat begins with what the proposal says. */
function firstForm({ fromChat, fromMsg, title = '', date = '', time = '', note = '' }: Params): RideForm {
  const empty = { ...emptyOuting(), people: [], clubIds: [] };
  if (!fromChat || !fromMsg) return empty;
  return {
    ...empty,
    title: String(title),
    description: String(note),
    date: /^\d{4}-\d\d-\d\d$/.test(date) ? date : '',
    meetingTime: /^\d\d:\d\d$/.test(time) ? time : '',
  };
}

const UNFINISHED =
  'Выезд создан не полностью: связь прервалась. Нажмите «Создать выезд» ещё раз — второй выезд не появится.';

export function CreateFriendlyScreen() {
  const params = useLocalSearchParams<Params>();
  const { fromChat, fromMsg } = params;
  const isProposal = Boolean(fromChat && fromMsg);
  const ride = useNewEvent(
    isProposal ? `create-friendly ${fromChat} ${fromMsg}` : 'create-friendly',
    () => firstForm(params),
    (event, progress, typed) => finishLater(event, progress, typed, params),
  );
  const { v, set, setForm, creation, saving, locked, replace } = ride;
  const { errors, fail, clear } = useFormErrors();
  const { scrollRef, onLayoutFor, goTo } = useSections();
  const [hint, setHint] = useState<Hint | null>(null);
  const [picking, setPicking] = useState(false);
  const today = useToday();
  const invitees = useInvitees(ride, params);
  const { route, card } = useAttachments(FRIENDLY, (coverLocal) =>
    setForm((now) => ({ ...now, outing: { ...now.outing, coverLocal } })),
  );
  const isReady = Boolean(v.date) && hasRegion(v);

  function problemOf(): Problem | null {
    if (!v.date) return ['date', 'Укажите дату выезда'];
    if (!hasRegion(v)) return ['city', NO_REGION];
    return isProposal ? null : pastDay(v.date); // what was proposed may have been ridden by now
  }

  async function create() {
    const problem = problemOf();
    if (problem) {
      goTo('main');
      return fail(...problem);
    }
    try {
      const event = await createFriendly(creation, v, route, invitees, params);
      void ride.saved();
      replace(apiPath`/event/${event.id}`);
    } catch (error) {
      if (creation.progress.state.event && mayHaveArrived(error))
        showToast({ text: UNFINISHED, tone: 'danger' });
      else showError(error);
    }
  }

  return (
    <FormScreen
      key={ride.generation}
      title="Новый выезд"
      head={{ icon: 'people', accent: GRN }}
      fallback="/create?tab=outing"
      changed={ride.hasFiles || route !== null}
      warning={FILES_LOST}
      scrollRef={scrollRef}
      footer={
        <Cta
          label="Создать выезд"
          sub={isReady ? summaryOf(v) : NOT_READY}
          accent={GRN}
          busy={saving}
          disabled={!isReady}
          onPress={() => locked(create)}
        />
      }
    >
      <MainCard
        v={v}
        set={set}
        errors={errors}
        clear={clear}
        kind={FRIENDLY}
        minDate={today}
        onLayout={onLayoutFor('main')}
        onPickMap={() => setPicking(true)}
        onHint={() => setHint(FRIENDLY.hints.main)}
      />
      <ExtrasCard v={v} set={set} {...card} kind={FRIENDLY} onHint={() => setHint(FRIENDLY.hints.extra)} />
      <GuestsCard invitees={invitees} onHint={() => setHint(FRIENDLY.hints.invite)} />
      <Hints hint={hint} accent={GRN} onClose={() => setHint(null)} />
      <LocationPickerModal
        title={FRIENDLY.place}
        visible={picking}
        selected={v.location}
        onSelect={(location) => set({ location })}
        onClose={() => setPicking(false)}
      />
    </FormScreen>
  );
}
