/*
 * Offers two ways to bring guests into a chat: choosing among friends, or a link. `InviteCard`
 * runs the work of both rows through one `useAction`, so they can't overlap. Friends are fetched
 * before the sheet opens; `FriendChoice` then keeps the selection, sends it, and after a reply
 * closes the sheet and reloads the chat's details.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { noConnection } from '@/core/api/error';
import { type Id, type Sent } from '@/core/api/record';
import { write } from '@/core/api/write';
import { riderName } from '@/people/names';
import { type FriendSummary } from '@/people/records';
import { Pressable } from '@/platform/screen/Pressable';
import { Button } from '@/ui/controls/Button';
import { tap } from '@/ui/cues';
import { Panel } from '@/ui/layout';
import { Avatar } from '@/ui/media/Avatar';
import { afterSheet, showToast, useAction } from '@/ui/sheets';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { Sheet } from '../actions/Sheet';
import { SelectMark } from '../SelectMark';
import { SettingRow } from './controls';
import { type Info } from './details';
import { friendsToInvite, linkMenu, onlyAGuest } from './invitations';

/** The two ways to bring a guest in. */
export function InviteCard({ info }: { info: Info }) {
  // Stays filled when the sheet closes; the next request for friends replaces it.
  const [offer, setOffer] = useState<FriendSummary[]>([]);
  const [isOpen, setOpen] = useState(false);
  // Tells which row gets the spinner. It isn't cleared when the work ends, so the rows test
  // `isAsking` too.
  const [asked, setAsked] = useState<'friends' | 'link'>();
  const [isAsking, run] = useAction();
  const close = () => setOpen(false);

  // The check comes before `setAsked`: otherwise a press on the other row would move the spinner
  // there while the first work still goes on.
  function ask(what: 'friends' | 'link', phrase: string, work: () => Promise<void>) {
    if (isAsking) return;
    tap();
    setAsked(what);
    void run(work, { phrase });
  }
  async function offerFriends() {
    const friends = await friendsToInvite(info);
    setOffer(friends);
    // With nobody to offer, the sheet stays closed.
    setOpen(friends.length > 0);
  }

  return (
    <Panel flush>
      <SettingRow
        icon="person-add-outline"
        label="Пригласить друзей"
        busy={isAsking && asked === 'friends'}
        onPress={() => ask('friends', 'загрузить друзей', offerFriends)}
      />
      <SettingRow
        divided
        icon="link-outline"
        label="Ссылка-приглашение"
        busy={isAsking && asked === 'link'}
        onPress={() => ask('link', 'получить ссылку', () => linkMenu(info))}
      />
      <Sheet visible={isOpen} title="Пригласить друзей" onClose={close}>
        <FriendChoice info={info} offer={offer} onClose={close} />
      </Sheet>
    </Panel>
  );
}

function FriendChoice({ info, offer, onClose }: { info: Info; offer: FriendSummary[]; onClose: () => void }) {
  const [chosen, setChosen] = useState<Id[]>([]);
  const [busy, run] = useAction();
  // Adds or removes an id, so none is held twice: with [a, b], a press on a leaves [b], and one
  // more gives [b, a]. It works from the current list, so quick presses in a row all count.
  const toggle = (id: Id) =>
    setChosen((ids) => (ids.includes(id) ? ids.filter((one) => one !== id) : [...ids, id]));

  async function sendInvites() {
    const reply = await write.post<Sent<{ added: unknown[] }> | null>(apiPath`/chats/${info.id}/guests`, {
      userIds: chosen,
    });
    // Thrown before anything is cleared, so after a failure the selection and the open sheet are
    // still there for another try.
    if (!reply) throw noConnection();
    // Counts whom the server added, which can be fewer than were chosen. Zero, or a reply without
    // the list, gives the text that these people are in the chat already.
    const added = reply.added?.length;
    afterSheet(() => showToast(added ? `Позвали: ${added}. Им пришло уведомление.` : 'Эти люди уже в чате.'));
    setChosen([]);
    onClose();
    // Nothing here patches the members, so the new guests get into the list through this reload.
    info.reload();
  }

  // The button is disabled while nobody is chosen, so an empty list isn't sent. A friend's row is
  // one checkbox for a screen reader, with its state taken from `chosen`, as is the mark at its
  // end.
  return (
    <>
      <Txt
        kind="bodySm"
        color={C.mu}
        style={styles.whole}
      >{`Они войдут в чат гостями: смогут читать и писать. ${onlyAGuest(info)}`}</Txt>
      <ScrollView style={styles.list}>
        {offer.map((friend) => (
          <Pressable
            key={friend.id}
            role="checkbox"
            aria-label={riderName(friend)}
            aria-checked={chosen.includes(friend.id)}
            onPress={() => toggle(friend.id)}
            style={styles.friend}
          >
            <Avatar uri={friend.avatarUrl} name={friend.name} size={40} />
            <Txt kind="h2" weight="600" lines={1} grow>
              {riderName(friend)}
            </Txt>
            <SelectMark checked={chosen.includes(friend.id)} />
          </Pressable>
        ))}
      </ScrollView>
      <Button
        label={chosen.length ? `Позвать (${chosen.length})` : 'Выберите друзей'}
        disabled={!chosen.length}
        busy={busy}
        onPress={() => run(sendInvites, { phrase: 'позвать' })}
      />
      <Button look="plain" label="Отмена" onPress={onClose} />
    </>
  );
}

/**
 * The list's height is capped so that many friends scroll inside the sheet with the buttons still
 * below; `whole` keeps the text above from being squeezed.
 */
const styles = StyleSheet.create({
  whole: { flexShrink: 0 },
  list: { maxHeight: 380 },
  friend: { minHeight: 54, flexDirection: 'row', alignItems: 'center', gap: 12 },
});
