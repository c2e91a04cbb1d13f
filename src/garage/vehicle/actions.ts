import { apiPath } from '@/core/api/apiPath';
import { arrivalsAt } from '@/core/api/arrived';
import { dropCache } from '@/core/api/client';
import { noConnection } from '@/core/api/error';
import { readFresh } from '@/core/api/readFresh';
import { type Sent } from '@/core/api/record';
import { write } from '@/core/api/write';
import { copyToClipboard } from '@/platform/device/clipboard';
import { shareText } from '@/ui/shareText';
import { afterSheet, openActions, openConfirm, openInfo, showToast } from '@/ui/sheets';
import { another } from '@/ui/sheets/another';

import { worksWord } from '../format';
import { type Reading } from '../hours/readings';
import { isSameWork, type OwnWorkPayload } from '../plan/ownWork';
import { type FullVehicle, type VehiclePayload } from '../records';
import { typedWhole } from '../typed';
import { GARAGE } from '../useGarage';
import { bikeName } from '../vehicles';
import { type Vehicle } from './useVehicle';

async function change<Reply>(sending: Promise<Reply>): Promise<Reply> {
  const reply = await sending;
  dropCache(GARAGE);
  return reply;
}

/** What the owner does to a vehicle. A failure is thrown to the sheet or the card whose button was pressed. */
export function vehicleActions({ id, moto, works, disabled, load }: Vehicle, closeSheet: () => void) {
  const path = apiPath`/garage/${id}`;
  return {
    async attachPlan(plan: string) {
      const reply = await change(
        write.post<Sent<{ created: number }> | null>(`${path}/service-plan`, { plan }),
      );
      await load();
      if (!reply) return;
      openInfo({
        title: 'Регламент подключён',
        body: `${reply.created ?? 0} ${worksWord(reply.created ?? 0)} из руководства по эксплуатации. Интервалы в моточасах. Факт работы фиксируется записью в журнале — сроки пересчитаются автоматически.`,
      });
    },

    async saveReminder(work: OwnWorkPayload, isRetry: boolean) {
      const sending = arrivalsAt(`${path}/reminders`)({
        what: work,
        send: () => write.post(`${path}/reminders`, work),
        read: async () => (await readFresh<FullVehicle>(`${path}?full=1`)).reminders?.reminders ?? [],
        before: isRetry ? undefined : [...works, ...disabled],
        isIt: (one) => isSameWork(one, work),
        isRetry,
        wantsAnother: isRetry && another('работа'),
      });
      await change(sending);
      closeSheet();
      await load();
    },

    async saveHours(readings: Reading[]) {
      for (const reading of readings) await change(write.post(`${path}/hours`, reading));
      await load();
    },

    async saveMoto(payload: VehiclePayload) {
      await change(write.put(path, payload));
      await load();
    },

    async toggleSale(isForSale: boolean, priceText: string, saleDescription: string) {
      await change(
        write.post(`${path}/sale`, { isForSale, salePrice: typedWhole(priceText), saleDescription }),
      );
      await load();
      closeSheet();
    },

    async initiateTransfer(phone: string | null, ostraId: string | null, priceText: string) {
      const body = { phone, ostraId, salePrice: typedWhole(priceText) };
      const reply = await change(
        write.post<Sent<{ toUser: { name?: string } }> | null>(`${path}/transfer`, body),
      );
      closeSheet();
      afterSheet(() =>
        openInfo({
          title: '✓ Запрос отправлен',
          body: `${reply?.toUser?.name || 'Новый владелец'} получит уведомление о передаче техники`,
        }),
      );
      await load();
    },

    async getShareLink() {
      const url = (await write.post<Sent<{ url: string }> | null>(`${path}/share`, {}))?.url;
      if (!url) throw noConnection();
      openActions({
        title: 'Публичная страница',
        subtitle: url,
        cancelLabel: 'Закрыть',
        items: [
          {
            label: 'Скопировать ссылку',
            icon: 'copy-outline',
            onPress() {
              copyToClipboard(url);
              showToast('Ссылка скопирована');
            },
          },
          {
            label: 'Поделиться',
            icon: 'share-outline',
            onPress: () => shareText(`История обслуживания мотоцикла: ${url}`),
          },
        ],
      });
    },

    deleteMoto(leave: () => void) {
      void openConfirm({
        title: 'Удалить технику?',
        body: `${moto?.publicName || moto?.brand || bikeName(moto)} исчезнет из гаража вместе с журналом ТО и расходами.`,
        confirmLabel: 'Удалить',
        cancelLabel: 'Оставить',
        tone: 'danger',
        onConfirm: () =>
          change(write.delete(path)).then(
            () => {
              closeSheet();
              leave();
            },
            () =>
              showToast({
                text: 'Техника не удалена. Проверьте связь и попробуйте ещё раз.',
                tone: 'danger',
              }),
          ),
      });
    },
  };
}
