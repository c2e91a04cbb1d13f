import { apiPath } from '@/core/api/apiPath';
import { openReport } from '@/moderation/report';
import { blockRider } from '@/people/blocking';
import { openActions, openConfirm, showToast } from '@/ui/sheets';

async function block(id: string, onBlocked: () => void): Promise<void> {
  try {
    await blockRider(id);
  } catch {
    return showToast({
      text: 'Не получилось заблокировать. Проверьте связь и попробуйте ещё раз.',
      tone: 'danger',
    });
  }
  showToast('Райдер заблокирован. Разблокировать можно в разделе «Друзья».');
  onBlocked();
}

export function moreMenu(id: string, name: string | null | undefined, onBlocked: () => void): void {
  openActions({
    title: name || 'Райдер',
    items: [
      {
        label: 'Пожаловаться',
        sub: 'Модератор посмотрит профиль',
        icon: 'flag-outline',
        tone: 'danger',
        onPress: () => openReport({ title: 'Что не так с профилем?', path: apiPath`/users/${id}/report` }),
      },
      {
        label: 'Заблокировать',
        sub: 'Посты и истории перестанут показываться',
        icon: 'ban-outline',
        tone: 'danger',
        onPress: () =>
          void openConfirm({
            title: `Заблокировать ${name || 'райдера'}?`,
            body: 'Его посты, истории и комментарии перестанут вам показываться, а он не сможет добавить вас в друзья. Разблокировать можно в разделе «Друзья».',
            confirmLabel: 'Заблокировать',
            tone: 'danger',
            onConfirm: () => block(id, onBlocked),
          }),
      },
    ],
  });
}
