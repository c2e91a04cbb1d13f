/*
 * Explains an empty list in one of three ways: nothing found, nothing under this filter, or no
 * chats yet, with a button to the friends.
 */
import { router } from 'expo-router';

import { Button } from '@/ui/controls/Button';
import { LuxEmpty } from '@/ui/lux';

import { type ChatFilter } from './shownChats';

export function NoChats({ filter, isSearched }: { filter: ChatFilter; isSearched: boolean }) {
  // Checked before the filter: with both a search and a filter set, the search is named as the
  // reason.
  if (isSearched) {
    return (
      <LuxEmpty
        icon="search-outline"
        title="Ничего не нашлось"
        sub="Поиск идёт по именам, названиям событий и последнему сообщению. Слова внутри переписки ищите в самом чате — меню «⋯»."
      />
    );
  }
  if (filter !== 'all') {
    return (
      <LuxEmpty
        icon="search-outline"
        title={filter === 'unread' ? 'Непрочитанных нет' : 'Таких чатов пока нет'}
      />
    );
  }
  // Reached only with the filter "all" and no search, so an account whose chats are all archived
  // sees it too.
  return (
    <LuxEmpty
      icon="chatbubbles-outline"
      title="Переписок пока нет"
      sub="Откройте паспорт райдера и нажмите «Написать». Чат события появится здесь, когда вы зайдёте в него с карточки события."
      action={
        <Button
          label="Открыть друзей"
          onPress={() => router.navigate('/teams?tab=contacts')}
          style={{ marginTop: 16 }}
        />
      }
    />
  );
}
