import { apiPath } from '@/core/api/apiPath';
import { counted } from '@/core/text/numbers';
import { classColor, classLabel, sortClasses } from '@/events/classes';
import { type EventClass } from '@/events/records/race';
import { Dot } from '@/ui/Dot';
import { Column, Row } from '@/ui/layout';
import { Oswald } from '@/ui/Oswald';
import { Pill } from '@/ui/Pill';
import { C, HUE } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { ActionBtn, Block, FillBar, Hints, Inset, Legend, type RaceProps } from './Block';
import { type StaffFigures } from './readRace';
import { entriesOf } from './setup';

function ClassLine({ name, maxRiders, registeredCount, place }: EventClass & { place: number }) {
  const taken = registeredCount ?? 0;
  return (
    <Column gap={4}>
      <Row gap={6}>
        <Dot color={classColor(name)} />
        <Txt kind="bodySm" weight="700" lines={1}>
          {classLabel(name)}
        </Txt>
        {maxRiders != null && taken >= maxRiders ? <Pill small label="ПОЛНЫЙ" color={C.acc} /> : null}
        <Txt kind="caption" color={C.mu} grow style={{ textAlign: 'right' }}>
          {maxRiders == null ? 'мест не объявлено' : `${taken}/${maxRiders}`}
        </Txt>
      </Row>
      <FillBar
        pct={maxRiders ? (taken / maxRiders) * 100 : 0}
        color={classColor(name)}
        height={5}
        delay={100 + 80 * place}
      />
    </Column>
  );
}

function Payments({ paymentStats }: StaffFigures) {
  const total = paymentStats?.total;
  if (!total) return null;
  const [paid, toCheck] = [paymentStats.paid ?? 0, paymentStats.pending_confirm ?? 0];
  const unpaid = total - paid - toCheck;
  return (
    <Column gap={6} style={{ marginTop: 4 }}>
      <Row>
        <Txt kind="label" color={C.mu} grow>
          Оплата
        </Txt>
        <Txt kind="caption" color={C.mu}>
          {paid} из {total} оплатили
        </Txt>
      </Row>
      <FillBar pct={(paid / total) * 100} color={HUE.green} delay={300} />
      <Row wrap gap={10} style={{ rowGap: 2 }}>
        <Legend color={HUE.green}>{`оплачено: ${paid}`}</Legend>
        {toCheck > 0 ? <Legend color={C.gold}>{`проверить: ${toCheck}`}</Legend> : null}
        {unpaid > 0 ? <Legend color={C.acc}>{`не оплатили: ${unpaid}`}</Legend> : null}
      </Row>
    </Column>
  );
}

export function Entries({ id, race }: RaceProps) {
  const { event } = race;
  const { registered, places, admitted, withoutDocs, paymentsToCheck, needsAction, status } = entriesOf(race);
  const free = places - registered;
  const checks = Boolean(event.requiredDocs?.length || event.paymentStats);
  const idle = checks ? 'Документы, оплаты, допуск' : 'Допуск, стартовые номера, классы';
  const calm = admitted > 0 ? `Допущено ${admitted} · номера и классы` : idle;
  return (
    <Block title="УЧАСТНИКИ И ДОПУСК" step={3} status={status}>
      <Inset>
        <Row style={{ alignItems: 'baseline' }}>
          <Oswald size={28} bold>
            {registered}
          </Oswald>
          <Txt color={C.mu} grow>
            из {counted(places, 'места', 'мест', 'мест')}
          </Txt>
          <Txt kind="bodySm" weight="700" color={free > 0 ? HUE.green : C.accTxt}>
            {free > 0 ? `${free} свободно` : 'мест нет'}
          </Txt>
        </Row>
        <FillBar pct={(registered / (places || 1)) * 100} color={C.pur} height={8} />
        {sortClasses(event.classes).map((one, i) => (
          <ClassLine key={one.id} {...one} place={i} />
        ))}
        <Payments paymentStats={event.paymentStats} />
      </Inset>
      <Hints
        title="Требует внимания"
        hints={[
          withoutDocs > 0 &&
            `${counted(withoutDocs, 'участник не загрузил', 'участника не загрузили', 'участников не загрузили')} документы`,
          paymentsToCheck > 0 &&
            `${counted(paymentsToCheck, 'оплата ожидает', 'оплаты ожидают', 'оплат ожидают')} подтверждения`,
        ]}
      />
      <ActionBtn
        icon="people"
        label={checks ? 'Проверка документов' : 'Участники'}
        sub={needsAction ? 'Есть заявки, требующие действий' : calm}
        color={needsAction ? C.gold : admitted > 0 ? HUE.green : C.mu2}
        to={apiPath`/moderator/${id}`}
      />
    </Block>
  );
}
