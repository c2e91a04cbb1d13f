import { useEffect, useState } from 'react';
import { AppState } from 'react-native';

import { registerPushToken } from '@/core/push';
import { openAppSettings } from '@/platform/device/appSettings';
import { notices } from '@/platform/notices/notices';
import { push } from '@/platform/notices/push';
import { Panel } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { readable } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

const TEXTS = {
  askable: 'Включите, чтобы сразу узнать решение по заявке.',
  refused: 'Разрешите их в настройках телефона, иначе решение по заявке останется незамеченным.',
};

/** The verdict comes as a push. Shown only when it is known that it would not arrive. */
export function NotifyReminder({ color }: { color: string }) {
  const [permission, setPermission] = useState<keyof typeof TEXTS | 'granted'>('granted');
  useEffect(() => {
    if (push.available) notices.permission().then(setPermission, () => {});
  }, []);
  useEffect(() => {
    if (permission !== 'refused') return;
    // Allowed in the phone's settings: unregistered, it would get no push before the next start.
    const returns = AppState.addEventListener('change', async (state) => {
      if (state !== 'active' || (await notices.permission().catch(() => null)) !== 'granted') return;
      setPermission('granted');
      void registerPushToken();
    });
    return () => returns.remove();
  }, [permission]);
  if (permission === 'granted') return null;

  async function turnOn() {
    if (permission === 'refused') return openAppSettings();
    const granted = await notices.askPermission();
    setPermission(granted ? 'granted' : 'refused');
    if (granted) void registerPushToken();
  }
  return (
    <Panel flush>
      <ListRow
        icon="notifications"
        color={color}
        title="Уведомления выключены"
        sub={TEXTS[permission]}
        spoken="Включить уведомления"
        right={
          <Txt weight="700" color={readable(color)}>
            Включить
          </Txt>
        }
        onPress={() => turnOn().catch(() => {})}
      />
    </Panel>
  );
}
