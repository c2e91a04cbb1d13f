import { useEffect } from 'react';
import { StyleSheet } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { WATCH_FIELD_STORE_URL } from '@/settings';
import { Icon } from '@/ui/Icon';
import { openExternal } from '@/ui/openExternal';
import { Txt } from '@/ui/Txt';

import { ensureHealthConsent } from '../consents/health';
import { LinkCode } from './LinkCode';
import { useDevices } from './useDevices';
import { WatchFrame, type WatchTexts } from './WatchFrame';

const StoreBadge = () => (
  <Pressable
    role="link"
    aria-label="Открыть в магазине Garmin"
    hitSlop={6}
    onPress={() => openExternal(WATCH_FIELD_STORE_URL)}
    style={styles.badge}
  >
    <Icon name="watch" size={18} color="#fff" />
    <Txt kind="h2" color="#fff" allowFontScaling={false}>
      Connect IQ Store
    </Txt>
  </Pressable>
);

const TEXTS: WatchTexts = {
  title: 'Часы Garmin',
  icon: 'watch',
  banner:
    'Часы передают позицию и пульс во время заездов. Телефон может лежать в кармане, но на нём должно работать приложение Garmin Connect: через него часы выходят в сеть.',
  steps: [
    {
      icon: 'download',
      text: 'Установите поле данных «OV Live» из магазина Connect IQ на часы',
      below: <StoreBadge />,
    },
    { icon: 'key', text: 'Получите код привязки кнопкой ниже — он действует 10 минут' },
    {
      icon: 'settings',
      text: 'Введите код в настройках поля данных: Garmin Connect → ваши часы → Действия и приложения → Поля данных → OV Live → Настройки',
    },
    {
      icon: 'speedometer',
      text: 'Добавьте поле на экран активности — во время заезда часы сами передают позицию и пульс',
    },
    {
      icon: 'phone-portrait',
      text: 'Перед каждым заездом откройте Garmin Connect и проверьте, что часы подключены. Потом приложение можно свернуть, но не закрывайте его смахиванием и не включайте энергосбережение — без Garmin Connect точки не уходят',
    },
  ],
  consent:
    'Привязывая устройство, вы соглашаетесь, что во время событий, в которых вы участвуете, часы будут передавать вашу геопозицию организатору и персоналу безопасности. Пульс — сведения о здоровье: он сохраняется только с отдельного согласия (ниже) и виден только вам. Отвязать устройство и отозвать согласия можно здесь в любой момент.',
  listTitle: 'Подключённые устройства',
  empty: 'Пока нет привязанных устройств',
  fallbackName: 'Часы Garmin',
  linkedOn: 'Привязаны',
  unlink: 'Отвязать устройство',
  unlinkBody: 'Часы перестанут передавать позицию и пульс. Привязать снова можно в любой момент.',
};

let hasAskedAboutPulse = false;

/** Also the app's section "Часы и устройства". */
export function GarminScreen() {
  const devices = useDevices('GARMIN_CIQ');
  const hasWatch = Boolean(devices.list?.length);
  // A watch that was linked elsewhere sends a pulse too.
  useEffect(() => {
    if (!hasWatch || hasAskedAboutPulse) return;
    hasAskedAboutPulse = true;
    void ensureHealthConsent('device');
  }, [hasWatch]);
  return (
    <WatchFrame
      texts={TEXTS}
      devices={devices}
      control={<LinkCode hint="Введите его в настройках поля данных на часах" />}
    />
  );
}

const styles = StyleSheet.create({
  badge: {
    width: 186,
    height: 39,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    borderRadius: 7,
    borderWidth: 1,
    borderColor: '#8b939e',
    backgroundColor: '#000',
  },
});
