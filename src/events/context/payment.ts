/*
 * Opens the sheets by which a rider pays for an event and sends the receipt. `openPayment` lists
 * the details to copy and leads to `askForReceipt`, which offers three sources; `pickReceipt`
 * turns the chosen one into a file, and the file goes to the `send` that the caller passed in. No
 * state is kept here, and the registration is only read.
 */
import { pickDocument, pickPhoto, shoot } from '@/media/pick';
import { copyToClipboard } from '@/platform/device/clipboard';
import { type Source } from '@/profile/documents/pickDocument';
import { type PickedFile } from '@/profile/documents/upload';
import { type IconName } from '@/ui/Icon';
import { type ActionItem, afterSheet, openActions, showToast } from '@/ui/sheets';

import { rub } from '../page/rub';
import { isPaidOnSite, PAID_ON_SITE } from '../paidOnSite';
import { type EventRecord } from '../records/event';
import { type Registration } from '../records/registration';

/** null when the rider cancels or refuses the permission. */
async function pickReceipt(source: Source): Promise<PickedFile | null> {
  // A chosen document keeps its own name and type, as it may be an image or a PDF. Camera and
  // gallery give only a `uri` to build on, so the name is made from the current time.
  if (source === 'file') {
    const file = await pickDocument(['image/*', 'application/pdf']);
    return file && { fileUri: file.uri, fileName: file.fileName, mimeType: file.mimeType };
  }
  const photo = await (source === 'camera'
    ? shoot({
        quality: 0.8,
        refused: { title: 'Нужен доступ к камере', body: 'Без него не сфотографировать чек.' },
      })
    : pickPhoto({
        quality: 0.8,
        refused: { title: 'Нужен доступ к фото', body: 'Без него не приложить снимок чека.' },
      }));
  return photo && { fileUri: photo.uri, fileName: `receipt_${Date.now()}.jpg`, mimeType: 'image/jpeg' };
}

type SendReceipt = (file: PickedFile) => Promise<unknown>;

function askForReceipt(send: SendReceipt): void {
  // Called while the list is built, it only returns a handler; the picker starts after a press,
  // through `afterSheet`.
  const from = (source: Source) => () =>
    afterSheet(async () => {
      const file = await pickReceipt(source);
      // A cancelled choice ends here quietly, and `send` is not called.
      if (file) await send(file);
    });
  openActions({
    title: 'Чек об оплате',
    subtitle: 'Откуда загрузить?',
    items: [
      { label: 'Из галереи', icon: 'images-outline', onPress: from('gallery') },
      { label: 'Сделать фото', icon: 'camera-outline', onPress: from('camera') },
      { label: 'Файл PDF', icon: 'document-outline', onPress: from('file') },
    ],
  });
}

/**
 * `value` is what lands in the clipboard, apart from `label`: the sum is shown formatted by `rub`
 * but copied as the bare number.
 */
const copied = (label: string, icon: IconName, value: string | number, told: string): ActionItem => ({
  label,
  icon,
  stays: true,
  onPress() {
    copyToClipboard(value);
    showToast(told);
  },
});

/** Where the money goes, each line to be copied, and the way to the receipt. */
export function openPayment(event: EventRecord, registration: Registration | null, send: SendReceipt): void {
  const { paymentNote: note } = event;
  const onSite = isPaidOnSite(event);
  // The race's form keeps the card that was typed before the method was changed.
  const card = onSite ? null : event.paymentCard;
  // What is left: the whole sum, copied after a part has been paid, would be paid twice.
  const amount = Math.max(0, (registration?.paymentAmount ?? 0) - (registration?.paidAmount ?? 0));
  // A part without a value leaves a falsy entry instead of a line. With 700 due and 300 paid, the
  // line offers 400; with 700 or more paid, the sum is 0 and has no line. The receipt can be sent
  // in every case, also when payment is on site.
  openActions({
    title: 'Оплата участия',
    subtitle: card
      ? 'Переведите сумму по реквизитам (каждая строка копируется отдельно) и загрузите чек.'
      : onSite
        ? PAID_ON_SITE
        : 'Способ оплаты уточните у организатора. После оплаты загрузите чек.',
    cancelLabel: 'Закрыть',
    items: [
      card && copied(`Карта: ${card}`, 'card-outline', card, 'Карта скопирована'),
      amount && copied(`Сумма: ${rub(amount)}`, 'cash-outline', amount, 'Сумма скопирована'),
      note && copied(`Назначение: ${note}`, 'text-outline', note, 'Назначение скопировано'),
      {
        label: 'Загрузить чек',
        icon: 'document-attach-outline',
        tone: 'accent',
        onPress: () => askForReceipt(send),
      },
    ],
  });
}
