import { useState } from 'react';

import { listOf } from '@/core/api/record';
import { PersonRow } from '@/people/PersonRow';
import { haptic } from '@/platform/device/haptics';
import { Column, Panel, SectionTitle } from '@/ui/layout';
import { LuxCard } from '@/ui/lux';
import { FadeInUp } from '@/ui/motion/FadeInUp';
import { Note } from '@/ui/Note';
import { ScreenList } from '@/ui/screen';
import { useAction } from '@/ui/sheets';
import { C, readable } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { acceptRequest, askWhyDeclined, declineRequest } from '../membership';
import { AnswerButtons } from '../pieces';
import { type JoinRequest, type TeamMember, type TeamRecord } from '../records';
import { roleColor } from '../vocabulary';
import { MemberSheet } from './MemberSheet';
import { mayHandle } from './rights';
import { type Management } from './useManagement';

function RequestRow({
  request: { id, userName, avatarUrl },
  reload,
}: { request: JoinRequest } & Pick<Management, 'reload'>) {
  const [busy, run] = useAction();
  const respond = (send: () => Promise<unknown>) => void run(() => send().then(reload));
  return (
    <LuxCard tone="gold">
      <PersonRow
        person={{ name: userName, avatarUrl }}
        title={userName || 'Без имени'}
        actions={
          <AnswerButtons
            accept={`Принять ${userName || 'райдера'}`}
            decline="Отклонить заявку"
            busy={busy}
            onAccept={() => respond(() => acceptRequest(id))}
            onDecline={() => askWhyDeclined((reason) => respond(() => declineRequest(id, reason)))}
          />
        }
      />
    </LuxCard>
  );
}

function MemberRow({ member, onOpen }: { member: TeamMember; onOpen?: () => void }) {
  const title = member.roleTitle || member.role || '';
  return (
    <Panel flush style={member.role === 'OWNER' && { borderColor: C.gold + '77' }}>
      <PersonRow
        person={member}
        title={member.name || 'Без имени'}
        spoken={`${member.name || 'Участник'}, ${title}`}
        onPress={onOpen}
      >
        <Txt kind="caption" color={readable(roleColor(member.role) ?? C.mu2)}>
          {title}
        </Txt>
      </PersonRow>
    </Panel>
  );
}

const keyOf = ({ userId }: TeamMember) => String(userId);

export function PeopleSection({ management, team }: { management: Management; team: TeamRecord }) {
  const { requests, reload } = management;
  const [chosen, setChosen] = useState<TeamMember | null>(null);
  const offer = team.pendingTransfer;
  function open(member: TeamMember) {
    haptic('selection');
    setChosen(member);
  }
  return (
    <FadeInUp style={{ flex: 1 }}>
      <ScreenList
        data={listOf(team.members)}
        keyExtractor={keyOf}
        renderItem={({ item }) => (
          <MemberRow member={item} onOpen={mayHandle(team, item.role) ? () => open(item) : undefined} />
        )}
        extraData={team}
        estimatedItemSize={62}
        gap={8}
        ListHeaderComponent={
          <Column>
            {requests.length ? <SectionTitle>Заявки на вступление</SectionTitle> : null}
            {requests.map((request) => (
              <RequestRow key={request.id} request={request} reload={reload} />
            ))}
            <SectionTitle>Участники и роли</SectionTitle>
            {offer && !offer.mine ? (
              <Note icon="hourglass-outline" color={C.gold}>
                Ждём подтверждения от {offer.toName || 'участника'}
              </Note>
            ) : null}
          </Column>
        }
      />
      <MemberSheet management={management} team={team} member={chosen} onClose={() => setChosen(null)} />
    </FadeInUp>
  );
}
