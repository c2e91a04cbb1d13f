import { Button } from '@/ui/controls/Button';
import { Panel, Row } from '@/ui/layout';
import { useAction } from '@/ui/sheets';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { PLANS } from './plans';

type NoPlanCardProps = {
  /** The plan that suits the engine, by the server's guess. */
  inferred?: string | null;
  onAttach: (plan: string) => Promise<void>;
};

export function NoPlanCard({ inferred, onAttach }: NoPlanCardProps) {
  const [busy, run] = useAction();
  return (
    <Panel>
      <Txt role="heading" kind="h2">
        Регламент обслуживания не подключён
      </Txt>
      <Txt kind="bodySm" color={C.mu}>
        Подключите график из руководства по эксплуатации: интервалы в моточасах. Выполненную работу отметьте
        записью об обслуживании — срок пересчитается от фактических моточасов.
      </Txt>
      <Row wrap style={{ alignItems: 'stretch' }}>
        {PLANS.map(({ code, engine }) => {
          const suits = code === inferred;
          const label = suits ? `${engine} · ваш` : engine;
          return (
            <Button
              key={code}
              grow="byWords"
              look={suits ? 'tinted' : 'plain'}
              label={busy && suits ? '' : label}
              spoken={label}
              busy={busy && suits}
              disabled={busy}
              onPress={() => void run(() => onAttach(code))}
            />
          );
        })}
      </Row>
    </Panel>
  );
}
