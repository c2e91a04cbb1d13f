/*
 * Lets a user compose a poll and send it to the chat. The whole form is one state object, and the
 * fields pass their new values to change, which merges them in. On submit whyNoPoll decides: its
 * text, if there is one, is shown as a toast and nothing is sent; otherwise pollOf turns the form
 * into what send takes. The busy state and the way back come from the same useCardSending.
 */
import { useState } from 'react';

import { Button } from '@/ui/controls/Button';
import { IconButton } from '@/ui/controls/IconButton';
import { Field, fk, GrowInput, SwitchRow, TextField } from '@/ui/form';
import { Column, Row } from '@/ui/layout';
import { LuxButton } from '@/ui/lux';
import { FormScreen } from '@/ui/screen';
import { showToast } from '@/ui/sheets';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { DayAndTime } from './DayAndTime';
import { MOST_OPTIONS, type PollForm, pollOf, USUAL_DEADLINE, whyNoPoll } from './poll';
import { useCardSending } from './useCardSending';

/**
 * Two blank options are also the fewest that the list can be cut down to. The time is preset and
 * the day is not, so a deadline starts with its hour filled in and its day open.
 */
const EMPTY: PollForm = {
  question: '',
  options: ['', ''],
  multi: false,
  hasDeadline: false,
  day: '',
  time: USUAL_DEADLINE,
};

export function NewPollScreen() {
  const [form, setForm] = useState(EMPTY);
  // Merges into the latest state and not the rendered one, so two changes made before the next
  // render both survive.
  const change = (fields: Partial<PollForm>) => setForm((now) => ({ ...now, ...fields }));
  const { busy, send, goBack } = useCardSending('poll', 'создать голосование');

  function submit() {
    const text = whyNoPoll(form);
    if (text) showToast({ text, tone: 'danger' });
    else void send(pollOf(form));
  }

  // Only typed text marks the form as changed; a switch, a date or mere spaces do not.
  return (
    <FormScreen
      title="Голосование"
      changed={[form.question, ...form.options].some((text) => text.trim())}
      onBack={goBack}
      footer={<LuxButton label="Отправить в чат" busy={busy} onPress={submit} style={{ flex: 1 }} />}
    >
      <Column gap={4}>
        <Field label="Вопрос">
          <GrowInput
            aria-label="Вопрос"
            placeholder="Куда едем в субботу?"
            maxLength={300}
            minHeight={68}
            value={form.question}
            onChangeText={(question) => change({ question })}
            style={fk.inp}
          />
        </Field>
        <Options options={form.options} onChange={(options) => change({ options })} />

        <SwitchRow
          title="Несколько ответов"
          sub="Можно отметить больше одного варианта"
          value={form.multi}
          onChange={(multi) => change({ multi })}
        />
        <SwitchRow
          title="Срок"
          sub="После срока голосование закроется само"
          value={form.hasDeadline}
          onChange={(hasDeadline) => change({ hasDeadline })}
        />
        {form.hasDeadline ? <DayAndTime day={form.day} time={form.time} onChange={change} /> : null}

        <Txt kind="bodySm" color={C.mu2}>
          Голоса не анонимные: участники чата видят, кто как ответил.
        </Txt>
      </Column>
    </FormScreen>
  );
}

/**
 * Keeps no state: an edit, a removal or an addition builds a new array and passes the whole list
 * up. Rows are keyed by place, as options have no id and may repeat. The fields take their text
 * from the list, so when the second of three is removed, the third one's text shows in row 2. The
 * remove buttons appear from three options on, and the add button goes at MOST_OPTIONS.
 */
const Options = ({ options, onChange }: { options: string[]; onChange: (options: string[]) => void }) => (
  <Field label="Варианты">
    <Column style={{ marginBottom: 12 }}>
      {options.map((text, i) => (
        <Row key={i} gap={4}>
          <TextField
            aria-label={`Вариант ${i + 1}`}
            placeholder={`Вариант ${i + 1}`}
            maxLength={100}
            value={text}
            onChangeText={(typed) => onChange(options.map((old, place) => (place === i ? typed : old)))}
            style={{ flex: 1 }}
            inputStyle={{ marginBottom: 0 }}
          />
          {options.length > 2 ? (
            <IconButton
              bare
              icon="close"
              label={`Убрать вариант ${i + 1}`}
              color={C.mu}
              onPress={() => onChange(options.filter((_, place) => place !== i))}
            />
          ) : null}
        </Row>
      ))}
      {options.length < MOST_OPTIONS ? (
        <Button look="plain" icon="add" label="Добавить вариант" onPress={() => onChange([...options, ''])} />
      ) : null}
    </Column>
  </Field>
);
