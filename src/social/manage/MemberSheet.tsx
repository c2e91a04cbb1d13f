import { StyleSheet, View } from 'react-native';

import { Button } from '@/ui/controls/Button';
import { Icon } from '@/ui/Icon';
import { Panel } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { type ConfirmOptions, openConfirm, runAction } from '@/ui/sheets';
import { PaddedSheet } from '@/ui/sheets/PaddedSheet';
import { C } from '@/ui/theme';

import { offerOwnership, removeMember, setMemberRole } from '../membership';
import { type TeamMember, type TeamRecord } from '../records';
import { isOwner } from '../team';
import { roleColor } from '../vocabulary';
import { ASSIGNABLE_ROLES, mayHandle } from './rights';
import { type Management } from './useManagement';

type MemberSheetProps = {
  management: Management;
  team: TeamRecord;
  member: TeamMember | null;
  onClose: () => void;
};

function Choices({
  management: { id, reload },
  team,
  member,
  onClose,
}: MemberSheetProps & { member: TeamMember }) {
  const { userId, name } = member;

  async function act(send: () => Promise<unknown>, question?: ConfirmOptions, done?: string) {
    if (question && !(await openConfirm(question))) return;
    onClose();
    if (await runAction(send, { done })) await reload();
  }
  const kick = () =>
    act(() => removeMember(id, userId), {
      title: `Исключить ${name || 'участника'}?`,
      body: 'Он потеряет доступ к ленте и выездам команды.',
      confirmLabel: 'Исключить',
      tone: 'danger',
    });
  const transfer = () =>
    act(
      () => offerOwnership(id, userId),
      {
        title: `Передать права организатора: ${name || 'участник'}?`,
        body: 'Он получит предложение и должен подтвердить его в течение 72 часов. Вы станете администратором.',
        confirmLabel: 'Предложить',
      },
      'Предложение отправлено. Ждём подтверждения.',
    );

  return (
    <>
      <Panel flush>
        {ASSIGNABLE_ROLES.map(({ role, label, rights }, i) => {
          const isCurrent = role === member.role;
          return (
            <View key={role} style={isCurrent && styles.current}>
              <ListRow
                divided={i > 0}
                left={<View style={[styles.dot, { backgroundColor: roleColor(role) ?? C.mu2 }]} />}
                title={label}
                sub={rights}
                spoken={`${label}: ${rights}`}
                right={isCurrent ? <Icon name="checkmark" color={C.acc} label="Выбрано" /> : null}
                disabled={!mayHandle(team, role)}
                onPress={isCurrent ? undefined : () => void act(() => setMemberRole(id, userId, role))}
              />
            </View>
          );
        })}
      </Panel>
      {isOwner(team) ? (
        <Button
          look="tinted"
          color={C.gold}
          icon="key-outline"
          label="Передать права организатора"
          onPress={transfer}
        />
      ) : null}
      {team.perms?.kick ? (
        <Button look="tinted" color={C.red} label="Исключить из состава" onPress={kick} />
      ) : null}
    </>
  );
}

export const MemberSheet = ({ member, ...props }: MemberSheetProps) => (
  <PaddedSheet
    visible={member !== null}
    onClose={props.onClose}
    title={member?.name || 'Участник'}
    hint="Роль определяет, что человек может делать в команде."
  >
    {member ? <Choices member={member} {...props} /> : null}
  </PaddedSheet>
);

const styles = StyleSheet.create({
  current: { backgroundColor: C.acc + '14' },
  dot: { width: 10, height: 10, borderRadius: 5 },
});
