import { AppState } from 'react-native';

import { onSignedIn } from '@/core/session/session';
import { plural } from '@/core/text/numbers';
import { openInfo } from '@/ui/sheets';

import { isScannerOpen } from '../atWork';
import { CLOCK_SET } from './failures';
import { flush, type Flushed } from './queue';
import { file } from './queueFile';

/** Several causes may wait for one flush. */
let told: Flushed | null = null;

const countDoubts = async () => (await file.loaded()).failed.filter(({ code }) => code === CLOCK_SET).length;

async function send(): Promise<void> {
  const before = await countDoubts();
  const flushed = await flush();
  const isDoubted = (await countDoubts()) > before;
  const { failed } = flushed;
  if (!(failed || isDoubted) || flushed === told || isScannerOpen()) return;
  told = flushed;
  const refusals = `Сервер не принял ${failed} ${plural(failed, 'отметку', 'отметки', 'отметок')}. Они стоят в сканере вашего КП со временем нажатия. Сообщите организатору — он добавит их вручную.`;
  const doubts =
    'Пока не было связи, часы телефона переводили: время части отметок может быть неверным. Какие это отметки, сказано в сканере вашего КП. Сообщите организатору.';
  openInfo({
    title: failed ? 'Отметки не приняты' : 'Проверьте время отметок',
    body: [failed ? refusals : '', isDoubted ? doubts : ''].filter(Boolean).join('\n\n'),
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
