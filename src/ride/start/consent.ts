import { apiPath } from '@/core/api/apiPath';
import { api } from '@/core/api/client';
import { onTokenChange } from '@/core/api/token';
import { write } from '@/core/api/write';
import { openAppSettings } from '@/platform/device/appSettings';
import { locationService } from '@/platform/location/location';
import { secureStore } from '@/platform/storage/secureStore';
import { openConfirm, showError } from '@/ui/sheets';

import { eventOf, type EventReply } from '../knownEvents';
import { type ConsentScope } from '../state';

// What the rider is asked before his position is recorded or shown.

const DISCLOSED = 'bg_loc_disclosure_v1';

/** Says why the app wants the location all the time, before the system asks for it. false: the rider does not want to. */
export async function ensureBgDisclosure(): Promise<boolean> {
  if (await locationService.always.granted().catch(() => false)) return true;
  if (await secureStore.read(DISCLOSED).catch(() => null)) return true;
  const agreed = await openConfirm({
    title: 'Геолокация в фоне',
    body: 'OSTRA.VELUND записывает ваше местоположение, чтобы вести GPS-трек поездки и показывать вас на живой карте группы — в том числе когда приложение свёрнуто или экран выключен. Пока идёт запись, в шторке висит уведомление; остановить можно в любой момент.',
    confirmLabel: 'Понятно, продолжить',
    cancelLabel: 'Не сейчас',
  });
  if (agreed) await secureStore.write(DISCLOSED, '1').catch(() => {});
  return agreed;
}

/** In the forest an answer may take a minute, and meanwhile the rider would record nothing. */
const ANSWER_MS = 5000;

/** What has been agreed to. At a start without a network nobody can be asked, and a race must not become a plain ride. */
const known = new Set<string>();
onTokenChange(() => known.clear());

async function answerOf<T>(path: string): Promise<T | null> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const late = new Promise<null>((resolve) => (timer = setTimeout(resolve, ANSWER_MS, null)));
  const answer = await Promise.race([api.get<T | null>(path).catch(() => null), late]);
  clearTimeout(timer);
  return answer;
}

async function hasConsent(path: string, scope: ConsentScope): Promise<boolean> {
  const answer = await answerOf<{ granted?: boolean }>(path + apiPath`?scope=${scope}`);
  if (answer?.granted === true) known.add(path + scope);
  else if (answer) known.delete(path + scope);
  return known.has(path + scope);
}

/** Whether the event's people may see the rider. Asks him, once for each event. */
export async function ensureConsent(eventId: string, scope: ConsentScope): Promise<boolean> {
  const path = apiPath`/events/${eventId}/consent`;
  if (await hasConsent(path, scope)) return true;
  // By the server's word: the ride may have been opened by anybody's link.
  const event = eventOf(await answerOf<EventReply>(apiPath`/events/${eventId}`));
  const about = event?.title ? `Событие: «${event.title}».\n\n` : '';
  const who = scope === 'FRIENDLY_PEERS' ? 'участникам выезда' : 'организатору и маршалам';
  return new Promise((resolve) => {
    void openConfirm({
      title: 'Записывать трек и показывать геопозицию?',
      body: `${about}Во время заезда приложение пишет GPS-трек и транслирует геопозицию ${who} — для безопасности и совместного катания. Остановить можно в любой момент.`,
      confirmLabel: 'Разрешить и начать',
      cancelLabel: 'Не сейчас',
      async onConfirm() {
        try {
          await write.post(path, { scope, granted: true });
          known.add(path + scope);
          resolve(true);
        } catch (error) {
          showError(error);
        }
      },
      onGone: () => resolve(false), // too late to change a "true"
    });
  });
}

/** The phone gives the location only while the screen is on: a ride in a pocket would end with the first darkness. */
export async function warnOfDarkScreen(): Promise<void> {
  const toSettings = await openConfirm({
    title: 'Запись только при включённом экране',
    body: 'Геолокация разрешена лишь «При использовании». Как только экран погаснет или приложение свернётся, запись остановится и трек оборвётся. Для записи в кармане включите «Всегда» в настройках телефона.',
    tone: 'danger',
    confirmLabel: 'Открыть настройки',
    cancelLabel: 'Писать с экраном',
  });
  if (toSettings) await openAppSettings();
}
