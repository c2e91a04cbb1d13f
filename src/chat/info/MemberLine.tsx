/*
 * Draws one member of a chat as a row with name, role and a line of details, and opens the
 * member's menu on a press.
 */
import { riderName } from '@/people/names';
import { PersonRow } from '@/people/PersonRow';
import { Pill } from '@/ui/Pill';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type ChatMember } from '../infoRecords';
import { type Info, isClub } from './details';
import { memberMenu } from './memberMenu';
import { memberLine, roleLabel } from './members';

export function MemberLine({ info, member }: { info: Info; member: ChatMember }) {
  const { me, banned, seen } = member;
  const name = riderName(member);
  const role = roleLabel(member, isClub(info));
  // A ban outweighs presence: the name and the line turn grey even for someone online or for the
  // rider's own row. The spoken text skips parts that are missing, so a banned member without a
  // role is read as the name and «отстранён».
  return (
    <PersonRow
      person={member}
      size={44}
      title={me ? `${name} (вы)` : name}
      titleColor={banned ? C.mu2 : undefined}
      sub={null}
      right={role ? <Pill label={role} color={member.role === 'owner' ? C.acc : C.mu} /> : null}
      spoken={[name, role, banned && 'отстранён'].filter(Boolean).join(', ')}
      onPress={() => memberMenu(info, member)}
    >
      <Txt kind="note" color={!banned && (me || seen?.online) ? C.accTxt : C.mu2}>
        {memberLine(member)}
      </Txt>
    </PersonRow>
  );
}
