import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { type Sent } from '@/core/api/record';
import { write } from '@/core/api/write';
import { digitsOnly } from '@/core/text/numbers';
import { hasIdLetter } from '@/core/text/phone';
import { PersonRow } from '@/people/PersonRow';
import { PhoneField } from '@/people/PhoneField';
import { phoneOrId } from '@/people/phoneInput';
import { Button } from '@/ui/controls/Button';
import { IconButton } from '@/ui/controls/IconButton';
import { useDraft } from '@/ui/form';
import { Panel, Row, SectionTitle } from '@/ui/layout';
import { useAction } from '@/ui/sheets';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { CheckList } from '../frame/blocks';
import { Choice } from '../frame/Choice';
import { tick } from '../frame/look';
import { Sheet } from '../frame/Sheet';
import {
  aboutRole,
  type Assignable,
  type Candidate,
  isGuide,
  kindOf,
  type Outing,
  roleFields,
  ROLES,
} from './roles';

export type AddRequest = { role: Assignable; person?: Candidate };

type AddStaffProps = {
  eventId: string;
  outing: Outing;
  isOwner: boolean;
  participants: readonly Candidate[];
  onDone: (name: string | null | undefined, role: Assignable, tech: boolean) => void;
};

const OFFERED = 6;

export const AddStaffSheet = ({
  init,
  onClose,
  ...form
}: AddStaffProps & { init: AddRequest | null; onClose: () => void }) => (
  <Sheet visible={init !== null} title="Добавить в команду" onClose={onClose}>
    {init ? <AddStaff init={init} {...form} /> : null}
  </Sheet>
);

function AddStaff({
  init,
  eventId,
  outing,
  isOwner,
  participants,
  onDone,
}: AddStaffProps & { init: AddRequest }) {
  const [person, setPerson] = useState(init.person);
  const [text, setText] = useState('');
  const [role, setRole] = useState(init.role);
  const [mechanic, setMechanic] = useState(false);
  const [sending, run] = useAction();
  useDraft(text !== '', 'Человек не будет добавлен в команду.');
  const { accent, noun, choices } = kindOf(outing);
  const fields = roleFields(role, mechanic);
  const hasTarget = Boolean(person) || digitsOnly(text).length >= 10 || hasIdLetter(text);

  const submit = async () => {
    const target = person ? { userId: person.id } : phoneOrId(text);
    const reply = await write.post<Sent<{ user: { name?: string } }> | null>(
      apiPath`/events/${eventId}/admins`,
      { ...target, ...fields },
    );
    onDone(person?.name || reply?.user?.name, role, fields.tech);
  };
  const choose = (candidate: Candidate) => {
    tick();
    setPerson(candidate);
  };

  return (
    <>
      <SectionTitle>Кого</SectionTitle>
      {person ? (
        <Panel flush>
          <PersonRow
            person={person}
            sub={null}
            actions={
              <IconButton bare icon="close" label="Выбрать другого" onPress={() => setPerson(undefined)} />
            }
          />
        </Panel>
      ) : (
        <PhoneField
          orId
          aria-label="Телефон или Ostra ID"
          inputStyle={styles.flush}
          value={text}
          onChangeText={setText}
        />
      )}
      {!person && participants.length > 0 && !text.trim() ? (
        <>
          <Txt kind="note" color={C.mu}>
            или из участников {noun}
          </Txt>
          <Panel flush>
            {participants.slice(0, OFFERED).map((one, i) => (
              <PersonRow
                key={one.id}
                person={one}
                size={32}
                sub={null}
                divided={i > 0}
                onPress={() => choose(one)}
              />
            ))}
          </Panel>
        </>
      ) : null}

      <SectionTitle>Роль</SectionTitle>
      <Row wrap role="radiogroup" style={styles.grid}>
        {[...choices, ...(isOwner ? (['BOTH'] as const) : [])].map((key) => (
          <Choice
            key={key}
            role="radio"
            label={ROLES[key].label}
            checked={key === role}
            accent={accent}
            style={styles.cell}
            onPress={() => setRole(key)}
          >
            <Txt weight="700">{ROLES[key].label}</Txt>
            <Txt kind="note" color={C.mu}>
              {aboutRole(key, outing)}
            </Txt>
          </Choice>
        ))}
      </Row>
      {isGuide(role) ? (
        <Choice
          label="Ещё и техпомощь"
          checked={mechanic}
          accent={accent}
          onPress={() => setMechanic(!mechanic)}
        >
          <Txt weight="700">Ещё и техпомощь</Txt>
          <Txt kind="note" color={C.mu}>
            механик в группе — чинит на маршруте
          </Txt>
        </Choice>
      ) : null}
      {outing ? null : (
        <>
          <SectionTitle>Что сможет</SectionTitle>
          <CheckList lines={ROLES[role].rights} />
          {role === 'BOTH' ? null : (
            <Txt kind="note" color={C.mu}>
              Править тур, принимать заявки и видеть деньги гид не может.
            </Txt>
          )}
        </>
      )}

      <Button
        label={`Назначить: ${ROLES[role].short}${fields.tech ? ' + техпомощь' : ''}`}
        color={accent}
        disabled={!hasTarget}
        busy={sending}
        onPress={() => run(submit)}
      />
      <Txt kind="note" color={C.mu} center>
        {outing
          ? `Человеку придёт уведомление, он появится в команде ${noun}`
          : 'Человеку придёт уведомление, тур появится в его календаре'}
      </Txt>
    </>
  );
}

const styles = StyleSheet.create({
  flush: { marginBottom: 0 },
  grid: { alignItems: 'stretch' },
  cell: { flexBasis: '45%', flexGrow: 1, alignItems: 'flex-start' },
});
