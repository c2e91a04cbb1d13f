import { router } from 'expo-router';

import { promptPush } from '@/core/push';
import { openAppSettings } from '@/platform/device/appSettings';
import { device } from '@/platform/device/device';
import { secureStore } from '@/platform/storage/secureStore';
import { attachVehicleLog, postVehicleHours } from '@/recording';
import { openConfirm, showError, showToast } from '@/ui/sheets';

import { backgroundSteps, NAGGED_AT } from '../health/background';
import { type Ride } from '../ride';
import { asksHours, hoursToAdd, outingLink, readHours, type RideSummary, type SummaryHours } from './summary';

type Close = {
  /** Where the rider goes from here. */
  then?: 'open' | 'share';
  /** The sheet was swept away: no engine hours are logged. */
  skip?: boolean;
};

/** Logs the engine hours, if any, and leaves. A failure keeps the summary open, with what the rider has typed. */
export async function closeSummary(ride: Ride, unified: boolean, { then, skip }: Close = {}): Promise<void> {
  const { summary } = ride.state.get();
  if (!summary || summary.busy) return;
  const { moto } = summary;
  if (moto && asksHours(summary) && !skip) {
    const reading = readHours(moto.hours);
    if (reading === null) {
      return showToast({
        text: unified
          ? 'Моточасы: укажите показание счётчика или нажмите «Пропустить».'
          : 'Моточасы: укажите число со счётчика или нажмите «Не записывать».',
        tone: 'danger',
      });
    }
    ride.change({ summary: { ...summary, busy: true } });
    try {
      await logHours(summary, moto, reading);
    } catch (error) {
      ride.change({ summary: { ...summary, busy: false } });
      showError(error, 'записать моточасы');
      return;
    }
  }
  ride.change({ summary: null, saving: true }); // while the screen closes it must not offer the next start
  ride.exit();
  const link = outingLink(summary);
  if (then && link) router.push((then === 'share' ? `${link}&share=1` : link) as '/');
  else if (!summary.eventId && !summary.queued && !summary.tooShort) void promptPush('ride');
}

async function logHours(summary: RideSummary, moto: SummaryHours, reading: number): Promise<void> {
  const { queuedId, rideId, eventId } = summary;
  const post = (body: object) => postVehicleHours(moto.sel, body);
  if (!queuedId) return void (await post({ hours: reading, rideId, eventId }));
  const hours = hoursToAdd(moto, reading);
  if (await attachVehicleLog(queuedId, { motoId: moto.sel, ...hours })) return;
  // The ride has left the queue while the summary was open: nobody else will send its hours.
  await post({ ...hours, rideId: null, eventId });
}

/** Why the track has gaps, and what to change in the phone. */
export async function openDeadRideSheet(): Promise<void> {
  await secureStore.remove(NAGGED_AT).catch(() => {}); // the next start may say it again
  const toSettings = await openConfirm({
    title: 'Запись шла с перерывами',
    body: backgroundSteps(device.maker),
    confirmLabel: 'Открыть настройки приложения',
    cancelLabel: 'Закрыть',
  });
  if (toSettings) await openAppSettings();
}
