import { useState } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { write } from '@/core/api/write';
import { usePressLock } from '@/core/load/pressLock';
import { watchBridge, type WatchState } from '@/platform/native/watchBridge';
import { API_URL } from '@/settings';
import { Button } from '@/ui/controls/Button';
import { SectionTitle } from '@/ui/layout';
import { openInfo, useAction } from '@/ui/sheets';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { ensureHealthConsent } from '../consents/health';
import { useDevices } from './useDevices';
import { WatchFrame, type WatchTexts } from './WatchFrame';

const TEXTS: WatchTexts = {
  title: 'Apple Watch',
  icon: 'logo-apple',
  banner:
    'OV Live на Apple Watch — приложение на самих часах: во время заезда они передают позицию, скорость, высоту и пульс и сами собирают поездку. Нужны Apple Watch с watchOS 10 и новее.',
  warning: 'Apple Watch работают только с iPhone.',
  steps: [
    {
      icon: 'download',
      text: 'Поставьте OV Live на часы: приложение Watch на iPhone → «Мои часы» → внизу «Доступные приложения» → OV Live → Установить (или подождите автоустановку).',
    },
    {
      icon: 'link',
      text: 'Нажмите «Подключить Apple Watch» ниже — кода вводить не нужно, ключ уйдёт на часы сам.',
    },
    {
      icon: 'play',
      text: 'Перед тренировкой (выездом) или гонкой откройте OV Live на часах и нажмите «Старт». При первом запуске разрешите на часах доступ к Здоровью (пульс) и геопозиции.',
    },
    {
      icon: 'speedometer',
      text: 'Часы сами передают позицию, скорость, высоту и пульс — телефон может лежать в кофре. «Стоп → Финиш» — и поездка появится в журнале.',
    },
  ],
  consent:
    'Подключая часы, вы соглашаетесь, что во время событий, в которых вы участвуете, часы будут передавать вашу геопозицию организатору и персоналу безопасности. Пульс — сведения о здоровье: он сохраняется только с отдельного согласия (ниже) и виден только вам. Отвязать часы и отозвать согласия можно здесь в любой момент.',
  listTitle: 'Подключённые часы',
  empty: 'Apple Watch пока не подключены',
  fallbackName: 'Apple Watch',
  linkedOn: 'Подключены',
  unlink: 'Отвязать часы',
  unlinkBody: 'Часы перестанут передавать позицию и пульс. Подключить снова можно в любой момент.',
};
const DELIVERED = {
  title: 'Часы подключены',
  body: 'Откройте приложение OV Live на Apple Watch и нажмите «Старт» перед тренировкой (выездом) или гонкой.',
};
const KEPT = {
  title: 'Часы подключены — откройте OV Live',
  body: 'Ключ сохранён на телефоне. Откройте OV Live на часах и нажмите «Запросить у iPhone» — держите iPhone рядом.',
};
const TROUBLES = [
  'Строка передачи на часах «Нет связи», а телефон рядом — проверьте, не включён ли на iPhone VPN: он перекрывает часам выход в сеть. Выключите VPN или подключите часы к Wi-Fi.',
  'Пульс не показывается — на часах: Настройки → Здоровье → Приложения → OV Live, разрешите чтение пульса.',
];

export function AppleWatchScreen() {
  const devices = useDevices('APPLE_WATCH');
  const [watch, setWatch] = useState<WatchState>(watchBridge.getWatchState);
  const [, once] = usePressLock();
  const [linking, run] = useAction();

  const link = () =>
    once(async () => {
      const keepsPulse = (await ensureHealthConsent('device')) === true;
      await run(async () => {
        for (const { id } of devices.list ?? []) await write.delete(apiPath`/devices/${id}`).catch(() => {}); // it stays listed
        const { token } = await write.post<{ token: string }>('/devices/register', {
          kind: 'APPLE_WATCH',
          label: 'Apple Watch',
        });
        const isDelivered = await watchBridge.sendWatchToken(token, API_URL, '', keepsPulse);
        await devices.load();
        setWatch(watchBridge.getWatchState());
        openInfo(isDelivered ? DELIVERED : KEPT);
      });
    });

  const label = devices.list?.length ? 'Подключить заново' : 'Подключить Apple Watch';
  return (
    <WatchFrame
      texts={TEXTS}
      devices={devices}
      control={
        <Button
          icon="link"
          label={label}
          spoken="Подключить Apple Watch"
          busy={linking}
          disabled={!watch.paired}
          onPress={link}
        />
      }
      onUnlinked={() => void watchBridge.clearWatchToken().catch(() => {})}
    >
      <SectionTitle>Если что-то не так</SectionTitle>
      <Txt kind="bodySm" color={C.mu}>
        {TROUBLES.join('\n')}
      </Txt>
    </WatchFrame>
  );
}
