import { api } from '@/core/api/client';
import { appVersion } from '@/platform/device/appInfo';
import { device } from '@/platform/device/device';
import { notices } from '@/platform/notices/notices';
import { push } from '@/platform/notices/push';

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

/** Tells the server where to send this phone's pushes, asking for the permission when it is missing. Never rejects. */
export async function registerPushToken(): Promise<void> {
  try {
    if (!push.available) return;
    await push.openChannel().catch(() => {});
    if (!(await isAllowed()) && !(await notices.askPermission())) return;
    const said = await push.token().then(
      (token) => (token ? { token } : null),
      (error) => ({ pushError: reasonOf(error) }),
    );
    if (said) await tell(said);
  } catch {
    // Tried again at the next start.
  }
}

/** Never asks for the permission, and never rejects. */
export async function refreshPushIfGranted(): Promise<void> {
  if (await isAllowed().catch(() => false)) await registerPushToken();
}
