/*
 * Serves the two ways of bringing people into a chat: choosing among friends and handing out a
 * link. Both begin with a GET, and an empty reply is thrown as a lost connection, so callers have
 * to handle a rejection. The link's menu keeps the url it was opened with; after a reset the new
 * one is fetched when the menu is opened again.
 */
import { apiPath } from '@/core/api/apiPath';
import { api } from '@/core/api/client';
import { noConnection } from '@/core/api/error';
import { sameId } from '@/core/api/record';
import { write } from '@/core/api/write';
import { type FriendsReply, type FriendSummary } from '@/people/records';
import { copyToClipboard } from '@/platform/device/clipboard';
import { shareText } from '@/ui/shareText';
import { afterSheet, openActions, runAction, showToast } from '@/ui/sheets';

import { type ChatInviteLink } from '../infoRecords';
import { type Info, isClub } from './details';

/** What coming in as a guest is not. */
export const onlyAGuest = (info: Info): string =>
  isClub(info) ? 'В клуб это не принимает.' : 'На событие это не записывает.';

/** The friends who are not in the chat yet. When there are none, the rider is told why. */
export async function friendsToInvite({ members }: Info): Promise<FriendSummary[]> {
  const reply = await api.get<FriendsReply | null>('/friends');
  if (!reply) throw noConnection();
  const friends = reply.friends ?? [];
  // Ids are compared with `sameId` rather than `===`. When the member list has not come, nobody is
  // filtered out and all friends are offered.
  const offer = friends.filter((friend) => !members?.some(({ id }) => sameId(id, friend.id)));
  // An empty offer has two causes, told apart by the unfiltered list: with three friends who are
  // all members the toast says so, with no friends at all it suggests the link. The caller still
  // gets an empty array.
  if (!offer.length) {
    showToast(
      friends.length
        ? 'Все ваши друзья уже в этом чате.'
        : 'У вас пока нет друзей в приложении — позовите ссылкой.',
    );
  }
  return offer;
}

/**
 * The new link is not taken from the reply, so nothing here can show or copy it.
 */
const resetLink = ({ id }: Info) =>
  // A public Wi-Fi's page would tell that strangers can no longer come in.
  runAction(() => write.post(apiPath`/chats/${id}/invite-link/reset`, {}), {
    confirm: {
      title: 'Сбросить ссылку?',
      body: 'По старой ссылке больше нельзя будет войти. Те, кто уже вошёл, останутся в чате.',
      confirmLabel: 'Сбросить',
      tone: 'danger',
    },
    phrase: 'сбросить ссылку',
    done: 'Ссылка сброшена — новая готова',
  });

export function copyLink(url: string): void {
  copyToClipboard(url);
  showToast('Ссылка скопирована');
}

export async function linkMenu(info: Info): Promise<void> {
  const link = await api.get<ChatInviteLink | null>(apiPath`/chats/${info.id}/invite-link`);
  if (!link) throw noConnection();
  // `canReset` comes with the link itself, not from the chat's flags. When it is false, null or
  // absent, the reset item drops out of the list.
  const { url, canReset } = link;
  const invitation = `Заходи в чат «${info.chat.event?.title ?? ''}» в OSTRA.VELUND: ${url}`;
  openActions({
    title: 'Ссылка-приглашение',
    subtitle: `${url}\nКто откроет её, войдёт в чат гостем: сможет читать и писать. ${onlyAGuest(info)}`,
    items: [
      {
        label: 'Поделиться',
        icon: 'share-social-outline',
        // The system's share sheet follows this one, so it goes through `afterSheet`; copying
        // opens nothing and runs at once.
        onPress: () => afterSheet(() => shareText(invitation)),
      },
      { label: 'Скопировать ссылку', icon: 'copy-outline', onPress: () => copyLink(url) },
      canReset && {
        label: 'Сбросить ссылку',
        sub: 'Старая перестанет работать',
        icon: 'refresh-outline',
        tone: 'danger',
        // `resetLink` asks for confirmation first, and that question has to wait until the menu is
        // gone.
        onPress: () => afterSheet(() => resetLink(info)),
      },
    ],
  });
}
