import { type ReactNode, useRef, useState } from 'react';
import { type ScrollView, StyleSheet } from 'react-native';

import { useToday } from '@/core/load/renewed';
import { todayInZone } from '@/core/time/zones';
import { publishDraft } from '@/events/eventLife';
import { type Desk } from '@/organizer/create/desk/desk';
import { Hints } from '@/organizer/create/fields';
import { type Hint } from '@/organizer/create/form';
import { letGo } from '@/organizer/create/newEvent';
import { type ExtrasCardProps } from '@/organizer/create/outing/ExtrasCard';
import { type OutingForm, summaryOf } from '@/organizer/create/outing/form';
import { type OutingKind } from '@/organizer/create/outing/kinds';
import { type MainCardProps } from '@/organizer/create/outing/MainCard';
import { LocationPickerModal } from '@/organizer/create/place/LocationPickerModal';
import { Cta, endTyping, useFormErrors } from '@/ui/form';
import { Column } from '@/ui/layout';
import { Note } from '@/ui/Note';
import { FormScreen } from '@/ui/screen';
import { type ActionOptions, showToast, useAction } from '@/ui/sheets';
import { C } from '@/ui/theme';

import { type OutingData } from './source';
import { useFiles } from './useFiles';

type Cards<Form> = {
  main: MainCardProps<Form>;
  extras: ExtrasCardProps<Form>;
  onPeopleHint: () => void;
  /** Publishes what the console shows: unsaved edits are saved first. */
  publish: (asking: ActionOptions) => void;
  /** It saves or publishes. */
  busy: boolean;
};

type OutingConsoleProps<Data, Form extends object> = {
  kind: OutingKind;
  words: Record<'cancelled' | 'finished' | 'noDate', string>;
  desk: Desk<Data, Form>;
  data: Data;
  form: Form;
  dirty: boolean;
  /** Why the form cannot be saved, beyond its day and its region. */
  problemOf?: (form: Form, data: Data) => string | null;
  send: (form: Form, data: Data) => Promise<unknown>;
  /** Of the header. */
  right?: ReactNode;
  /** Gets the props of the creation form's two cards. */
  children: (cards: Cards<Form>) => ReactNode;
};

/** What the consoles of a training and of a friendly ride share: the form, its files and its save. */
export function OutingConsole<Data extends OutingData, Form extends OutingForm>(
  props: OutingConsoleProps<Data, Form>,
) {
  const { kind, words, desk, data, form, dirty } = props;
  const { accent, hints } = kind;
  const { id, status } = data.event;
  const { errors, fail, clear } = useFormErrors();
  const [saving, run] = useAction();
  const [hint, setHint] = useState<Hint | null>(null);
  const [picking, setPicking] = useState(false);
  const scrollRef = useRef<ScrollView>(null);
  const today = useToday();
  const files = useFiles({
    eventId: id,
    route: data.route,
    kind,
    setRoute: (route) => desk.setData((now) => ({ ...now, route })),
    setCover: (cover) => desk.edit((now) => ({ ...now, outing: { ...now.outing, cover } })),
  });

  /** Tells what is missing. */
  function maySave(): boolean {
    const problem = props.problemOf?.(form, data);
    if (problem) {
      showToast({ text: problem, tone: 'danger' });
      return false;
    }
    if (form.date && form.city.trim()) return true;
    if (form.date) fail('city', 'Укажите регион — по нему определяется часовой пояс');
    else fail('date', words.noDate);
    scrollRef.current?.scrollTo({ y: 0 });
    return false;
  }
  async function send() {
    await desk.save(props.send);
    void letGo(id);
    await desk.load();
  }
  const save = () => maySave() && run(send, { done: 'Изменения сохранены' });
  const publish = (asking: ActionOptions) => {
    endTyping();
    if (desk.state.get().dirty && !maySave()) return;
    void run(async () => {
      if (desk.state.get().dirty) await desk.save(props.send);
      await publishDraft(id);
      void letGo(id);
      await desk.load();
    }, asking);
  };

  const edited = { v: form, set: desk.edit };
  const isPast = form.date !== '' && form.date < todayInZone(form.timezone);
  return (
    <FormScreen
      title="Редактирование"
      head={{ icon: 'create-outline', accent, backLabel: `← ${kind.noun}` }}
      right={props.right}
      changed={dirty}
      scrollRef={scrollRef}
      onRefresh={desk.load}
      footer={
        <Cta
          label="Сохранить изменения"
          sub={dirty ? summaryOf(form) : 'Изменений нет'}
          accent={accent}
          busy={saving}
          disabled={!dirty}
          onPress={save}
        />
      }
    >
      {status === 'CANCELLED' || status === 'FINISHED' ? (
        <Column style={styles.banner}>
          {status === 'CANCELLED' ? (
            <Note icon="ban" color={C.acc}>
              {words.cancelled}
            </Note>
          ) : (
            <Note icon="flag" color={accent}>
              {words.finished}
            </Note>
          )}
        </Column>
      ) : null}
      {props.children({
        main: {
          ...edited,
          errors,
          clear,
          minDate: isPast ? undefined : today,
          onPickMap: () => setPicking(true),
          onHint: () => setHint(hints.main),
        },
        extras: { ...edited, ...files, onHint: () => setHint(hints.extra) },
        onPeopleHint: () => setHint(hints.people),
        publish,
        busy: saving,
      })}
      <Hints hint={hint} accent={accent} onClose={() => setHint(null)} />
      <LocationPickerModal
        title={kind.place}
        visible={picking}
        selected={form.location}
        onSelect={(location) => desk.edit((now) => ({ ...now, location }))}
        onClose={() => setPicking(false)}
      />
    </FormScreen>
  );
}

const styles = StyleSheet.create({ banner: { marginBottom: 12 } });
