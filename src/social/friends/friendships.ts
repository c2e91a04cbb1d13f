import { apiPath } from '@/core/api/apiPath';
import { type Id, sameId } from '@/core/api/record';
import { write } from '@/core/api/write';
import { poll } from '@/core/load/polling';
import { markFeedDirty } from '@/feed/state';
import { firstName, riderName } from '@/people/names';
import { openConfirm, showToast } from '@/ui/sheets';

import { askFriendship } from './candidates';
import { createDiscovery } from './discovery';
import { createLists } from './lists';
import { type BlockedPerson, type FriendRequest, type Relation, type RiderCandidate } from './records';
import { createSearch } from './search';

const POLL_MS = 8000;

export type Friendships = ReturnType<typeof createFriendships>;

/** All that the pane knows and does. An action rejects when it fails, and ends when the lists show its outcome. */
export function createFriendships() {
  const lists = createLists();
  const search = createSearch();
  const discovery = createDiscovery();
  const { loadAll, pollRequests } = lists;

  /** One rider can stand in several lists at once. */
  function mark(userId: Id, status: Relation) {
    search.mark(userId, status);
    discovery.mark(userId, status);
  }

  async function answer(request: FriendRequest, verdict: 'accept' | 'decline') {
    await write.post(apiPath`/friends/${request.id}/${verdict}`, {});
    mark(request.user_id, verdict === 'accept' ? 'friend' : 'none');
    await loadAll();
  }

  return {
    lists,
    search,
    discovery,
    answer,

    /** For as long as the screen is focused. Returns what ends it. */
    watch(): () => void {
      let isLoaded = false;
      const ends = [
        poll(
          async () => {
            await (isLoaded ? pollRequests() : lists.loadWhole());
            isLoaded = true;
          },
          () => POLL_MS,
        ),
        lists.reading.whileSeen(loadAll),
      ];
      return () => ends.forEach((end) => end());
    },

    async addPerson({ id, ostraId, name, status }: RiderCandidate) {
      const waiting = lists.state.get().incoming.find(({ user_id }) => sameId(user_id, id));
      if (status === 'incoming' && waiting) return answer(waiting, 'accept');
      const relation = await askFriendship({ ostraId });
      mark(id, relation);
      showToast(relation === 'friend' ? `${firstName(name)} теперь в друзьях` : 'Заявка отправлена');
      await (relation === 'friend' ? loadAll() : pollRequests());
    },

    async addDiscovered({ id, ostraId }: RiderCandidate) {
      mark(id, await askFriendship({ ostraId }));
      await loadAll();
    },

    async requestByPhone(phone: string) {
      const typed = search.state.get().text;
      const relation = await askFriendship({ phone });
      if (search.state.get().text === typed) search.type('');
      showToast(relation === 'friend' ? 'Добавлен в друзья' : 'Заявка отправлена');
      await loadAll();
    },

    /** Asks first, and tells its own failure. */
    withdraw: (request: FriendRequest) =>
      void openConfirm({
        tone: 'danger',
        title: 'Отменить заявку?',
        body: `${riderName(request)} не увидит вашего запроса.`,
        confirmLabel: 'Отменить заявку',
        cancelLabel: 'Оставить',
        onConfirm: () =>
          write.delete(apiPath`/friends/${request.id}`).then(
            () => {
              mark(request.user_id, 'none');
              void loadAll();
            },
            () =>
              showToast({
                text: 'Не получилось отменить. Проверьте связь и попробуйте ещё раз.',
                tone: 'danger',
              }),
          ),
      }),

    async unblock({ friendship_id }: BlockedPerson) {
      await write.delete(apiPath`/friends/${friendship_id}`);
      markFeedDirty();
      await loadAll();
    },
  };
}
