import { type Id, type Sent } from '@/core/api/record';
import { own } from '@/core/ownKey';
import { dotted } from '@/core/text/names';

/** `actor` is empty when the system has acted. */
export type AuditEntry = { id: Id } & Sent<{ actor: string; action: string; target: string; at: string }>;

export const AUDIT_ACTION_LABELS = {
  team_create: 'создал сообщество',
  team_edit: 'изменил профиль',
  logo_set: 'обновил логотип',
  member_join: 'принят в состав',
  member_leave: 'вышел из состава',
  member_kick: 'исключён',
  role_set: 'смена роли',
  transfer_offer: 'предложил стать организатором',
  transfer_accept: 'принял права организатора',
  transfer_decline: 'отклонил передачу прав',
  post_delete: 'удалён пост',
  comment_delete: 'удалён комментарий',
  comment_ban: 'заглушён в комментариях',
  comment_unban: 'снята заглушка',
  merch_add: 'добавил товар',
  merch_delete: 'удалил товар',
  merch_order_status: 'статус заявки на мерч',
  collection_create: 'открыл сбор',
  collection_confirm: 'подтвердил взнос',
  collection_reject: 'отклонил взнос',
  collection_close: 'закрыл сбор',
  poll_delete: 'удалил голосование',
};

export type AuditAction = keyof typeof AUDIT_ACTION_LABELS;

const MOST_SHOWN = 30;

export const journalLines = (log: readonly AuditEntry[]) =>
  log.slice(0, MOST_SHOWN).map(({ id, actor, action, target, at }) => ({
    id,
    at,
    who: actor || 'Система',
    what: dotted(own(AUDIT_ACTION_LABELS, action) ?? action, target),
  }));
