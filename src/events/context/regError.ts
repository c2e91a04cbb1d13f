import { router } from 'expo-router';

import { openConfirm, showToast } from '@/ui/sheets';

/** Tells why the rider was not entered. A missing name is mended in the profile, so the way there is offered. */
export function regError(error: unknown): void {
  const text = (error as Error | null)?.message || 'Не удалось завершить запись';
  if (!/имя и фамилию/i.test(text)) return showToast({ text, tone: 'danger' });
  void openConfirm({
    title: 'Заполните профиль',
    body: 'Перед регистрацией укажите имя и фамилию в профиле.',
    confirmLabel: 'Перейти в профиль',
    onConfirm: () => router.push('/profile?tab=account'),
  });
}
