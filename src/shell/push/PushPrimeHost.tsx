import { useEffect, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { onSignInLost } from '@/core/api/token';
import { own } from '@/core/ownKey';
import { askForPush, hostPushPrompts, type PushPrompt } from '@/core/push/prime';
import { openAppSettings } from '@/platform/device/appSettings';
import { Pressable } from '@/platform/screen/Pressable';
import { LuxButton } from '@/ui/lux';
import { AppSheet } from '@/ui/sheets/AppSheet';
import { C, T } from '@/ui/theme';

const TEXTS = {
  ride: {
    title: 'Включите уведомления',
    body: 'Будьте в курсе эндуро-событий. Только полезные уведомления и более надёжная запись GPS-трека.',
  },
  event: {
    title: 'Будьте в курсе по выезду',
    body: 'Организатор пришлёт изменения времени и места уведомлением. И во время записи тихие сигналы будят телефон — трек в фоне надёжнее.',
  },
  watch: {
    title: 'Напомним о гонке',
    body: 'За неделю и за день до старта — уведомлением. И сразу сообщим, когда организатор подтвердит соревнование и регистрация откроется в OSTRA.VELUND.',
  },
};

/** Where the question about notifications appears. The root layout mounts one. */
export function PushPrimeHost() {
  const [prompt, setPrompt] = useState<PushPrompt | null>(null);
  useEffect(() => hostPushPrompts(setPrompt), []);
  useEffect(() => onSignInLost(() => setPrompt(null)), []);
  const close = () => setPrompt(null);

  const switchOn = () => {
    close();
    void (prompt?.variant === 'settings' ? openAppSettings() : askForPush());
  };
  const { title, body } = own(TEXTS, prompt?.trigger ?? 'ride') ?? TEXTS.ride;
  const inSettings = prompt?.variant === 'settings';
  return (
    <AppSheet visible={prompt !== null} onClose={close} backgroundColor={C.bg2}>
      <View style={styles.content}>
        <Text aria-hidden style={styles.bell}>
          🔔
        </Text>
        <Text role="heading" style={[T.text.title, styles.title]}>
          {title}
        </Text>
        <Text style={[T.text.body, styles.body]}>
          {inSettings ? 'Уведомления сейчас выключены в настройках телефона. ' : ''}
          {body}
        </Text>
        <LuxButton
          label={inSettings ? 'Открыть настройки' : 'Включить уведомления'}
          onPress={switchOn}
          style={styles.main}
        />
        <Pressable role="button" onPress={close} style={styles.later}>
          <Text style={[T.text.h2, { color: C.mu }]}>Позже</Text>
        </Pressable>
      </View>
    </AppSheet>
  );
}

const styles = StyleSheet.create({
  content: { alignItems: 'center', paddingHorizontal: 20, paddingTop: 8 },
  bell: { fontSize: 44, lineHeight: 56, color: C.text },
  title: { marginTop: 8, color: C.text, textAlign: 'center' },
  body: { marginTop: 8, color: C.mu, textAlign: 'center' },
  main: { width: '100%', marginTop: 20 },
  later: { width: '100%', minHeight: 52, alignItems: 'center', justifyContent: 'center' },
});
