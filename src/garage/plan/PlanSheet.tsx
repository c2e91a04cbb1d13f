import { useRef, useState } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { type Id } from '@/core/api/record';
import { write } from '@/core/api/write';
import { optimistic } from '@/core/load/optimistic';
import { dotted } from '@/core/text/names';
import { Button } from '@/ui/controls/Button';
import { Toggle } from '@/ui/controls/Toggle';
import { Column, Panel, Row, SectionTitle } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { useAction } from '@/ui/sheets';
import { AppSheet } from '@/ui/sheets/AppSheet';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type MaintenanceReminder } from '../records';
import { GARAGE } from '../useGarage';
import { attachQuestion, currentPlan, intervalText, PLANS, resetQuestion } from './plans';

/** Where a work's switch was put in this sheet. After a failure that holds only over the same `works`: newer ones know. */
type Put = { on: boolean; over?: readonly MaintenanceReminder[] };

type PlanSheetProps = {
  visible: boolean;
  motoId: Id;
  motoName: string;
  inferred?: string | null;
  hasPlan: boolean;
  works: readonly MaintenanceReminder[];
  disabled: readonly MaintenanceReminder[];
  onClose: () => void;
  onChanged: () => void;
  onAddOwn: () => void;
};

export function PlanSheet(props: PlanSheetProps) {
  const { visible, motoId, motoName, inferred, hasPlan, works, disabled, onClose, onChanged } = props;
  const [busy, run] = useAction();
  const [doing, setDoing] = useState<'plan' | 'reset' | 'switch' | null>(null);
  const [switched, setSwitched] = useState<Record<string, Put>>({});
  const switching = useRef<Promise<unknown> | null>(null);
  const current = currentPlan(inferred, hasPlan);
  const rowOf = (work: MaintenanceReminder, inPlan: boolean) => {
    const put = switched[work.id];
    return { work, on: put && (put.over ?? works) === works ? put.on : inPlan };
  };
  const rows = [...works.map((work) => rowOf(work, true)), ...disabled.map((work) => rowOf(work, false))];

  function askPlan(what: 'plan' | 'reset', plan: string, question: { title: string; body: string }) {
    void run(
      async () => {
        setDoing(what);
        await write.post(apiPath`/garage/${motoId}/service-plan`, { plan, reset: true });
        onChanged();
        onClose();
      },
      {
        confirm: { ...question, confirmLabel: 'Подключить', tone: 'accent' },
        phrase: 'подключить регламент',
        done: `Регламент ${plan} собран от текущих моточасов`,
        drop: GARAGE,
      },
    );
  }

  function resetPlan() {
    const plan = inferred || '2T';
    askPlan('reset', plan, resetQuestion(plan));
  }

  function toggle(id: Id, isActive: boolean) {
    const send = () => (switching.current = write.patch(apiPath`/moto/reminders/${id}`, { isActive }));
    const before: Record<string, Put> = { [id]: { on: !isActive, over: works } };
    void run(
      () => {
        setDoing('switch');
        return optimistic(setSwitched, before, { [id]: { on: isActive } }, send);
      },
      {
        phrase: 'сохранить настройку',
        done: { text: isActive ? 'Работа вернулась в график' : 'Работа убрана из графика', tone: 'info' },
        drop: GARAGE,
      },
    );
  }

  // The host learns of switches only now: a reload would move their rows away from under the finger.
  function leave(how: () => void) {
    void switching.current?.then(onChanged, onChanged);
    how();
  }

  return (
    <AppSheet scroll visible={visible} title="Настройка регламента" onClose={() => leave(onClose)}>
      <Column gap={10} style={{ paddingHorizontal: 16 }}>
        <Txt kind="note" center style={{ marginTop: -6 }}>
          {motoName} · основа — руководство производителя
        </Txt>
        <SectionTitle>Программа обслуживания</SectionTitle>
        <Row wrap style={{ alignItems: 'stretch' }}>
          {PLANS.map(({ code }) => {
            const name = `Регламент ${code}`;
            const selected = code === current;
            const attaching = busy && doing === 'plan' && !selected;
            return (
              <Button
                key={code}
                grow="byWords"
                look={selected ? 'tinted' : 'plain'}
                label={selected ? `${name} · текущий` : attaching ? '' : name}
                spoken={name}
                selected={selected}
                busy={attaching}
                disabled={busy && !selected}
                onPress={() => selected || askPlan('plan', code, attachQuestion(code, inferred))}
              />
            );
          })}
        </Row>
        <SectionTitle>Работы и интервалы</SectionTitle>
        <Panel flush>
          {rows.map(({ work, on }, i) => (
            <ListRow
              key={work.id}
              divided={i > 0}
              title={work.title ?? ''}
              titleColor={on ? C.text : C.mu2}
              sub={dotted(intervalText(work), !work.planKey && 'своя')}
              actions={
                <Toggle
                  label={`${work.title}: ${on ? 'в графике' : 'выключена'}`}
                  value={on}
                  disabled={busy}
                  onChange={() => toggle(work.id, !on)}
                />
              }
            />
          ))}
          <ListRow
            divided={rows.length > 0}
            icon="add"
            color={C.acc}
            title="Добавить свою работу"
            titleColor={C.accTxt}
            right={null}
            onPress={() => leave(props.onAddOwn)}
          />
        </Panel>
        <Button
          look="tinted"
          color={C.mu}
          label="Сбросить интервалы к руководству"
          busy={busy && doing === 'reset'}
          disabled={busy}
          onPress={resetPlan}
        />
      </Column>
    </AppSheet>
  );
}
