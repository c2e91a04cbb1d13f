import { useState } from 'react';

import { useLatest } from '@/core/state/useLatest';
import { dotted } from '@/core/text/names';
import { fmtDateShort } from '@/core/time/civilDay';
import { openEvent } from '@/events/cards/openEvent';
import { type EventBrief } from '@/events/records/event';
import { AnchorBar, Card, useFormErrors, useSections } from '@/ui/form';
import { FormScreen } from '@/ui/screen';
import { afterSheet, openActions } from '@/ui/sheets';
import { C } from '@/ui/theme';

import { duplicatesOf } from '../creation';
import { Hints, SaveButtons } from '../fields';
import { dayOfDuplicate, type Hint, pastDay } from '../form';
import { EventLinksCard, linksOfNewEvent } from '../links/EventLinksCard';
import { hasLinks } from '../links/requests';
import { FILES_LOST, useNewEvent } from '../newEvent';
import { withPlace } from '../place/address';
import { LocationPickerModal } from '../place/LocationPickerModal';
import { General, Included, Price, Program, Requirements } from './fields';
import { createTour, daysOf, emptyTour, problemOf, programOf, type TourForm } from './form';
import { TOUR_HINTS } from './hints';

const accent = C.pur;

const anchorsOf = (v: TourForm) => [
  { key: 'sec0', label: 'Сведения', done: !problemOf(v) },
  { key: 'sec1', label: 'Регламент', done: hasLinks(v) },
  { key: 'sec2', label: 'Программа', done: programOf(v).some(({ title }) => title.trim()) },
  { key: 'sec3', label: 'Включено', done: v.included.length + v.ownIncluded.length > 0 },
  { key: 'sec4', label: 'Стоимость', done: v.price !== '' },
  { key: 'sec5', label: 'Условия', done: v.requirements.length + v.requiredDocs.length > 0 },
];

function warnOfDuplicate(like: EventBrief, timezone: string, createAnyway: () => void) {
  const titled = [`«${like.title}»`, like.city].filter(Boolean).join(', ');
  void openActions({
    title: 'Такое событие уже в календаре',
    subtitle: `${titled} — ${dayOfDuplicate(like, timezone)}`,
    items: [
      {
        label: 'Открыть карточку',
        sub: 'Если это ваше событие — подтвердите права там',
        icon: 'open-outline',
        onPress: () => openEvent(like.id),
      },
      {
        label: 'Это другое событие, создать',
        sub: 'В календаре появится вторая запись',
        icon: 'add-circle-outline',
        onPress: () => afterSheet(createAnyway),
      },
    ],
  });
}

export function CreateTourScreen() {
  const tour = useNewEvent('create-tour', emptyTour);
  const { v, set, setForm, creation, saving, locked, toTab, draftSaved, failed } = tour;
  const latest = useLatest(v);
  const { errors, fail, clear } = useFormErrors();
  const { scrollRef, onLayoutFor, goTo } = useSections();
  const [hint, setHint] = useState<Hint | null>(null);
  const [picking, setPicking] = useState(false);

  const submit = (publish: boolean, force = false): Promise<unknown> =>
    locked(async () => {
      const form = latest.current;
      const problem = problemOf(form) ?? pastDay(form.date);
      if (problem) {
        fail(...problem);
        return goTo('sec0');
      }
      try {
        const event = await createTour(creation, form, publish, force);
        void tour.saved();
        if (!publish) return await draftSaved();
        await creation.close(`«${event.title}» — тур опубликован`);
        toTab();
      } catch (error) {
        const [like] = duplicatesOf(error);
        if (like) warnOfDuplicate(like, form.timezone, () => submit(publish, true));
        else await failed(error);
      }
    });

  const card = (n: number) => ({ accent, delay: 40 * n, onLayout: onLayoutFor(`sec${n}`) });
  return (
    <FormScreen
      key={tour.generation}
      title="Эндуро тур"
      head={{ icon: 'globe', accent, backLabel: '← Тип' }}
      fallback="/create?tab=outing"
      changed={tour.hasFiles}
      warning={FILES_LOST}
      scrollRef={scrollRef}
      top={<AnchorBar scrollable items={anchorsOf(v)} accent={accent} onPress={goTo} />}
      footer={
        <SaveButtons
          saving={saving}
          accent={accent}
          sub={dotted(fmtDateShort(v.date), `${daysOf(v)} дн.`, v.city.trim())}
          onSave={submit}
        />
      }
    >
      <Card
        title="ОБЩИЕ СВЕДЕНИЯ"
        icon="create-outline"
        {...card(0)}
        onHint={() => setHint(TOUR_HINTS.general)}
      >
        <General v={v} set={set} errors={errors} clear={clear} onPickMap={() => setPicking(true)} />
      </Card>
      <Card title="РЕГЛАМЕНТ И СВЯЗЬ" icon="document-text-outline" {...card(1)}>
        <EventLinksCard accent={accent} {...linksOfNewEvent(v, set)} />
      </Card>
      <Card title="ПРОГРАММА ПО ДНЯМ" icon="calendar-outline" {...card(2)}>
        <Program v={v} setForm={setForm} />
      </Card>
      <Card title="ЧТО ВКЛЮЧЕНО В СТОИМОСТЬ" icon="checkmark-done-outline" {...card(3)}>
        <Included v={v} set={set} />
      </Card>
      <Card
        title="СТОИМОСТЬ И МЕСТА"
        icon="cash-outline"
        {...card(4)}
        onHint={() => setHint(TOUR_HINTS.price)}
      >
        <Price v={v} set={set} />
      </Card>
      <Card title="ТРЕБОВАНИЯ И ДОКУМЕНТЫ" icon="shield-checkmark-outline" {...card(5)}>
        <Requirements v={v} set={set} />
      </Card>
      <Hints hint={hint} accent={accent} onClose={() => setHint(null)} />
      <LocationPickerModal
        visible={picking}
        selected={v.location}
        onSelect={(location) => setForm((now) => ({ ...now, ...withPlace(location, now) }))}
        onClose={() => setPicking(false)}
      />
    </FormScreen>
  );
}
