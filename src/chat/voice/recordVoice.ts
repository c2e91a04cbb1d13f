import { microphone } from '@/platform/sound/microphone';
import { type Take } from '@/platform/sound/microphone.types';
import { openPermission } from '@/ui/sheets';

import { giveUp, NOT_STARTED, recordedSeconds, type RecorderHost } from '../recorder';

export const VOICE_MAX_S = 300;
const PATIENCE_MS = 8000;
const CHECK_MS = 500;

const NO_ANSWER = 'Микрофон не ответил. Закройте другие приложения со звуком и попробуйте ещё раз.';

/** Records from now on. `drop` ends it without a word to the host. Every road gives the microphone back. */
export function recordVoice(host: RecorderHost) {
  let isDone = false;
  let take: Take | null = null;
  let startedAt = 0;
  let watchdog: ReturnType<typeof setTimeout> | undefined;
  let check: ReturnType<typeof setInterval> | undefined;
  const seconds = () => (Date.now() - startedAt) / 1000;

  function stop() {
    isDone = true;
    clearTimeout(watchdog);
    clearInterval(check);
    return take?.stop();
  }

  function cancel(why?: string) {
    if (isDone) return;
    void stop();
    if (why) giveUp(host, why);
    else host.onCancel();
  }

  async function send() {
    const durationS = recordedSeconds(seconds(), VOICE_MAX_S);
    const uri = await stop();
    if (uri) host.onSend({ uri, durationS });
    else giveUp(host, 'Запись не сохранилась — попробуйте ещё раз.');
  }

  async function begin() {
    if (!(await microphone.ask())) {
      // Also when it is over already: the system's question takes the finger off the button.
      openPermission({
        title: 'Нужен доступ к микрофону',
        body: 'Без него не записать голосовое сообщение.',
      });
      return cancel();
    }
    if (isDone) return;
    watchdog = setTimeout(() => cancel(NO_ANSWER), PATIENCE_MS);
    take = await microphone.open();
    clearTimeout(watchdog);
    if (isDone) return void take.stop();
    take.start();
    startedAt = Date.now();
    check = setInterval(() => seconds() >= VOICE_MAX_S && void send(), CHECK_MS);
    host.onStarted?.(startedAt);
  }

  begin().catch(() => cancel(NOT_STARTED));
  return {
    finish: (wanted: boolean): void => (wanted && startedAt && !isDone ? void send() : cancel()),
    drop: (): void => void (isDone || stop()),
  };
}
