import { type ApiError } from '@/core/api/error';
import { type Id } from '@/core/api/record';
import { write } from '@/core/api/write';
import { type IconName } from '@/ui/Icon';
import { openActions, showToast } from '@/ui/sheets';

/** The label is what is sent, and what the moderator reads. */
export const REPORT_REASONS: readonly { icon: IconName; label: string }[] = [
  { icon: 'megaphone-outline', label: 'Спам или реклама' },
  { icon: 'chatbubble-ellipses-outline', label: 'Оскорбления или травля' },
  { icon: 'warning-outline', label: 'Опасное или незаконное' },
  { icon: 'eye-off-outline', label: 'Непристойное' },
  { icon: 'ellipsis-horizontal', label: 'Другое' },
];

/** For "/reports". A post, a user, a provider and a track have a path of their own instead: "/posts/7/report". */
export type ReportTarget = Partial<Record<'postCommentId' | 'commentId' | 'messageId' | 'storyId', Id>>;

export type ReportRequest = ReportTarget & { reason: string };

/** Tells the rider how it went; true when the complaint has arrived. */
export async function sendReport(
  path: string,
  body: ReportTarget | undefined,
  reason: string,
): Promise<boolean> {
  try {
    await write.post(path, { ...body, reason } satisfies ReportRequest);
    showToast('Жалоба отправлена. Модератор посмотрит.');
    return true;
  } catch (error) {
    showToast(
      (error as ApiError).status === 404
        ? 'Это уже удалено — жаловаться не на что.'
        : { text: 'Жалоба не отправлена. Проверьте связь и попробуйте ещё раз.', tone: 'danger' },
    );
    return false;
  }
}

type ReportOptions = {
  title?: string;
  path: string;
  body?: ReportTarget;
  /** Milliseconds. A menu's row needs none: this sheet takes the menu's place. */
  delay?: number;
  /** Once: when the complaint has been sent, however that went, or the sheet was left without one. */
  onClose?: () => void;
};

export function openReport({ title = 'Что не так?', path, body, delay = 0, onClose }: ReportOptions): void {
  const open = () =>
    openActions({
      title,
      subtitle: 'Автор не узнает, кто пожаловался.',
      items: REPORT_REASONS.map((reason) => ({
        ...reason,
        onPress: () => sendReport(path, body, reason.label),
      })),
      onGone: onClose,
    });
  if (delay > 0) setTimeout(open, delay);
  else open();
}
