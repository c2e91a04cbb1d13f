import { useState } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { api } from '@/core/api/client';
import { listOf, type Sent } from '@/core/api/record';
import { useApi } from '@/core/load/useApi';
import { openReport } from '@/moderation/report';
import { openActions, runAction, useAction } from '@/ui/sheets';

import { beginningOf } from '../postMenu';
import { type PlainComment } from '../records';

export type NewsComments = ReturnType<typeof useNewsComments>;

export function useNewsComments(newsId: string) {
  const path = apiPath`/news/${newsId}/comments`;
  const query = useApi<Sent<{ comments: PlainComment[] }>>(path, { onFocus: false });
  const [text, setText] = useState('');
  const [sending, run] = useAction();

  function sendComment() {
    const typed = text.trim();
    if (!typed) return;
    void run(async () => {
      setText('');
      try {
        await api.handOver(path, { text: typed });
      } catch (error) {
        setText((now) => now || typed);
        throw error;
      }
      await query.reload(); // it has been sent, whether or not this succeeds
    });
  }

  async function remove({ id }: PlainComment) {
    await api.delete(path + apiPath`/${id}`);
    query.setData((now) => ({ comments: listOf(now.comments).filter((comment) => comment.id !== id) }));
  }

  const commentMenu = (comment: PlainComment) =>
    openActions({
      title: comment.user_name ?? undefined,
      subtitle: beginningOf(comment.text, 80),
      items: [
        comment.canDelete
          ? {
              icon: 'trash-outline',
              label: 'Удалить комментарий',
              tone: 'danger',
              onPress: () => runAction(() => remove(comment), { phrase: 'удалить комментарий', drop: path }),
            }
          : {
              icon: 'flag-outline',
              label: 'Пожаловаться',
              tone: 'danger',
              onPress: () =>
                openReport({
                  title: 'Что не так с комментарием?',
                  path: '/reports',
                  body: { commentId: comment.id },
                }),
            },
      ],
    });

  return {
    list: listOf(query.data?.comments),
    reload: query.reload,
    text,
    setText,
    sending,
    sendComment,
    commentMenu,
  };
}
