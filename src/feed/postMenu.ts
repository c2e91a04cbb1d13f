/*
 * Gives a post its actions: sharing it as text, the items of its menu, and the address of its
 * author's passport. Owners may edit or delete, everyone else may report. What follows an edit or
 * a deletion is left to the caller's callbacks; a failed deletion is answered here with a toast.
 */
import { apiPath } from '@/core/api/apiPath';
import { write } from '@/core/api/write';
import { webLink } from '@/core/links/links';
import { openReport } from '@/moderation/report';
import { shareText } from '@/ui/shareText';
import { type ActionItem, openConfirm, showToast } from '@/ui/sheets';

import { type Post } from './records';

// What can be done with a post, in the feed and on its own page alike.

/** The first so many characters, without half an emoji at the end. */
export const beginningOf = (text: string | null | undefined, length: number): string =>
  [...(text ?? '')].slice(0, length).join('');

export function sharePost({ id, caption }: Post, whose: string): void {
  // Quotes at most 120 characters; without a caption the colon goes too.
  const about = caption ? `: ${beginningOf(caption, 120)}` : '';
  void shareText(`${whose} в OSTRA.VELUND${about} — ${webLink(apiPath`/p/${id}`)}`);
}

const askToDelete = (post: Post, onDeleted: () => void) =>
  openConfirm({
    title: 'Удалить пост?',
    body: 'Пост и комментарии к нему исчезнут навсегда.',
    confirmLabel: 'Удалить пост',
    cancelLabel: 'Оставить',
    tone: 'danger',
    // The toast is the second argument of `then`, not a `catch`, so it answers a failed request
    // and not an error thrown by `onDeleted`.
    onConfirm: () =>
      write
        .delete(apiPath`/posts/${post.id}`)
        .then(onDeleted, () =>
          showToast({ text: 'Пост не удалён. Проверьте связь и попробуйте ещё раз.', tone: 'danger' }),
        ),
  });

/**
 * A missing `isOwner` counts as not the owner and gives the menu with the report.
 */
export const postMenuItems = (
  post: Post,
  own: { onEdit: () => void; onDeleted: () => void },
): ActionItem[] =>
  post.isOwner
    ? [
        { icon: 'create-outline', label: 'Редактировать', onPress: own.onEdit },
        {
          icon: 'trash-outline',
          label: 'Удалить пост',
          sub: 'Вместе с комментариями, без возврата',
          tone: 'danger',
          onPress: () => void askToDelete(post, own.onDeleted),
        },
      ]
    : [
        {
          icon: 'flag-outline',
          label: 'Пожаловаться',
          sub: 'Модератор посмотрит публикацию',
          tone: 'danger',
          onPress: () =>
            openReport({ title: 'Что не так с публикацией?', path: apiPath`/posts/${post.id}/report` }),
        },
      ];

export const passportOf = ({ isOwner, userId }: Post): string =>
  isOwner ? '/passport/me' : apiPath`/passport/${userId}`;
