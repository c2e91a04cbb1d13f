import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';

import { arrivals } from '@/core/api/arrived';
import { noConnection } from '@/core/api/error';
import { readFresh } from '@/core/api/readFresh';
import { type Id, listOf, type Sent } from '@/core/api/record';
import { write } from '@/core/api/write';
import { type TeamsReply } from '@/people/records';
import { fk, Label, TextField } from '@/ui/form';
import { Icon } from '@/ui/Icon';
import { Column, Panel } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { LuxButton } from '@/ui/lux';
import { Note } from '@/ui/Note';
import { FormScreen } from '@/ui/screen';
import { openInfo, showToast, useAction } from '@/ui/sheets';
import { another } from '@/ui/sheets/another';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { SwitchLine } from '../pieces';
import { RegionField } from '../RegionField';
import { teamRoute } from '../team';
import { type Template, templateByKey, TEMPLATES } from '../templates';
import { useReplace } from '../useReplace';

/** Long enough for the new page to have come in. */
const NOTICE_AFTER_MS = 600;

type Draft = {
  template?: Template;
  name: string;
  region: string | null;
  city: string;
  description: string;
  open: boolean;
};
type Created = Sent<{ id: Id; integrationRequested: boolean }> | null;

const bodyOf = ({ template, name, region, city, description, open }: Draft) => ({
  template: template?.key,
  name: name.trim(),
  region: region ?? undefined,
  city: city.trim() || undefined,
  description: description.trim() || undefined,
  visibility: open ? 'open' : 'request',
});

const tellOfIntegration = () =>
  openInfo({
    title: 'Заявку на подключение отправили',
    body: 'Шлагбаум и учёт проката подключает команда OSTRA.VELUND. Мы свяжемся с вами, чтобы всё настроить.',
  });

const Templates = ({ chosen, onChoose }: { chosen?: Template; onChoose: (template: Template) => void }) => (
  <Panel flush>
    {TEMPLATES.map((template, i) => {
      const selected = template === chosen;
      const color = selected ? C.acc : C.mu2;
      const { key, icon, title, sub } = template;
      return (
        <ListRow
          key={key}
          icon={icon}
          title={title}
          sub={sub}
          color={color}
          selected={selected}
          divided={i > 0}
          spoken={`${title}: ${sub}`}
          right={<Icon name={selected ? 'radio-button-on' : 'radio-button-off'} size={22} color={color} />}
          onPress={() => selected || onChoose(template)}
        />
      );
    })}
  </Panel>
);

export function CreateTeamScreen() {
  const asked = templateByKey(useLocalSearchParams().template);
  const [draft, setDraft] = useState<Draft>({
    template: asked,
    open: asked?.open ?? false,
    name: '',
    region: null,
    city: '',
    description: '',
  });
  const change = (part: Partial<Draft>) => setDraft((now) => ({ ...now, ...part }));
  const { template } = draft;
  const [busy, run] = useAction();
  const [arrived] = useState(arrivals);
  const replace = useReplace();

  async function send() {
    const body = bodyOf(draft);
    const created: { id: Id; integrationRequested?: boolean | null } = await arrived({
      what: body,
      async send() {
        const answer = await write.post<Created>('/teams', body);
        if (answer?.id == null) throw noConnection(); // it may be there all the same
        return { ...answer, id: answer.id };
      },
      read: async () => listOf((await readFresh<TeamsReply>('/teams/my')).teams),
      isIt: ({ name }) => name === body.name,
      wantsAnother: another('сообщество'),
    });
    replace(teamRoute(created.id));
    if (created.integrationRequested) setTimeout(tellOfIntegration, NOTICE_AFTER_MS);
  }

  function create() {
    if (!template) showToast('Выберите, что создаём: клуб базы, гоночную команду или компанию друзей');
    else if (!draft.name.trim()) showToast('Название. Укажите название');
    else void run(send, { drop: '/teams' });
  }

  return (
    <FormScreen
      title="Новое сообщество"
      fallback="/clubs"
      changed={Boolean(draft.name || draft.region || draft.city || draft.description)}
      footer={
        <LuxButton
          icon="flag"
          label={template ? `Создать: ${template.title.toLowerCase()}` : 'Создать сообщество'}
          busy={busy}
          onPress={create}
          style={{ flex: 1 }}
        />
      }
    >
      <Label>Что создаём</Label>
      <Column style={{ marginBottom: 16 }}>
        <Templates chosen={template} onChoose={(next) => change({ template: next, open: next.open })} />
        {template?.note ? <Note>{template.note}</Note> : null}
      </Column>
      <TextField
        label="Название *"
        placeholder={template?.namePlaceholder ?? 'Мото Крю «Эндуро»'}
        maxLength={80}
        value={draft.name}
        onChangeText={(name) => change({ name })}
      />
      <Label>Регион</Label>
      <RegionField value={draft.region} onChange={(region) => change({ region })} />
      <Txt style={[fk.hint, { marginTop: -5 }]}>По региону сообщество найдут райдеры рядом</Txt>
      <TextField
        label="Населённый пункт"
        placeholder="необязательно: Миасс, база «Черемшанка»"
        maxLength={80}
        value={draft.city}
        onChangeText={(city) => change({ city })}
      />
      <TextField
        multiline
        label="Описание"
        placeholder={template?.descriptionPlaceholder ?? 'О команде, где катаетесь…'}
        maxLength={2000}
        inputStyle={fk.inpTall}
        value={draft.description}
        onChangeText={(description) => change({ description })}
      />
      <Panel flush>
        <SwitchLine
          title="Открытое вступление"
          sub={draft.open ? 'Любой может вступить сразу' : 'Вступление по заявке (вы одобряете)'}
          on={draft.open}
          onFlip={() => change({ open: !draft.open })}
        />
      </Panel>
    </FormScreen>
  );
}
