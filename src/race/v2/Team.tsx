/*
 * Lists the crew of a race, one row for each entry of `tourTeam`, with the duty worded by
 * `dutyOf`. A press on a row opens that person's passport. The user's own entry, found by
 * comparing ids with the profile, carries `YouTag` instead of the message button, and nobody gets
 * that button once the race is finished.
 */
import { openDm } from '@/chat/openDm';
import { sameId } from '@/core/api/record';
import { type PageProps } from '@/events/context/context';
import { Section } from '@/events/page/Section';
import { riderName } from '@/people/names';
import { openPassport } from '@/people/openPassport';
import { PersonRow } from '@/people/PersonRow';
import { IconButton } from '@/ui/controls/IconButton';
import { Panel } from '@/ui/layout';
import { Pill } from '@/ui/Pill';
import { C } from '@/ui/theme';

import { dutyOf } from './people';

export const YouTag = () => <Pill small label="ВЫ" color={C.acc} style={{ flexShrink: 0 }} />;

export function Team({ ctx: { event, profile } }: PageProps) {
  // A list that is absent and one that is empty both remove the whole section, so no heading is
  // left over an empty panel.
  if (!event.tourTeam?.length) return null;
  return (
    <Section title="Команда гонки">
      <Panel flush>
        {event.tourTeam.map((member, i) => {
          // Decides both the tag and the button, so nobody is offered a chat with themselves.
          const isMe = sameId(member.userId, profile?.id);
          const name = riderName(member);
          return (
            <PersonRow
              key={`${member.userId} ${member.role}`}
              person={member}
              divided={i > 0}
              sub={dutyOf(member)}
              beside={isMe && <YouTag />}
              spoken={`${name}, ${dutyOf(member)}. Открыть паспорт`}
              onPress={() => openPassport(member.userId)}
              actions={
                !isMe &&
                event.status !== 'FINISHED' && (
                  <IconButton
                    icon="chatbubble-outline"
                    label={`Написать: ${name}`}
                    color={C.accTxt}
                    style={{ borderRadius: 20 }}
                    onPress={() => void openDm(member.userId)}
                  />
                )
              }
            />
          );
        })}
      </Panel>
    </Section>
  );
}
