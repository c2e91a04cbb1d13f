import { openExternal } from '@/ui/openExternal';
import { openConfirm } from '@/ui/sheets';

import { serviceOf } from './links';

/** Asks before the rider leaves the app. */
export function openExternalVideo(url: string, kind: string | null | undefined): void {
  const label = serviceOf(kind)?.label ?? 'внешний сервис';
  void openConfirm({
    title: `Полное видео — ${label}`,
    body: 'Видео размещено на стороннем сервисе — приложение не хранит этот контент. Права принадлежат правообладателям, за содержание отвечает автор публикации.',
    confirmLabel: `Открыть ${label}`,
    cancelLabel: 'Остаться',
    onConfirm: () => openExternal(url),
  });
}
