import { apiPath } from '@/core/api/apiPath';
import { write } from '@/core/api/write';
import { markFeedDirty } from '@/feed/state';
import { openReport } from '@/moderation/report';
import { blockRider } from '@/people/blocking';
import { shareText } from '@/ui/shareText';
import { openActions, runAction } from '@/ui/sheets';

import { type PlayingEvent, type Slide } from './playing';

/** What can be done about the story that is shown. Each stays with that story, though the next may have come. */
export function storyActions({ story, group }: Slide, tell: (event: PlayingEvent) => void) {
  const pause = () => tell({ type: 'pause' });
  const resume = () => tell({ type: 'resume' });

  async function shareStory() {
    pause();
    // Android's share sheet takes no address beside the text.
    await shareText(
      [story.caption || 'Смотрите историю в OSTRA.VELUND', story.mediaUrl].filter(Boolean).join('\n'),
    );
    resume();
  }

  const confirmDelete = () =>
    runAction(
      async () => {
        await write.delete(apiPath`/stories/${story.id}`);
        markFeedDirty();
        tell({ type: 'close' });
      },
      { confirm: { title: 'Удалить историю?', confirmLabel: 'Удалить', tone: 'danger' } },
    );

  async function block() {
    const done = 'Автор заблокирован — разблокировать можно в разделе «Друзья»';
    await runAction(() => blockRider(group.userId), { done });
    tell({ type: 'close' });
  }

  function report() {
    const title = 'Что не так с историей?';
    pause();
    openActions({
      title,
      onCancel: resume,
      items: [
        {
          icon: 'flag-outline',
          label: 'Пожаловаться',
          sub: 'Модератор посмотрит историю',
          tone: 'danger',
          onPress: () =>
            openReport({ title, path: '/reports', body: { storyId: story.id }, onClose: resume }),
        },
        {
          icon: 'ban-outline',
          label: 'Заблокировать автора',
          sub: 'Его истории и посты перестанут показываться',
          tone: 'danger',
          onPress: block,
        },
      ],
    });
  }

  return { shareStory, confirmDelete, report };
}
