import { type ReactNode } from 'react';

import { listOf } from '@/core/api/record';
import { refreshAttention } from '@/core/dock/counters';
import { usePressLock } from '@/core/load/pressLock';
import { Column, SectionTitle } from '@/ui/layout';
import { IconTile, ListRow } from '@/ui/ListRow';
import { LuxCard } from '@/ui/lux';
import { FadeInUp } from '@/ui/motion/FadeInUp';
import { C } from '@/ui/theme';

import { ClubLogo } from '../ClubLogo';
import { acceptRequest, answerTransfer, askWhyDeclined, declineRequest } from '../membership';
import { AnswerButtons } from '../pieces';
import { type TeamInbox } from '../records';

type Matter = {
  key: string;
  picture: ReactNode;
  title: string;
  sub: string;
  /** What a screen reader says of the two buttons. */
  spoken: { accept: string; decline: string };
  accept(): Promise<unknown>;
  decline(reason?: string | null): Promise<unknown>;
  asksWhy?: boolean;
};

const mattersOf = ({ transferOffers, invites, requests }: TeamInbox): Matter[] => [
  ...listOf(transferOffers).map(({ id, teamName, fromName }) => ({
    key: `offer ${id}`,
    picture: <IconTile icon="key" color={C.gold} />,
    title: teamName ?? '',
    sub: `${fromName || 'Организатор'} предлагает стать организатором`,
    spoken: { accept: `Принять владение ${teamName}`, decline: 'Отклонить' },
    accept: () => answerTransfer(id, true),
    decline: () => answerTransfer(id, false),
  })),
  ...listOf(invites).map(({ id, teamName, logoUrl }) => ({
    key: `invite ${id}`,
    picture: <ClubLogo url={logoUrl} size={36} icon="mail-open-outline" />,
    title: teamName ?? '',
    sub: 'вас зовут в состав',
    spoken: { accept: `Принять приглашение в ${teamName}`, decline: 'Отклонить приглашение' },
    accept: () => acceptRequest(id),
    decline: () => declineRequest(id),
  })),
  ...listOf(requests).map(({ id, teamName, userName, avatarUrl }) => ({
    key: `request ${id}`,
    picture: <ClubLogo url={avatarUrl} size={36} icon="person-add-outline" />,
    title: userName || 'Без имени',
    sub: `просится в «${teamName}»`,
    spoken: { accept: `Принять ${userName || 'райдера'} в ${teamName}`, decline: 'Отклонить заявку' },
    accept: () => acceptRequest(id),
    decline: (reason?: string | null) => declineRequest(id, reason),
    asksWhy: true,
  })),
];

type Reload = { reload: () => Promise<void> };

function MatterCard({ matter, reload }: Reload & { matter: Matter }) {
  const [busy, run] = usePressLock();
  const answer = (send: () => Promise<unknown>, recount = true) =>
    void run(async () => {
      try {
        await send();
      } catch {
        return; // the card stays, and the next load shows what the server holds
      }
      if (recount) void refreshAttention(true);
      await reload();
    });
  const decline = () =>
    matter.asksWhy
      ? askWhyDeclined((reason) => answer(() => matter.decline(reason), false))
      : answer(matter.decline);
  return (
    <LuxCard tone="gold">
      <ListRow
        left={matter.picture}
        title={matter.title}
        sub={matter.sub}
        actions={
          <AnswerButtons
            {...matter.spoken}
            busy={busy}
            onAccept={() => answer(matter.accept)}
            onDecline={decline}
          />
        }
      />
    </LuxCard>
  );
}

/** Everything that waits for the rider's answer. */
export function Attention({ inbox, reload }: Reload & { inbox: TeamInbox }) {
  const matters = mattersOf(inbox);
  if (matters.length === 0) return null;
  return (
    <FadeInUp delay={60}>
      <Column>
        <SectionTitle>Требует внимания</SectionTitle>
        {matters.map((matter) => (
          <MatterCard key={matter.key} matter={matter} reload={reload} />
        ))}
      </Column>
    </FadeInUp>
  );
}
