/*
 * Puts the race form together from cards, for a new race and a stored one, and supplies the check
 * to run before saving. The parent owns the values and the result of `useRaceChecks`, so its save
 * action and the cards share the same errors and scroll positions. Simple edits leave through
 * `set`; those that depend on the current values go through `setForm` with an updater. The form
 * itself remembers only which hint is shown and whether the map picker is open.
 */
import { type ComponentProps, type Dispatch, type ReactNode, type SetStateAction, useState } from 'react';
import { Text } from 'react-native';

import { dotted } from '@/core/text/names';
import { fmtDateShort } from '@/core/time/civilDay';
import { AnchorBar, Card, DocChecklist, fk, useFormErrors, useSections } from '@/ui/form';
import { FormScreen } from '@/ui/screen';
import { showToast } from '@/ui/sheets';

import { DOC_OPTIONS } from '../documents';
import { Hints } from '../fields';
import { type Hint, type Merge } from '../form';
import { EventLinksCard } from '../links/EventLinksCard';
import { hasLinks } from '../links/requests';
import { withPlace } from '../place/address';
import { LocationPickerModal } from '../place/LocationPickerModal';
import { NO_FIELD, validateClasses } from './classes';
import { ClassFields } from './ClassFields';
import { FeeFields } from './FeeFields';
import { AnnouncementFields, General, QualificationFields } from './fields';
import { type RaceValues, type TierRow, validateGeneral, withTier } from './form';
import { GENERAL_WHEN_EDITING, RACE_HINTS } from './hints';

export const summaryOf = ({ date, time, city }: RaceValues): string =>
  dotted(fmtDateShort(date), time, city.trim());

/** `validateAll` shows the first thing that is wrong, and takes the form to it. */
export function useRaceChecks(editing: boolean) {
  // Errors and section positions live in one hook, because a failed check has to mark a field and
  // also scroll to the card it is in.
  const { errors, fail, clear, reset } = useFormErrors();
  const sections = useSections();
  function validateAll(v: RaceValues): boolean {
    // Marks of the previous attempt go first; otherwise a field that has been put right could stay
    // marked beside the new problem.
    reset();
    const general = validateGeneral(v);
    // Classes are looked at only when the general fields pass, so one problem is reported at a
    // time. `general` is kept apart because it also decides which card to go to.
    const problem = general ?? validateClasses(v, editing);
    if (!problem) return true;
    sections.goTo(general ? 'general' : 'classes');
    // A problem is a pair of field and text. Overlapping start numbers concern two classes at once
    // and come with NO_FIELD, so there is no field to mark and the text goes to a toast.
    if (problem[0] === NO_FIELD) showToast(problem[1]);
    else fail(...problem);
    return false;
  }
  // The sections are spread in because `RaceForm` takes `scrollRef`, `onLayoutFor` and `goTo` from
  // the same object.
  return { editing, errors, clear, validateAll, ...sections };
}

/**
 * The keys must equal those given to `card` below, or a press would have no section to go to.
 * `done` means filled in rather than valid: one class is enough here, even if `validateClasses`
 * would still object to its numbers. The fee counts as done when the race is free or a single tier
 * has a price.
 */
const anchorsOf = (v: RaceValues) => [
  { key: 'general', label: 'Сведения', done: !validateGeneral(v) },
  { key: 'regulation', label: 'Регламент', done: hasLinks(v) || v.regulation !== null },
  { key: 'classes', label: 'Классы', done: v.classes.length > 0 },
  { key: 'qualification', label: 'Квалификация', done: v.hasQualification && v.qualDate !== '' },
  { key: 'fee', label: 'Взнос', done: v.free || v.tiers.some(({ price }) => price) },
  { key: 'admission', label: 'Допуск', done: v.requiredDocs.length > 0 },
];

type RaceFormProps = {
  v: RaceValues;
  set: Merge<RaceValues>;
  /**
   * Needed beside `set` for changes that are computed from the values as they are at that moment.
   */
  setForm: Dispatch<SetStateAction<RaceValues>>;
  /**
   * Has to come from the same hook call whose `validateAll` the parent uses; a second call would
   * hold errors of its own that these cards never show.
   */
  checks: ReturnType<typeof useRaceChecks>;
  links: ComponentProps<typeof EventLinksCard>;
  changed: boolean;
  warning: string;
  footer: ReactNode;
  children?: ReactNode;
};

/** The cards of a race, new or stored. What saves it is the screen's. */
export function RaceForm({
  v,
  set,
  setForm,
  checks,
  links,
  changed,
  warning,
  footer,
  children,
}: RaceFormProps) {
  const { editing, errors, clear, scrollRef, onLayoutFor, goTo } = checks;
  const [hint, setHint] = useState<Hint | null>(null);
  const [picking, setPicking] = useState(false);
  // The updater gets the latest values, so two quick edits build on each other. `withTier` also
  // needs the current date to find the usual term.
  const changeTier = (at: number, patch: Partial<TierRow>) =>
    setForm((now) => ({ ...now, tiers: withTier(now, at, patch) }));
  // Props to spread into a card: its layout is recorded under the key for scrolling, and without a
  // topic `onHint` stays undefined.
  const card = (key: string, topic?: Hint) => ({
    onLayout: onLayoutFor(key),
    onHint: topic && (() => setHint(topic)),
  });

  // The announcement card has no key because no anchor leads to it. A point picked on the map goes
  // through `setForm`, as `withPlace` works from the current values along with the new location.
  return (
    <FormScreen
      title={editing ? 'Редактирование' : 'Соревнование'}
      head={{ icon: 'trophy', backLabel: editing ? '← Назад' : '← Тип' }}
      fallback={editing ? '/calendar' : '/create?tab=outing'}
      changed={changed}
      warning={warning}
      scrollRef={scrollRef}
      top={<AnchorBar scrollable items={anchorsOf(v)} onPress={goTo} />}
      footer={footer}
    >
      <Card
        title="ОБЩИЕ СВЕДЕНИЯ"
        icon="create-outline"
        {...card('general', editing ? GENERAL_WHEN_EDITING : RACE_HINTS.general)}
      >
        <General
          v={v}
          set={set}
          errors={errors}
          clear={clear}
          editing={editing}
          onPickMap={() => setPicking(true)}
        />
      </Card>
      <Card
        title="РЕГЛАМЕНТ И СВЯЗЬ"
        icon="document-text-outline"
        delay={40}
        {...card('regulation', RACE_HINTS.docs)}
      >
        <EventLinksCard {...links} />
      </Card>
      {v.unverified ? (
        <Card title="ЗАПИСЬ У ОРГАНИЗАТОРА" icon="open-outline">
          <AnnouncementFields v={v} set={set} />
        </Card>
      ) : null}
      <Card
        title="КЛАССЫ И ЗАЧЁТНЫЕ ГРУППЫ"
        icon="layers-outline"
        delay={80}
        {...card('classes', RACE_HINTS.classes)}
      >
        <ClassFields v={v} set={set} errors={errors} clear={clear} />
      </Card>
      <Card title="КВАЛИФИКАЦИОННЫЙ ЗАЕЗД" icon="stopwatch-outline" {...card('qualification')}>
        <QualificationFields v={v} set={set} />
      </Card>
      <Card title="РЕГИСТРАЦИОННЫЙ ВЗНОС" icon="cash-outline" {...card('fee', RACE_HINTS.fee)}>
        <FeeFields v={v} set={set} onTier={changeTier} />
      </Card>
      <Card title="ДОКУМЕНТЫ ДЛЯ ДОПУСКА" icon="shield-checkmark-outline" {...card('admission')}>
        <Text style={fk.hint}>Отметьте документы, которые участник обязан предоставить при регистрации.</Text>
        <DocChecklist
          items={DOC_OPTIONS}
          value={v.requiredDocs}
          onChange={(requiredDocs) => set({ requiredDocs })}
        />
      </Card>
      <Hints hint={hint} onClose={() => setHint(null)} />
      <LocationPickerModal
        visible={picking}
        selected={v.location}
        onSelect={(location) => setForm((now) => ({ ...now, ...withPlace(location, now) }))}
        onClose={() => setPicking(false)}
      />
      {children}
    </FormScreen>
  );
}
