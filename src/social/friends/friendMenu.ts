import { router } from 'expo-router';

import { openDm } from '@/chat/openDm';
import { apiPath } from '@/core/api/apiPath';
import { write } from '@/core/api/write';
import { dotted } from '@/core/text/names';
import { type MyEventsEntry } from '@/events/records/event';
import { blockRider } from '@/people/blocking';
import { firstName, riderName } from '@/people/names';
import { openPassport } from '@/people/openPassport';
import { type FriendSummary } from '@/people/records';
import { type ActionItem, openActions, openConfirm, runAction, showError, showToast } from '@/ui/sheets';

import { shortDate } from '../dates';
import { readOwnEvents, ridesAhead } from './ownEvents';

// What can be done with a friend. Each of these tells its own failure.

export async function inviteTo(event: MyEventsEntry, { name, ostraId }: FriendSummary): Promise<void> {
  const [who, ride] = [firstName(name), event.title || 'выезд'];
  if (!ostraId)
    return showToast({ text: `Не получилось позвать ${who}. Попробуйте из экрана выезда.`, tone: 'danger' });
  try {
    await write.post(apiPath`/events/${event.id}/invites`, { ostraId });
    showToast(`Позвали ${who} на «${ride}»`);
  } catch (error) {
    // The word alone: «нужен» and «хуже» hold its letters too.
    if (/(^|[^а-яё])уже($|[^а-яё])/i.test((error as Error).message))
      showToast(`${who} уже в списке «${ride}»`);
    else showError(error);
  }
}

export async function inviteToRide(friend: FriendSummary): Promise<void> {
  const who = firstName(friend.name);
  const rides = ridesAhead(await readOwnEvents().catch(() => []), Date.now());
  void openActions({
    title: `Позвать ${who}`,
    subtitle: rides.length ? 'На ваш выезд или на новый' : 'Ближайших выездов у вас нет — создайте новый',
    items: [
      ...rides.map((ride): ActionItem => ({
        icon: 'flag-outline',
        label: ride.title || 'Выезд',
        sub: shortDate(ride.startDate),
        onPress: () => inviteTo(ride, friend),
      })),
      {
        icon: 'add',
        label: 'Новый выезд',
        sub: `${who} уже будет в списке`,
        tone: 'accent',
        onPress: () => router.navigate(apiPath`/organizer/create-friendly?invite=${friend.id}`),
      },
    ],
  });
}

export function confirmRemove(friend: FriendSummary, onChanged: () => unknown): void {
  void openConfirm({
    tone: 'danger',
    title: 'Убрать из друзей?',
    body: `${riderName(friend)} пропадёт из вашего списка. Добавить обратно можно в любой момент.`,
    confirmLabel: 'Убрать',
    cancelLabel: 'Оставить',
    onConfirm: () =>
      write.delete(apiPath`/friends/${friend.friendship_id}`).then(
        () => void onChanged(),
        () =>
          showToast({ text: 'Не получилось убрать. Проверьте связь и попробуйте ещё раз.', tone: 'danger' }),
      ),
  });
}

export function confirmBlock(friend: FriendSummary, onChanged: () => unknown): void {
  async function block() {
    await blockRider(friend.id);
    onChanged();
  }
  void runAction(block, {
    confirm: {
      tone: 'danger',
      title: `Заблокировать ${firstName(friend.name)}?`,
      body: 'Человек пропадёт из друзей, не сможет писать вам и видеть ваши публикации. Разблокировать можно внизу этого экрана.',
      confirmLabel: 'Заблокировать',
      cancelLabel: 'Отмена',
    },
  });
}

export function openFriendMenu(friend: FriendSummary, { onChanged }: { onChanged: () => unknown }): void {
  void openActions({
    title: riderName(friend),
    subtitle: dotted(friend.bike, friend.city) || undefined,
    cancelLabel: 'Отмена',
    items: [
      { icon: 'flag-outline', label: 'Позвать на выезд', onPress: () => inviteToRide(friend) },
      { icon: 'chatbubble-outline', label: 'Написать', onPress: () => openDm(friend.id) },
      { icon: 'person-outline', label: 'Паспорт райдера', onPress: () => openPassport(friend.id) },
      {
        icon: 'person-remove-outline',
        label: 'Убрать из друзей',
        tone: 'danger',
        onPress: () => confirmRemove(friend, onChanged),
      },
      {
        icon: 'ban-outline',
        label: 'Заблокировать',
        sub: 'Не увидит ваших публикаций и не напишет',
        tone: 'danger',
        onPress: () => confirmBlock(friend, onChanged),
      },
    ],
  });
}
