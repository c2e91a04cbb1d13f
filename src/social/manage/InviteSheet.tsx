import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { type Id, listOf, sameId } from '@/core/api/record';
import { write } from '@/core/api/write';
import { useFriends } from '@/people/lists';
import { PersonRow } from '@/people/PersonRow';
import { type FriendSummary } from '@/people/records';
import { VirtualList } from '@/platform/screen/VirtualList';
import { Button } from '@/ui/controls/Button';
import { LuxEmpty } from '@/ui/lux';
import { runAction } from '@/ui/sheets';
import { PaddedSheet } from '@/ui/sheets/PaddedSheet';
import { Spinner } from '@/ui/Spinner';
import { Txt } from '@/ui/Txt';

import { type TeamRecord } from '../records';
import { teamPath } from '../team';
import { GREEN } from '../vocabulary';

const MOST_HEIGHT = 380;
const ROW_HEIGHT = 62;

type Invitation = 'busy' | 'invited';

type InviteSheetProps = { id: string; team: TeamRecord; visible: boolean; onClose: () => void };

const keyOf = ({ id }: FriendSummary) => String(id);

/** Mounted at its first opening. From then on it keeps the friends, and who has been invited. */
export function InviteSheet({ id, team, visible, onClose }: InviteSheetProps) {
  const { friends, data, error } = useFriends({ onFocus: false });
  const [invitations, setInvitations] = useState(new Map<Id, Invitation | null>());
  const [underWay] = useState(() => new Set<Id>());
  const mark = (userId: Id, state: Invitation | null) =>
    setInvitations((now) => new Map(now).set(userId, state));

  async function inviteFriend(userId: Id) {
    if (underWay.has(userId)) return;
    underWay.add(userId);
    mark(userId, 'busy');
    const isSent = await runAction(() => write.post(teamPath(id, '/invite'), { userId }));
    mark(userId, isSent ? 'invited' : null);
    underWay.delete(userId);
  }

  function standing(friend: FriendSummary) {
    if (listOf(team.members).some(({ userId }) => sameId(userId, friend.id)))
      return <Txt kind="note">в составе</Txt>;
    const state = invitations.get(friend.id);
    return state === 'invited' ? (
      <Txt kind="caption" color={GREEN}>
        ✓ приглашён
      </Txt>
    ) : (
      <Button
        small
        label="Позвать"
        spoken={`Пригласить ${friend.name || 'райдера'}`}
        busy={state === 'busy'}
        onPress={() => inviteFriend(friend.id)}
      />
    );
  }

  return (
    <PaddedSheet
      visible={visible}
      onClose={onClose}
      scroll={false}
      contentPan={false}
      title="Позвать в команду"
      hint="Из ваших друзей в приложении. Приглашение придёт уведомлением — райдер решит сам."
    >
      {!data && !error ? (
        <Spinner style={{ padding: 32 }} />
      ) : friends.length === 0 ? (
        <LuxEmpty icon="people-outline" title="Друзей пока нет" sub="Добавьте их в разделе «Друзья и клуб»" />
      ) : (
        <View style={[styles.list, { height: Math.min(MOST_HEIGHT, friends.length * ROW_HEIGHT) }]}>
          <VirtualList
            data={friends}
            extraData={[team, invitations]}
            keyExtractor={keyOf}
            estimatedItemSize={ROW_HEIGHT}
            recycleItems={false}
            renderItem={({ item: friend }: { item: FriendSummary }) => (
              <PersonRow
                person={friend}
                title={friend.name || 'Без имени'}
                sub={friend.city ?? null}
                beside={null}
                actions={standing(friend)}
              />
            )}
          />
        </View>
      )}
    </PaddedSheet>
  );
}

const styles = StyleSheet.create({ list: { marginHorizontal: -14 } });
