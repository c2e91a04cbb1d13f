/*
 * Asks the rider to change phone settings that may stop a recording in the background.
 * nagAboutSleep puts at most one question: battery optimisation comes first, and the maker's own
 * steps follow only when that is off.
 */
import { openAppSettings } from '@/platform/device/appSettings';
import { openBatterySettings } from '@/platform/device/batterySettings';
import { device } from '@/platform/device/device';
import { askBySystem } from '@/platform/screen/systemQuestion';
import { secureStore } from '@/platform/storage/secureStore';
import { openConfirm } from '@/ui/sheets';

import { backgroundSteps, freezesApps, NAGGED_AT } from './background';

const QUIET_MS = 30 * 86_400_000;

/**
 * Keeps no date, so it asks on each call while the optimisation is on.
 */
const nagBattery = () =>
  askBySystem({
    title: 'Телефон может усыпить запись',
    message:
      'На стоянке Android приостанавливает приложение, и часть трека теряется. Разрешите OSTRA.VELUND работать в фоне без ограничений батареи.',
    no: 'Позже',
    yes: 'Разрешить',
    onYes: () => void openBatterySettings(),
  });

async function nagOemBg(maker: string | null): Promise<void> {
  // A missing, unreadable or failed value becomes 0, which counts as never told.
  const naggedAt = Number(await secureStore.read(NAGGED_AT).catch(() => null)) || 0;
  if (Date.now() - naggedAt < QUIET_MS) return;
  // Stored before the dialog opens, so showing it starts the 30 quiet days whatever the answer. If
  // writing fails, the dialog still opens.
  await secureStore.write(NAGGED_AT, String(Date.now())).catch(() => {});
  void openConfirm({
    title: 'Телефон может замораживать запись',
    body: backgroundSteps(maker),
    confirmLabel: 'Открыть настройки приложения',
    cancelLabel: 'Закрыть',
    onConfirm: openAppSettings,
  });
}

/** After a start: what may still end the recording in a pocket. Does not wait for the rider's answer. */
export async function nagAboutSleep(): Promise<void> {
  if (await device.batteryOptimised().catch(() => false)) nagBattery();
  else if (freezesApps(device.maker)) await nagOemBg(device.maker);
}
