import { openDm } from '@/chat/openDm';
import { listOf, sameId } from '@/core/api/record';
import { type PageProps } from '@/events/context/context';
import { Section } from '@/events/page/Section';
import { type EventTeamMember } from '@/events/records/people';
import { openPassport } from '@/people/openPassport';
import { PersonRow } from '@/people/PersonRow';
import { IconButton } from '@/ui/controls/IconButton';
import { Panel } from '@/ui/layout';
import { Pill } from '@/ui/Pill';

export const WriteButton = ({ member, accent }: { member: EventTeamMember; accent: string }) => (
  <IconButton
    icon="chatbubble-outline"
    color={accent}
    label={`Написать: ${member.name ?? ''}`}
    onPress={() => void openDm(member.userId)}
  />
);

type TeamProps = PageProps & {
  title: string;
  accent: string;
  roleOf: (member: EventTeamMember, position: number) => string;
  canWrite: boolean;
};

/** Who runs a training or a friendly ride. */
export function Team({ ctx, title, accent, roleOf, canWrite }: TeamProps) {
  const team = listOf(ctx.event.tourTeam);
  if (team.length === 0) return null;
  return (
    <Section title={title}>
      <Panel flush>
        {team.map((member, i) => {
          const isMe = sameId(member.userId, ctx.profile?.id);
          return (
            <PersonRow
              key={i}
              person={member}
              divided={i > 0}
              sub={roleOf(member, i)}
              beside={isMe ? <Pill small label="ВЫ" color={accent} /> : null}
              spoken={`${member.name ?? ''}, ${roleOf(member, i)}. Открыть паспорт`}
              actions={canWrite && !isMe ? <WriteButton member={member} accent={accent} /> : null}
              onPress={() => openPassport(member.userId)}
            />
          );
        })}
      </Panel>
    </Section>
  );
}
