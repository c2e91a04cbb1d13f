import { router } from 'expo-router';

import { copyToClipboard } from '@/platform/device/clipboard';
import { Icon } from '@/ui/Icon';
import { Panel } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { Note } from '@/ui/Note';
import { showToast } from '@/ui/sheets';
import { C } from '@/ui/theme';

import { LinkCode } from './LinkCode';
import { useDevices } from './useDevices';
import { WatchFrame, type WatchTexts } from './WatchFrame';

const TEXTS: WatchTexts = {
  title: 'Часы Amazfit',
  icon: 'watch',
  banner:
    'OV.LIVE — страница внутри обычной тренировки на часах Amazfit (Zepp OS). Во время заезда часы передают позицию, скорость, высоту и пульс, а по финишу поездка сама появляется в журнале и привязывается к событию. Телефон нужен рядом как канал связи.',
  steps: [
    {
      icon: 'download',
      text: 'Установите расширение тренировки «OV.LIVE» из магазина Zepp: приложение Zepp → ваши часы → App Store → раздел «Расширения тренировок». Подходят Amazfit на Zepp OS 3.5 и новее (T-Rex Ultra/3, Cheetah, Falcon, GTR 4, Balance, Active и новее).',
    },
    {
      icon: 'albums',
      text: 'Добавьте страницу OV.LIVE в тренировку: на часах откройте нужную тренировку → Настройки → Ещё → Страницы данных → «Добавить страницу» → OV.LIVE.',
    },
    {
      icon: 'sunny',
      text: 'Включите постоянно включённый экран: на часах Настройки → Экран → Always-On Display. Без него часы «замораживают» расширение, когда экран гаснет, и точки теряются.',
      below: (
        <Note icon="battery-half" color={C.gold}>
          Режим заметно расходует батарею — включайте на время заездов и следите за зарядом.
        </Note>
      ),
    },
    {
      icon: 'key',
      text: 'Получите код привязки кнопкой ниже (действует 10 минут) и введите его в приложении Zepp: ваши часы → OV.LIVE → настройки → «Привязать».',
    },
    {
      icon: 'phone-portrait',
      text: 'Android: разрешите Zepp работать в фоне — Zepp → Настройки → Разрешения на фоновую активность → «Постоянное пробуждение» и батарея «Без ограничений». Иначе точки копятся на часах и уходят только при разблокировке телефона.',
    },
    {
      icon: 'speedometer',
      text: 'Запустите тренировку и долистайте до страницы OV.LIVE — часы передают позицию, скорость, высоту и пульс. По окончании тренировки поездка появится в вашем журнале и сама привяжется к событию дня.',
    },
  ],
  consent:
    'Привязывая часы, вы соглашаетесь, что во время событий, в которых вы участвуете, они будут передавать вашу геопозицию организатору и персоналу безопасности. Пульс — сведения о здоровье: он сохраняется только с отдельного согласия (ниже) и виден только вам. Отвязать часы и отозвать согласия можно здесь в любой момент.',
  listTitle: 'Подключённые часы Amazfit',
  empty: 'Пока нет привязанных часов Amazfit. Все устройства — в разделе «Часы и устройства».',
  fallbackName: 'Amazfit (Zepp OS)',
  linkedOn: 'Привязаны',
  unlink: 'Отвязать часы',
  unlinkBody: 'Часы перестанут передавать позицию и пульс. Привязать снова можно в любой момент новым кодом.',
};

function copy(code: string) {
  void copyToClipboard(code);
  showToast('✓ Код скопирован — вставьте его в Zepp');
}

export function AmazfitScreen() {
  const devices = useDevices('ZEPP_OS');
  const hint = (
    <>
      <Icon name="copy-outline" size={13} color={C.mu} /> Нажмите, чтобы скопировать · вставьте в Zepp →
      OV.LIVE → настройки
    </>
  );
  return (
    <WatchFrame texts={TEXTS} devices={devices} control={<LinkCode hint={hint} onCopy={copy} />}>
      <Panel flush>
        <ListRow
          icon="hardware-chip"
          title="Garmin и Apple Watch — в разделе «Часы и устройства»"
          spoken="Часы и устройства"
          onPress={() => router.navigate('/account/garmin')}
        />
      </Panel>
    </WatchFrame>
  );
}
