import { AppState } from 'react-native';

import { type ApiError } from '@/core/api/client';

const EVERY_MS = 3000;
const LATE_FROM = 7;
const LAST_CHECK = 40;
const MOST_SILENT = 6;

const TIME_IS_UP = 'Время ожидания истекло. Запросите звонок заново.';
const NO_SERVER = 'Нет связи с сервером. Проверьте интернет и запросите звонок заново.';

type Checked = { token?: string } | null;

type Told = {
  /** The call should have come by now. */
  onLate: () => void;
  onToken: (token: string) => void;
  /** Nothing more is awaited, for this reason. */
  onEnd: (reason: string) => void;
};

/**
 * Asks the server again and again whether the rider has called. Meanwhile the rider is in the phone's dialler: what
 * fails there says nothing, and the return is the moment to ask at once. Returns the function that ends it.
 */
export function waitForCall(check: () => Promise<Checked>, { onLate, onToken, onEnd }: Told): () => void {
  let checks = 0;
  let silent = 0;
  let asking = false;
  let over = false;
  const inFront = () => AppState.currentState === 'active';

  const stop = () => {
    over = true;
    clearInterval(timer);
    returns.remove();
  };
  const end = (reason: string) => {
    stop();
    onEnd(reason);
  };

  function heard(reply: Checked): void {
    if (reply?.token) {
      stop();
      return onToken(reply.token);
    }
    silent = 0;
    if (checks >= LAST_CHECK) end(TIME_IS_UP);
    else if (checks >= LATE_FROM) onLate();
  }
  function failed({ status, message }: ApiError): void {
    if (status !== undefined) end(message);
    else if (inFront() && ++silent >= MOST_SILENT) end(NO_SERVER);
  }

  function ask(): void {
    if (asking || !inFront()) return;
    asking = true;
    checks++;
    check()
      .finally(() => (asking = false))
      .then(
        (reply) => over || heard(reply),
        (error: ApiError) => over || failed(error),
      );
  }

  const timer = setInterval(ask, EVERY_MS);
  const returns = AppState.addEventListener('change', (state) => {
    if (state !== 'active') return;
    silent = 0;
    ask();
  });
  return stop;
}
