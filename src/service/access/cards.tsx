import { router } from 'expo-router';
import { type ReactNode } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { type Id } from '@/core/api/record';
import { write } from '@/core/api/write';
import { dotted } from '@/core/text/names';
import { money } from '@/core/text/numbers';
import { rounded } from '@/garage/format';
import { GARAGE } from '@/garage/useGarage';
import { Button } from '@/ui/controls/Button';
import { type IconName } from '@/ui/Icon';
import { Column, Panel, Row } from '@/ui/layout';
import { IconTile } from '@/ui/ListRow';
import { openActions, openConfirm, openInfo, useAction } from '@/ui/sheets';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type InboxVehicle, type ServiceAccessGrant, type ServiceOrderOffer } from './records';

// Each card has a lock of its own: what is done to one frees no other's button.

const MOST_WORKS = 6;
const CHANGES_GARAGE = { drop: GARAGE };

type GrantProps = { grant: ServiceAccessGrant; reload: () => Promise<void> };

async function decide({ grant, reload }: GrantProps, decision: 'ACTIVE' | 'REVOKED'): Promise<void> {
  const reply = await write.post<{ published?: number } | null>(apiPath`/me/service-access/${grant.id}`, {
    decision,
  });
  await reload();
  if (decision !== 'ACTIVE') return;
  openInfo({
    title: 'Доступ открыт',
    body: reply?.published
      ? `${grant.serviceName} будет вести журнал вашей техники. Прошлые работы (${reply.published}) уже добавлены в гараж.`
      : `${grant.serviceName} будет добавлять работы в журнал «${grant.motoName}». Отозвать доступ можно здесь же.`,
  });
}

export function RequestCard(props: GrantProps) {
  const { serviceName, motoName, city } = props.grant;
  const [busy, run] = useAction();
  return (
    <Card icon="construct" title={serviceName} sub={dotted(motoName, city)}>
      <Txt kind="bodySm" color={C.mu}>
        Сервис сможет добавлять записи о выполненных работах и обновлять моточасы этой техники. Ваши другие
        данные ему не видны.
      </Txt>
      <Row>
        <Button
          grow
          label="Разрешить"
          spoken="Разрешить доступ"
          busy={busy}
          onPress={() => run(() => decide(props, 'ACTIVE'), CHANGES_GARAGE)}
        />
        <Button
          grow
          look="plain"
          label="Отклонить"
          disabled={busy}
          onPress={() => run(() => decide(props, 'REVOKED'), CHANGES_GARAGE)}
        />
      </Row>
    </Card>
  );
}

export function ActiveCard(props: GrantProps) {
  const { serviceName, motoName } = props.grant;
  const [busy, run] = useAction();
  const confirm = {
    title: 'Отозвать доступ?',
    body: `${serviceName} больше не сможет писать в журнал «${motoName}». Уже добавленные записи останутся.`,
    confirmLabel: 'Отозвать',
    tone: 'danger',
  } as const;
  return (
    <Card
      icon="shield-checkmark"
      color={C.grn}
      title={serviceName}
      sub={`${motoName} — работы приходят в журнал автоматически`}
    >
      <Button
        look="plain"
        label="Отозвать доступ"
        disabled={busy}
        onPress={() => run(() => decide(props, 'REVOKED'), { ...CHANGES_GARAGE, confirm })}
      />
    </Card>
  );
}

type OrderProps = { order: ServiceOrderOffer; garage: InboxVehicle[]; reload: () => Promise<void> };

export function OrderCard({
  order: { id, serviceName, number, vehicle, hours, total, works },
  garage,
  reload,
}: OrderProps) {
  const [busy, run] = useAction();

  /** Without a vehicle the works go to a new one. */
  const toGarage = (motorcycleId?: Id) =>
    void run(async () => {
      const reply = await write.post<{ motorcycleId?: Id } | null>(
        apiPath`/me/service-orders/${id}/to-garage`,
        { motorcycleId },
      );
      await reload();
      const written = reply?.motorcycleId ?? motorcycleId;
      void openConfirm({
        title: 'Работы записаны в журнал ТО',
        body: 'Моточасы и сроки регламента обновлены.',
        confirmLabel: 'Открыть гараж',
        cancelLabel: 'Позже',
        onConfirm: () =>
          written == null ? router.dismissTo(GARAGE) : router.navigate(apiPath`/garage/${written}`),
      });
    }, CHANGES_GARAGE);

  const chooseVehicle = () =>
    openActions({
      title: 'Куда записать работы?',
      items: [
        ...garage.map((one) => ({
          icon: 'bicycle' as const,
          label: one.name,
          sub: `${rounded(one.hours ?? 0, 1)} м/ч`,
          onPress: () => toGarage(one.id),
        })),
        { icon: 'add', tone: 'accent', label: 'Завести новую технику', onPress: () => toGarage() },
      ],
    });

  return (
    <Card
      icon="document-text"
      title={serviceName}
      sub={dotted(`наряд №${number}`, vehicle, hours != null && `${hours} м/ч`)}
      right={money(Number(total) || 0)}
    >
      <Column gap={3}>
        {works?.slice(0, MOST_WORKS).map(({ title }, i) => (
          <Txt key={i} kind="bodySm" color={C.mu}>
            • {title}
          </Txt>
        ))}
      </Column>
      <Button label="Добавить в журнал ТО" busy={busy} onPress={garage.length ? chooseVehicle : toGarage} />
    </Card>
  );
}

type CardProps = {
  icon: IconName;
  color?: string;
  title: string;
  sub: string;
  right?: string;
  children: ReactNode;
};

const Card = ({ icon, color = C.gold, title, sub, right, children }: CardProps) => (
  <Panel>
    <Row gap={10}>
      <IconTile icon={icon} color={color} />
      <Column grow gap={2}>
        <Txt kind="h2">{title}</Txt>
        <Txt kind="note">{sub}</Txt>
      </Column>
      {right ? (
        <Txt kind="h2" style={{ flexShrink: 0 }}>
          {right}
        </Txt>
      ) : null}
    </Row>
    {children}
  </Panel>
);
