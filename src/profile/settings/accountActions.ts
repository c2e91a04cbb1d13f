import { router } from 'expo-router';

import { noConnection } from '@/core/api/error';
import { write } from '@/core/api/write';
import { removeToken, saveToken } from '@/core/session/session';
import { dayKey } from '@/core/time/civilDay';
import { shareFile, textFile } from '@/media/files';
import { countPendingTracks, isLiveActive } from '@/recording';
import { shareText } from '@/ui/shareText';
import { type ConfirmOptions, openConfirm, openInfo, showToast } from '@/ui/sheets';
import { isHandled } from '@/ui/sheets/errorText';

import { readProfile } from '../readProfile';
import { signOutWarning } from './texts';

/** Android refuses to hand a text of about a megabyte to another app. */
const LONGEST_SHARED_TEXT_BYTES = 100 * 1024;

export async function exportData(): Promise<void> {
  const data = await write.post<unknown>('/profile/export');
  if (data === null) throw noConnection();
  const json = JSON.stringify(data, null, 2);
  if (new TextEncoder().encode(json).length <= LONGEST_SHARED_TEXT_BYTES) return shareText(json);
  try {
    await shareFile(await textFile(`ostra-${dayKey(new Date())}.json`, json), { type: 'application/json' });
  } catch {
    showToast({ text: 'Не удалось поделиться', tone: 'danger' });
  }
}

/** Asks, then acts while the sheet is open. Whatever fails, `failure` is what the rider reads. */
function confirmed(question: ConfirmOptions, work: () => Promise<void>, failure: string): void {
  const onConfirm = () =>
    work().catch((error) => isHandled(error) || showToast({ text: failure, tone: 'danger' }));
  void openConfirm({ ...question, tone: 'danger', onConfirm });
}

export const logoutAll = () =>
  confirmed(
    {
      title: 'Выйти на других устройствах?',
      body: 'Сессии на остальных устройствах оборвутся. На этом вы останетесь в аккаунте.',
      confirmLabel: 'Оборвать сессии',
    },
    async () => {
      const reply = await write.post<{ token?: string } | null>('/profile/logout-all');
      if (!reply) throw noConnection();
      if (reply.token) await saveToken(reply.token);
      showToast('Остальные сессии завершены');
    },
    'Сессии не оборваны. Проверьте связь и попробуйте ещё раз.',
  );

/** Who reads that nothing was sent, and is wrong, loses the account in 30 days. */
async function requestDeletion(onRequested: () => Promise<void>): Promise<void> {
  try {
    await write.post('/profile/delete');
  } catch (error) {
    const profile = await readProfile().catch(() => null);
    if (!profile)
      return openInfo({
        title: 'Неизвестно, дошёл ли запрос',
        body: 'Связь пропала. Когда она появится, загляните в настройки: если удаление запрошено, там же его можно отменить.',
      });
    if (!profile.deletionRequestedAt) throw error;
  }
  await onRequested();
}

export const deleteAccount = (onRequested: () => Promise<void>) =>
  confirmed(
    {
      title: 'Удалить аккаунт?',
      body: 'Аккаунт и данные удалятся в течение 30 дней. Передумаете — просто войдите снова, запрос отменится.',
      confirmLabel: 'Удалить аккаунт',
      cancelLabel: 'Оставить',
    },
    () => requestDeletion(onRequested),
    'Запрос не отправлен. Проверьте связь и попробуйте ещё раз.',
  );

export const restoreAccount = () => write.post('/profile/restore');

/** The server is not told, so it works without a network. Tracks that wait stay on the phone for their owner. */
export async function logout(): Promise<void> {
  if (isLiveActive()) {
    return openInfo({
      title: 'Идёт запись',
      body: 'Завершите запись поездки, а потом выходите из аккаунта — иначе трек останется без владельца.',
    });
  }
  const agreed = await openConfirm({
    title: 'Выйти из аккаунта?',
    body: signOutWarning(await countPendingTracks().catch(() => 0)),
    confirmLabel: 'Выйти',
    cancelLabel: 'Остаться',
    tone: 'danger',
  });
  if (!agreed) return;
  await removeToken();
  router.replace('/auth');
}
