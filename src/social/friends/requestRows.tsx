import { openPassport } from '@/people/openPassport';
import { PersonRow } from '@/people/PersonRow';
import { Button } from '@/ui/controls/Button';
import { IconButton } from '@/ui/controls/IconButton';
import { useAction } from '@/ui/sheets';
import { C } from '@/ui/theme';

import { NAMELESS } from './candidates';
import { firstTwo } from './friends';
import { type Friendships } from './friendships';
import { type BlockedPerson, type FriendRequest } from './records';

type RowProps<Item> = { item: Item; divided: boolean; pane: Friendships };

export function IncomingRow({ item, divided, pane }: RowProps<FriendRequest>) {
  const [answering, run] = useAction();
  return (
    <PersonRow
      person={item}
      title={item.name || NAMELESS}
      sub={firstTwo(item.bike, item.city, item.team)}
      divided={divided}
      onPress={() => openPassport(item.user_id)}
      actions={
        <>
          <IconButton
            icon="checkmark"
            label={`Принять ${item.name || 'райдера'} в друзья`}
            color={C.grn}
            style={{ backgroundColor: C.grn + '1f', borderColor: C.grn + '66' }}
            disabled={answering}
            onPress={() => void run(() => pane.answer(item, 'accept'))}
          />
          <IconButton
            icon="close"
            label="Отклонить заявку"
            color={C.mu}
            disabled={answering}
            onPress={() => void run(() => pane.answer(item, 'decline'))}
          />
        </>
      }
    />
  );
}

export const OutgoingRow = ({ item, divided, pane }: RowProps<FriendRequest>) => (
  <PersonRow
    person={item}
    title={item.name || NAMELESS}
    sub="Ожидает ответа"
    divided={divided}
    onPress={() => openPassport(item.user_id)}
    actions={<Button small look="plain" label="Отменить" onPress={() => pane.withdraw(item)} />}
  />
);

export function BlockedRow({ item, divided, pane }: RowProps<BlockedPerson>) {
  const [busy, run] = useAction();
  return (
    <PersonRow
      person={item}
      title={item.name || NAMELESS}
      sub="контент скрыт"
      divided={divided}
      actions={
        <Button
          small
          look="plain"
          label="Разблокировать"
          busy={busy}
          onPress={() => void run(() => pane.unblock(item))}
        />
      }
    />
  );
}
