import { noConnection } from '@/core/api/error';
import { type Id } from '@/core/api/record';
import { write } from '@/core/api/write';
import { createStore } from '@/core/state/store';
import { openContactBook } from '@/platform/contacts/contactBook';
import { type ContactBook } from '@/platform/contacts/contactBook.types';
import { openPermission, runAction, showToast } from '@/ui/sheets';

import { withRelation } from './candidates';
import { findsOf, hashBook } from './phoneBook';
import {
  type ContactDiscoveryRequest,
  type DiscoveryReply,
  type Relation,
  type RiderCandidate,
} from './records';

/** Who of the phone book rides with the app. Only digests leave the phone, and nothing of a run is stored. */
export function createDiscovery() {
  const finds = createStore<RiderCandidate[]>([]);
  const running = createStore(false);

  async function discover(book: ContactBook): Promise<void> {
    if (!(await book.mayRead()))
      return openPermission({
        title: 'Нужен доступ к телефонной книге',
        body: 'Так найдутся те, кто уже в приложении.',
      });
    const entries = await hashBook(await book.read(), book.digest);
    if (entries.length === 0) return showToast('Пусто. В телефонной книге не нашлось номеров.');
    const request: ContactDiscoveryRequest = { hashes: entries.map(({ hash }) => hash) };
    const reply = await write.post<DiscoveryReply | null>('/friends/discover', request);
    if (!reply) throw noConnection(); // a public Wi-Fi's own page is not "nobody"
    finds.set(findsOf(reply, entries));
    if (finds.get().length === 0)
      showToast('Готово. В вашей телефонной книге нет новых пользователей OSTRA.VELUND.');
  }

  return {
    finds,
    running,
    async findFromContacts(): Promise<void> {
      const book = openContactBook();
      if (!book)
        return showToast('Скоро. Поиск по телефонной книге появится в ближайшем обновлении приложения.');
      if (running.get()) return;
      running.set(true);
      await runAction(() => discover(book));
      running.set(false);
    },
    hide: () => finds.set([]),
    mark: (id: Id, status: Relation) => finds.set((now) => withRelation(now, id, status)),
  };
}
