/*
 * Offers to turn notifications on while the permission for them is known and not granted.
 * usePermission reads it when the screen gets the focus and when the app becomes active again, and
 * hands back `read` so that the banner can ask once more after its own request.
 */
import { useCallback, useEffect, useState } from 'react';
import { AppState, StyleSheet } from 'react-native';

import { useScreenFocus } from '@/core/load/screenFocus';
import { refreshPushIfGranted, registerPushToken } from '@/core/push';
import { openAppSettings } from '@/platform/device/appSettings';
import { notices } from '@/platform/notices/notices';
import { push } from '@/platform/notices/push';
import { Pressable } from '@/platform/screen/Pressable';
import { tap } from '@/ui/cues';
import { Icon } from '@/ui/Icon';
import { Column } from '@/ui/layout';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { unlessRowOpen } from './unlessRowOpen';

type Permission = Awaited<ReturnType<typeof notices.permission>>;

/** Null while it is unknown, and where no push can come whatever the rider allows. */
function usePermission() {
  const [permission, setPermission] = useState<Permission | null>(null);
  const read = useCallback(() => {
    // A failed read counts as unknown, which hides the banner.
    if (push.available) notices.permission().then(setPermission, () => setPermission(null));
  }, []);
  useScreenFocus(read);
  useEffect(() => {
    // The listener compares with the permission known before this return, as the answer to `read`
    // comes later. The effect therefore depends on `permission` and subscribes anew whenever it
    // changes; otherwise it would go on comparing with an old value.
    const returns = AppState.addEventListener('change', (state) => {
      if (state !== 'active') return;
      read();
      if (permission === 'refused') void refreshPushIfGranted(); // it may have been allowed in the phone's settings
    });
    return () => returns.remove();
  }, [read, permission]);
  return [permission, read] as const;
}

/** Shown while new messages cannot announce themselves. */
export function NoticesBanner() {
  const [permission, read] = usePermission();
  if (!permission || permission === 'granted') return null;

  function enable() {
    tap();
    // Only an "askable" permission can still be requested from here. For the rest the way leads
    // through the phone's settings, and coming back makes the app active, which reads the
    // permission again.
    void (permission === 'askable' ? registerPushToken().then(read) : openAppSettings());
  }
  return (
    <Pressable
      role="button"
      aria-label="Уведомления отключены. Включить уведомления"
      onPress={() => unlessRowOpen(enable)}
      style={styles.banner}
    >
      <Icon name="notifications-off-outline" size={22} color={C.accTxt} />
      <Column grow gap={1}>
        <Txt weight="700">Уведомления отключены</Txt>
        <Txt kind="note" color={C.mu}>
          Разрешите уведомления, чтобы своевременно получать новые сообщения.
        </Txt>
      </Column>
      <Txt weight="800" color={C.accTxt}>
        Включить
      </Txt>
    </Pressable>
  );
}

/**
 * Two hex digits after a colour are its opacity, so `C.acc` has to be a six-digit hex colour: '44'
 * is 68 of 255, about 27%.
 */
const styles = StyleSheet.create({
  banner: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    marginHorizontal: 16,
    marginBottom: 8,
    padding: 12,
    borderRadius: T.radius.md,
    borderWidth: 1,
    borderColor: C.acc + '44',
    backgroundColor: C.acc + '14',
  },
});
