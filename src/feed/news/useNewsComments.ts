/*
 * Adds deletion and a long-press menu to the shared comments hook, for the comments of one news
 * item. The menu offers deletion where the server allows it and a report otherwise; the rest of
 * the hook's result is passed through unchanged.
 */
import { apiPath } from '@/core/api/apiPath';
import { write } from '@/core/api/write';
import { openReport } from '@/moderation/report';
import { openActions, runAction } from '@/ui/sheets';

import { isJustSent, useComments } from '../comments/useComments';
import { beginningOf } from '../postMenu';
import { type PlainComment } from '../records';

export type NewsComments = ReturnType<typeof useNewsComments>;

export function useNewsComments(newsId: string) {
  const path = apiPath`/news/${newsId}/comments`;
  const comments = useComments<PlainComment>(path);

  // The comment leaves the list only after the server has deleted it; if the request fails, it
  // stays.
  async function remove({ id }: PlainComment) {
    await write.delete(path + apiPath`/${id}`);
    comments.takeOut([id]);
  }

  // A comment that has just been sent gets no menu: the check ends the expression before any sheet
  // opens.
  const commentMenu = (comment: PlainComment) =>
    isJustSent(comment) ||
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

  return { ...comments, commentMenu };
}
