import { type Id } from '@/core/api/record';
import { usePressLock } from '@/core/load/pressLock';
import { type CommunitySummary } from '@/people/records';
import { Button } from '@/ui/controls/Button';
import { Icon } from '@/ui/Icon';
import { Panel, Row } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { showError, showToast } from '@/ui/sheets';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { ClubLogo } from '../ClubLogo';
import { acceptRequest, joinTeam } from '../membership';
import { openTeam } from '../team';
import { roleWord, spokenName } from '../vocabulary';
import { clubMeta, clubReason, type Standing } from './catalogue';
import { FriendStack } from './FriendsClubsStrip';

/** Joins, asks to, or accepts the invitation. Whether that is at once is the server's word. Null after a failure. */
async function clubAction(team: CommunitySummary, invitationId?: Id): Promise<Standing | null> {
  try {
    const accepts = team.myStatus === 'invited' && invitationId != null;
    const joined = accepts ? await acceptRequest(invitationId).then(() => true) : await joinTeam(team.id);
    showToast(joined ? `Вы в «${team.name}»` : 'Заявка отправлена — её рассмотрит организатор');
    return joined ? 'member' : 'requested';
  } catch (error) {
    showError(error, 'вступить');
    return null;
  }
}

function buttonOf({ myStatus, visibility, name }: CommunitySummary) {
  if (myStatus === 'invited') return { label: 'Принять', spoken: `Принять приглашение в ${name}` };
  if (visibility === 'open') return { label: 'Вступить', spoken: `Вступить в ${name}` };
  return { label: 'Заявка', spoken: `Подать заявку в ${name}`, look: 'tinted' } as const;
}

type ClubRowProps = {
  team: CommunitySummary;
  invitationId?: Id;
  onStatus: (id: Id, standing: Standing) => void;
};

function Joining({ team, invitationId, onStatus }: ClubRowProps) {
  const [busy, run] = usePressLock();
  if (team.mine || team.myStatus === 'member')
    return <Txt kind="note">{roleWord(team.role) ?? 'вы в составе'}</Txt>;
  if (team.myStatus === 'requested')
    return (
      <Txt kind="note" center>
        {'заявка\nотправлена'}
      </Txt>
    );
  const join = async () => {
    const standing = await clubAction(team, invitationId);
    if (standing) onStatus(team.id, standing);
  };
  return (
    <Button small {...buttonOf(team)} busy={busy} onPress={() => void run(join)} style={{ minWidth: 84 }} />
  );
}

function Reason({ team }: { team: CommunitySummary }) {
  const reason =
    team.myStatus === 'invited' ? { kind: 'invited', text: 'вас приглашают в состав' } : clubReason(team);
  if (!reason) return null;
  return (
    <Row gap={5}>
      {reason.kind === 'friends' ? <FriendStack sample={team.friends?.sample} /> : null}
      {reason.kind === 'ride' ? <Icon name="flag" size={12} color={C.accTxt} /> : null}
      <Txt kind="caption" color={C.accTxt} lines={1}>
        {reason.text}
      </Txt>
    </Row>
  );
}

export function ClubRow(props: ClubRowProps) {
  const { team } = props;
  return (
    <Panel flush>
      <ListRow
        left={<ClubLogo url={team.logoUrl} />}
        title={team.name}
        sub={clubMeta(team)}
        spoken={spokenName(team)}
        onPress={() => openTeam(team.id)}
        actions={<Joining {...props} />}
      >
        <Reason team={team} />
      </ListRow>
    </Panel>
  );
}
