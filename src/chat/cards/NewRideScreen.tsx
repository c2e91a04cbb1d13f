/*
 * Collects a title, a moment, a place and a note, and sends them to the chat as a ride proposal.
 * The fields feed one form object through change. On submit whyNoProposal is asked first: either
 * its text is shown and nothing leaves, or the result of proposalOf goes to send.
 */
import { useState } from 'react';

import { Field, fk, GrowInput, TextField } from '@/ui/form';
import { Column } from '@/ui/layout';
import { LuxButton } from '@/ui/lux';
import { FormScreen } from '@/ui/screen';
import { showToast } from '@/ui/sheets';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { DayAndTime } from './DayAndTime';
import { type ProposalForm, proposalOf, USUAL_START, whyNoProposal } from './proposal';
import { useCardSending } from './useCardSending';

/**
 * Only the time is preset; the day starts blank, so the date field opens with nothing chosen.
 */
const EMPTY: ProposalForm = { title: '', day: '', time: USUAL_START, place: '', note: '' };

export function NewRideScreen() {
  const [form, setForm] = useState(EMPTY);
  // DayAndTime hands over a day or a time alone, so the other fields have to be spread back in.
  // Working from setForm's own argument keeps quick successive changes from undoing each other.
  const change = (fields: Partial<ProposalForm>) => setForm((now) => ({ ...now, ...fields }));
  const { busy, send, goBack } = useCardSending('ride', 'отправить предложение');

  function submit() {
    const text = whyNoProposal(form);
    if (text) showToast({ text, tone: 'danger' });
    else void send(proposalOf(form));
  }

  // A picked day or time alone does not count as a change; text other than spaces does.
  return (
    <FormScreen
      title="Предложение выезда"
      changed={[form.title, form.place, form.note].some((text) => text.trim())}
      onBack={goBack}
      footer={
        <LuxButton icon="flag" label="Отправить в чат" busy={busy} onPress={submit} style={{ flex: 1 }} />
      }
    >
      <Column gap={4}>
        <Txt kind="bodySm" color={C.mu} style={{ marginBottom: 10 }}>
          Участники чата ответят «Участвую», «Возможно» или «Нет». Из предложения можно создать выезд с
          приглашениями.
        </Txt>
        <TextField
          label="Название"
          placeholder="Тренировка на трассе финала"
          maxLength={120}
          value={form.title}
          onChangeText={(title) => change({ title })}
        />
        <DayAndTime day={form.day} time={form.time} onChange={change} />
        <TextField
          label="Место"
          placeholder="необязательно: заправка у моста"
          maxLength={160}
          value={form.place}
          onChangeText={(place) => change({ place })}
        />
        <Field label="Заметка">
          <GrowInput
            aria-label="Заметка"
            placeholder="необязательно: уровень, что взять, прицеп"
            maxLength={500}
            minHeight={104}
            value={form.note}
            onChangeText={(note) => change({ note })}
            style={fk.inp}
          />
        </Field>
      </Column>
    </FormScreen>
  );
}
