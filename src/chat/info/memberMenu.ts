/*
 * Opens the menu for one person in a chat's member list: passport, direct message and, for a
 * viewer with `canManage`, one sanction. Which sanction is offered depends on the person's role
 * and ban, and its wording on whether the chat is a club's. Sanctions do not edit the list
 * themselves; when one succeeds, `info.reload()` brings the new state.
 */
import { router } from 'expo-router';

import { apiPath } from '@/core/api/apiPath';
import { noConnection } from '@/core/api/error';
import { type Id, type Sent } from '@/core/api/record';
import { write } from '@/core/api/write';
import { riderName } from '@/people/names';
import { openPassport } from '@/people/openPassport';
import { tap } from '@/ui/cues';
import { type ActionItem, type ActionOptions, afterSheet, openActions, runAction } from '@/ui/sheets';

import { type ChatMember } from '../infoRecords';
import { type Info, isClub } from './details';

/**
 * The server answers with the chat to open. A reply without one is thrown inside the action, so it
 * is reported as a failure and no navigation follows.
 */
const writeTo = ({ id }: ChatMember) =>
  runAction(
    async () => {
      const reply = await write.post<Sent<{ chat: { id: Id } }> | null>('/chats/dm', { userId: id });
      if (!reply?.chat) throw noConnection();
      router.navigate(apiPath`/chat/${reply.chat.id}`);
    },
    { phrase: 'открыть переписку' },
  );

/** What a manager may do to somebody who is not of the staff. */
function sanction(info: Info, member: ChatMember): ActionItem | null {
  const name = riderName(member);
  const inClub = isClub(info);
  // A club's chat has its bans under the events' path too, with the club's id.
  const bans = apiPath`/events/${info.chat.event?.id ?? ''}/chat/ban`;
  // `runAction` gives a truthy result when the work is done, so a declined question or a failed
  // request does not reload the chat.
  const act = async (work: () => unknown, options: ActionOptions) => {
    if (await runAction(work, options)) info.reload();
  };

  // Removal goes by the chat's id, while bans go by the event's id. The two paths are not
  // interchangeable.
  const removeGuest = () =>
    act(() => write.delete(apiPath`/chats/${info.id}/guests/${member.id}`), {
      confirm: {
        title: 'Убрать гостя из чата?',
        body: `${name} перестанет видеть этот чат. Позвать снова можно приглашением.`,
        confirmLabel: 'Убрать',
        tone: 'danger',
      },
      phrase: 'убрать гостя',
      done: `${name} больше не в чате`,
    });
  // Tells what the ban leaves alone, since being barred from writing is easily taken for losing
  // one's place in the club or event.
  const unchanged = inClub ? 'Членство в клубе не меняется.' : 'Запись на событие не меняется.';
  const ban = () =>
    act(() => write.post(bans, { userId: member.id }), {
      confirm: {
        title: 'Отстранить от чата?',
        body: `${name} продолжит читать чат, но писать в него не сможет. ${unchanged} Вернуть можно здесь же.`,
        confirmLabel: 'Отстранить',
        tone: 'danger',
      },
      phrase: 'отстранить',
      done: `${name} больше не может писать в этот чат`,
    });
  // Needs no confirmation, so unlike the other two it is run straight from the item, without
  // `afterSheet`.
  const liftBan = () =>
    act(() => write.delete(bans + apiPath`/${member.id}`), {
      phrase: 'вернуть в чат',
      done: `${name} снова в чате`,
    });

  // The role is tested before the ban, so a guest gets removal whatever `banned` says. Only
  // somebody with the role "member" reaches the ban and its lifting.
  if (member.role === 'guest') {
    return {
      label: 'Убрать из чата',
      sub: inClub ? 'Гость, не в клубе' : 'Гость, на событие не записан',
      icon: 'person-remove-outline',
      tone: 'danger',
      onPress: () => afterSheet(removeGuest),
    };
  }
  // Any other role is one of the staff. The null drops out of the menu, leaving the passport and
  // the message.
  if (member.role !== 'member') return null;
  if (member.banned) return { label: 'Вернуть в чат', icon: 'arrow-undo-outline', onPress: liftBan };
  return {
    label: 'Отстранить от чата',
    sub: `Читать сможет, писать — нет; ${inClub ? 'в клубе останется' : 'запись на событие останется'}`,
    icon: 'ban-outline',
    tone: 'danger',
    onPress: () => afterSheet(ban),
  };
}

export function memberMenu(info: Info, member: ChatMember): void {
  // One's own row has no menu: it leads straight to one's own passport.
  if (member.me) return router.navigate('/passport/me');
  tap();
  openActions({
    title: riderName(member),
    items: [
      {
        label: 'Открыть паспорт',
        icon: 'id-card-outline',
        onPress: () => openPassport(member.id),
      },
      { label: 'Написать лично', icon: 'chatbubble-outline', onPress: () => writeTo(member) },
      info.chat.canManage && sanction(info, member),
    ],
  });
}
