import { useEffect, useState } from 'react';

import { registerPushToken } from '@/core/push';
import { openAppSettings } from '@/platform/device/appSettings';
import { notices } from '@/platform/notices/notices';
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
  useEffect(() => void notices.permission().then(setPermission, () => {}), []);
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
