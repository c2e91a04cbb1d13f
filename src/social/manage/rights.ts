import { type TeamRole } from '@/people/records';

import { type TeamMember, type TeamRecord } from '../records';
import { isOn, isOwner } from '../team';

// What a role may do is the server's word, in `perms`. Only the rules about the owner and the admins are added here.

/** The owner's role changes hands by a transfer alone. */
export const ASSIGNABLE_ROLES: readonly { role: TeamRole; label: string; rights: string }[] = [
  { role: 'ADMIN', label: 'Администратор', rights: 'Всё, кроме передачи владения и роспуска' },
  { role: 'MODERATOR', label: 'Модератор', rights: 'Посты, комментарии, заявки, выезды и голосования' },
  { role: 'TREASURER', label: 'Казначей', rights: 'Помогает организатору с деньгами клуба' },
  { role: 'MECHANIC', label: 'Механик', rights: 'Обслуживание: получает заявки из гаражей участников клуба' },
  { role: 'MEMBER', label: 'Участник', rights: 'Читает ленту, комментирует, голосует' },
];

/** Whether the viewer may give this role, or take it away. */
export const mayHandle = (team: TeamRecord, role: TeamMember['role']): boolean =>
  Boolean(team.perms?.setRole) && role !== 'OWNER' && (role !== 'ADMIN' || isOwner(team));

/** "money" is the journal. */
export type ManageTab = 'profile' | 'people' | 'merch' | 'money';

export function tabsOf(team: TeamRecord, waiting: { requests: number; orders: number }) {
  const { perms } = team;
  const tabs: [shown: unknown, key: ManageTab, label: string, count?: number][] = [
    [perms?.editTeam || isOwner(team), 'profile', 'Профиль'],
    [true, 'people', 'Люди', waiting.requests],
    [perms?.merch && isOn(team, 'merch'), 'merch', 'Мерч', waiting.orders],
    [perms?.viewAudit, 'money', 'Журнал'],
  ];
  return tabs
    .filter(([shown]) => shown)
    .map(([, key, label, count]) => ({ key, label, count: count || undefined }));
}
