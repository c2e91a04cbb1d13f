/*
 * Takes a ride from the press of start to a running recording, asking on the way for whatever is
 * still needed. The background disclosure comes first and ends the attempt when declined; the
 * event's consent comes next, and only then does the recorder start. A failure anywhere on this
 * path ends in a dialog that fits its cause.
 */
import { openAppSettings } from '@/platform/device/appSettings';
import { isForegroundOnly, isLiveActive, startTrackRecording } from '@/recording';
import { openConfirm, openInfo } from '@/ui/sheets';

import { isService, PERSONAL, rideTarget, serviceTarget } from '../context';
import { nagAboutSleep } from '../health/nags';
import { type Ride } from '../ride';
import { ensureBgDisclosure, ensureConsent, warnOfDarkScreen } from './consent';

/** Starts the recording, with everything that has to be asked first. Resolves when the last question is answered. */
export async function startRec(ride: Ride): Promise<void> {
  // With a recording already running there is nothing to ask, only its state to show.
  if (isLiveActive()) return ride.look();
  await ride.starting.run(async () => {
    await tryToStart(ride); // with its dialogs, so that the next one replaces nothing unread
    await nagAboutSleep();
  });
}

async function tryToStart(ride: Ride): Promise<void> {
  const { kind, context } = ride.state.get();
  try {
    if (!(await ensureBgDisclosure())) return;
    // Service recordings and personal rides need no consent. A refusal does not stop the start:
    // the ride is recorded as a personal one, without the event.
    const isRefused =
      !isService(kind) && context.eventId !== null && !(await ensureConsent(context.eventId, context.scope));
    const chosen = isRefused ? PERSONAL : context;
    // The rider may have taken up an interrupted ride meanwhile: a start would end it.
    if (!isLiveActive()) {
      await startTrackRecording(
        isService(kind)
          ? { eventId: null, transmit: false, target: serviceTarget(ride.launch, chosen) }
          : { eventId: chosen.eventId, transmit: true, target: rideTarget(chosen) },
      );
      // Set only once the recorder has started, so a failed start leaves the chosen context as it
      // was.
      ride.change({ context: chosen });
    }
    ride.look();
    if (isForegroundOnly()) await warnOfDarkScreen();
  } catch (error) {
    await tellFailure(ride, error as Error & { code?: string });
  }
}

/**
 * The order matters, from narrow to broad: "NSLocation" also contains "location", and a message
 * about precise location usually names geolocation too, so the last pattern would swallow both. A
 * message that fits none is shown as it is.
 */
function accessHint(message: string): string {
  if (/NSLocation|Info\.plist/i.test(message)) {
    return 'Геолокация недоступна в этой версии приложения — нужна свежая сборка.';
  }
  if (/точн/i.test(message)) {
    return 'Приложению видно только примерное место, а по нему трек не записать. Включите «Точное местоположение» в разрешениях приложения.';
  }
  if (/геолокац|доступ|permission|location/i.test(message)) {
    return 'Разрешите доступ к геолокации (хотя бы «При использовании»), чтобы записывать трек.';
  }
  return message;
}

async function tellFailure(ride: Ride, { code, message }: Error & { code?: string }): Promise<void> {
  if (code === 'GPS_START_FAILED') {
    // Resolves when the message is gone, so the sleep reminder does not cover it. The ride screen
    // stays open for another try.
    return new Promise((onGone) => openInfo({ title: 'Запись не запустилась', body: message, onGone }));
  }
  const toSettings = await openConfirm({
    title: 'Нужен доступ к геолокации',
    body: accessHint(message),
    confirmLabel: 'Открыть настройки',
    cancelLabel: 'Не сейчас',
  });
  if (toSettings) await openAppSettings();
  // Leaves the screen whichever button was pressed, as nothing can be recorded without access.
  ride.exit();
}
