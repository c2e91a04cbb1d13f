import { AppState } from 'react-native';

import { onSignedIn } from '@/core/session/session';
import { plural } from '@/core/text/numbers';
import { openInfo } from '@/ui/sheets';

import { isScannerOpen } from '../atWork';
import { flush, type Flushed } from './queue';

/** Several causes may wait for one flush. */
let told: Flushed | null = null;

async function send(): Promise<void> {
  const flushed = await flush();
  const { failed } = flushed;
  if (!failed || flushed === told || isScannerOpen()) return;
  told = flushed;
  openInfo({
    title: 'Отметки не приняты',
    body: `Сервер не принял ${failed} ${plural(failed, 'отметку', 'отметки', 'отметок')}. Они стоят в сканере вашего КП со временем нажатия. Сообщите организатору — он добавит их вручную.`,
  });
}

/**
 * A marshal who has gone home may never open his scanner again. What it has left on the phone is sent whenever the app
 * comes to the front, and when somebody signs in: an expired sign-in has kept it there.
 */
export function sendLeftMarks(): void {
  void send();
  onSignedIn(send);
  AppState.addEventListener('change', (state) => {
    if (state === 'active') void send();
  });
}
