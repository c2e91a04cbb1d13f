import { useEffect, useRef, useState } from 'react';
import { AppState, BackHandler, Linking, StyleSheet, Text, View } from 'react-native';

import { newestWins } from '@/core/load/newestWins';
import { overlay } from '@/platform/screen/overlay';
import { AppBackground } from '@/ui/backdrop/AppBackground';
import { LuxButton } from '@/ui/lux';
import { ModalWindow } from '@/ui/sheets/ModalWindow';
import { C, T } from '@/ui/theme';

import { isAtWork } from '../atWork';
import { askServer } from './askServer';
import { binaryVersion } from './installed';
import { type Block, blockOf } from './versions';

const LOOK_MS = 1000;

/** Covers the app while the server says that this version is too old. The root layout mounts it last. */
export function VersionGate() {
  const [block, setBlock] = useState<Block | null>(null);
  useEffect(() => {
    const answers = newestWins();
    const check = async () => {
      // A rider on the trail must be able to end the recording and to call for help, a marshal to note the next rider.
      if (isAtWork()) return setBlock(null);
      const counts = answers.ticket();
      try {
        const next = blockOf(await askServer(), binaryVersion);
        if (counts() && !isAtWork()) setBlock(next);
      } catch {
        // Without an answer everything stays as it was.
      }
    };
    void check();
    const subscription = AppState.addEventListener('change', (state) => {
      if (state === 'active') void check();
    });
    return () => {
      subscription.remove();
      answers.forget();
    };
  }, []);
  // The start of the app takes up an interrupted ride and an open scanner, perhaps after the server's answer.
  const isBlocked = block !== null;
  useEffect(() => {
    if (!isBlocked) return;
    const timer = setInterval(() => isAtWork() && setBlock(null), LOOK_MS);
    return () => clearInterval(timer);
  }, [isBlocked]);
  return block ? <BlockedScreen {...block} /> : null;
}

function BlockedScreen({ message, store }: Block) {
  const screen = useRef<View>(null);
  useEffect(() => (screen.current ? overlay.takeFocus(screen.current) : undefined), []);
  return (
    // A window of its own, so that no open sheet lies above it. The back button leaves the app.
    <ModalWindow label="Нужно обновление" onClose={() => BackHandler.exitApp()}>
      <View ref={screen} tabIndex={-1} style={styles.screen}>
        <AppBackground />
        <View style={styles.column}>
          <Text aria-hidden style={styles.tools}>
            🛠️
          </Text>
          <Text role="heading" style={[T.text.display, styles.title]}>
            Нужно обновление
          </Text>
          <Text style={[T.text.body, styles.message]}>{message}</Text>
          {store ? (
            <LuxButton
              label="Обновить приложение"
              icon="download-outline"
              onPress={() => Linking.openURL(store).catch(() => {})}
              style={styles.update}
            />
          ) : null}
        </View>
      </View>
    </ModalWindow>
  );
}

const styles = StyleSheet.create({
  screen: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    padding: T.space.xxl,
    outlineStyle: 'solid', // a browser's own ring ignores the width
    outlineWidth: 0,
    backgroundColor: C.bg,
  },
  column: { width: '100%', maxWidth: 340, alignItems: 'center' },
  tools: { fontSize: 64, lineHeight: 80, color: C.text },
  title: { marginTop: T.space.lg, color: C.text, textAlign: 'center' },
  message: { marginTop: T.space.md, color: C.mu, textAlign: 'center' },
  update: { width: '100%', marginTop: T.space.h1 },
});
