import { router, useIsFocused } from 'expo-router';
import { useState } from 'react';
import { StatusBar, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import Svg, { Path } from 'react-native-svg';

import { type CameraService } from '@/platform/camera/camera.types';
import { openAppSettings } from '@/platform/device/appSettings';
import { RoundButton } from '@/ui/camera/RoundButton';
import { showToast } from '@/ui/sheets';
import { C_DARK, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { codeReader } from './codes';
import { Notice } from './Notice';
import { useBackCamera } from './useBackCamera';

export function Scanner({ kit, onClose }: { kit: CameraService; onClose: () => void }) {
  const { top } = useSafeAreaInsets();
  const focused = useIsFocused();
  const { state, device } = useBackCamera(kit);
  const [torch, setTorch] = useState(false);
  const [read] = useState(codeReader);

  const onCodes = (texts: string[]) => {
    const scanned = read(texts, Date.now());
    if (scanned === 'foreign') showToast({ text: 'Это не код OSTRA.VELUND', tone: 'danger' });
    else if (scanned) router.replace(scanned.route);
  };

  return (
    <View style={styles.screen}>
      {focused ? <StatusBar barStyle="light-content" /> : null}
      {device && focused ? (
        <kit.Pane
          side="back"
          mode="photo"
          flash="off"
          torch={torch}
          sound={false}
          zoom={0}
          onCodes={onCodes}
        />
      ) : null}
      {state === 'granted' ? <Aim /> : null}
      {state === 'denied' ? (
        <Notice
          dark
          icon="camera-outline"
          title="Нужен доступ к камере"
          text="Без него не отсканировать код. Включить можно в настройках телефона."
          button="Открыть настройки"
          onPress={openAppSettings}
        />
      ) : null}
      <View style={[styles.bar, { top: top + T.space.sm }]}>
        <RoundButton icon="close" label="Закрыть сканер" onPress={onClose} />
        <Txt role="heading" kind="h1" color="#fff" center grow style={styles.overPicture}>
          Сканировать код
        </Txt>
        {device?.hasTorch ? (
          <RoundButton
            icon={torch ? 'flash' : 'flash-outline'}
            label={torch ? 'Выключить фонарик' : 'Включить фонарик'}
            onPress={() => setTorch(!torch)}
          />
        ) : (
          <View style={styles.noButton} />
        )}
      </View>
    </View>
  );
}

const CORNERS =
  'M2 44V20A18 18 0 0 1 20 2H44M206 2H230A18 18 0 0 1 248 20V44M248 206V230A18 18 0 0 1 230 248H206M44 248H20A18 18 0 0 1 2 230V206';

const Aim = () => (
  <View style={styles.aim}>
    <Svg width={250} height={250}>
      <Path d={CORNERS} fill="none" stroke={C_DARK.acc} strokeWidth={4} strokeLinecap="round" />
    </Svg>
    <Txt color="#fff" weight="600" center style={styles.hint}>
      Наведите на QR-код из паспорта друга или клуба
    </Txt>
  </View>
);

// Black in both appearances, and readable over whatever the camera sees.
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: '#000' },
  bar: { position: 'absolute', left: 14, right: 14, flexDirection: 'row', alignItems: 'center' },
  noButton: { width: 40 },
  overPicture: { textShadowColor: 'rgba(0,0,0,0.7)', textShadowRadius: 6 },
  aim: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: T.space.xxl, pointerEvents: 'none' },
  hint: {
    maxWidth: 250,
    paddingHorizontal: 14,
    paddingVertical: 8,
    borderRadius: T.radius.md,
    backgroundColor: 'rgba(0,0,0,0.55)',
  },
});
