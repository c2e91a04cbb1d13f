import { api } from '@/core/api/client';
import { getToken } from '@/core/api/token';
import { serial } from '@/core/state/serial';
import { appVersion } from '@/platform/device/appInfo';
import { device } from '@/platform/device/device';
import { onNetworkChange } from '@/platform/network/network';
import { notices } from '@/platform/notices/notices';
import { push } from '@/platform/notices/push';
import { secureStore } from '@/platform/storage/secureStore';

/** Body of POST /profile/push-token. Without a token it says why there is none. */
export type PushRegistration = {
  token?: string;
  pushError?: string;
  appVersion: string | null;
  /** "android 34" */
  platform: string;
};

const isAllowed = async () => (await notices.permission()) === 'granted';
const reasonOf = (error: unknown) =>
  String((error as { message?: unknown } | null)?.message || error || 'unknown').slice(0, 200);

const tell = (said: Pick<PushRegistration, 'token' | 'pushError'>) => {
  const registration: PushRegistration = { ...said, appVersion, platform: device.os };
  return api.post('/profile/push-token', registration);
};

const LEAVE_OWED = 'push_leave_owed';
const inOrder = serial();
/** The server has not heard where to send this rider's pushes. */
let isUntold = false;
/** Why the phone had no address when that was last told. */
let toldReason: string | undefined;

/** Whether there was an address to leave. */
async function leaveWhenOwed(): Promise<boolean> {
  if (!(await secureStore.read(LEAVE_OWED))) return false;
  await push.leave();
  await secureStore.remove(LEAVE_OWED);
  return true;
}

/** Whoever holds the phone next must not read the messages of the rider who has signed out. */
export async function leavePush(): Promise<void> {
  if (!push.available) return;
  await push.clearShade().catch(() => {});
  await secureStore.write(LEAVE_OWED, '1').catch(() => {});
  void inOrder(leaveWhenOwed).catch(() => {}); // with the next connection
}

async function catchUp(): Promise<void> {
  const hasLeft = await inOrder(leaveWhenOwed); // the address of whoever has signed in since, too
  if ((hasLeft || isUntold) && (await getToken())) await refreshPushIfGranted();
}

/** Once, at the start: a rider may sign out where there is no network, and the next one sign in where it is bad. */
export function keepPushLeft(): void {
  catchUp().catch(() => {});
  onNetworkChange((_, isNew) => void (isNew && catchUp().catch(() => {})));
}

/** Tells the server where to send this phone's pushes, asking for the permission when it is missing. Never rejects. */
export async function registerPushToken(): Promise<void> {
  try {
    if (!push.available) return;
    await push.openChannel().catch(() => {});
    if (!(await isAllowed()) && !(await notices.askPermission())) return;
    await inOrder(async () => {
      await leaveWhenOwed().catch(() => {});
      const said: Pick<PushRegistration, 'token' | 'pushError'> | null = await push.token().then(
        (token) => (token ? { token } : null),
        (error) => ({ pushError: reasonOf(error) }),
      );
      isUntold = true;
      if (!said) return void (isUntold = false);
      if (said.token || said.pushError !== toldReason) await tell(said);
      toldReason = said.pushError;
      isUntold = !said.token; // what fails now may be there with the next connection
    });
  } catch {
    // Tried again with the next connection.
  }
}

/** Never asks for the permission, and never rejects. */
export async function refreshPushIfGranted(): Promise<void> {
  if (await isAllowed().catch(() => false)) await registerPushToken();
}
