import { type ActionItem, afterSheet, openActions, openPrompt } from '@/ui/sheets';

export const REJECT_REASONS = [
  'Не хватает документов',
  'Документ не читается или просрочен',
  'Оплата не подтверждена',
  'Не подходит класс или уровень',
  'Нет мест',
];

/**
 * Asks why a registration is rejected. The sheet stays busy while the result of `onReason` is pending;
 * after a result of `false`, own words are offered again.
 */
export function askRejectReason({
  name,
  onReason,
}: {
  name?: string | null;
  onReason: (reason: string) => unknown;
}): void {
  const askOwnWords = (initial = ''): void =>
    openPrompt({
      initial,
      title: 'Причина отказа',
      body: 'Её увидит райдер.',
      placeholder: 'Например: нужна справка от врача',
      confirmLabel: 'Отклонить',
      tone: 'danger',
      optional: false,
      async onConfirm(text) {
        if (text && (await onReason(text)) === false) askOwnWords(text);
      },
    });
  openActions({
    title: name ? `Отклонить заявку: ${name}` : 'Отклонить заявку',
    subtitle: 'Причину увидит райдер. Он сможет исправить заявку и подать её заново.',
    items: [
      ...REJECT_REASONS.map((label): ActionItem => ({
        label,
        icon: 'close-circle-outline',
        tone: 'danger',
        onPress: () => onReason(label),
      })),
      {
        label: 'Другая причина',
        sub: 'Написать своими словами',
        icon: 'create-outline',
        onPress: () => afterSheet(() => askOwnWords()),
      },
    ],
  });
}
