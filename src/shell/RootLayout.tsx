import { Stack } from 'expo-router';
import { useEffect } from 'react';
import { StatusBar, View } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';

import { takeUpShot } from '@/chat/attachments/interrupted';
import { migrateTokenAccessibility } from '@/core/api/token';
import { whenIdle } from '@/core/load/idle';
import { keepPushLeft } from '@/core/push/registration';
import { swallow } from '@/core/swallow';
import { returnToScanner } from '@/marshal/atWork';
import { sendLeftMarks } from '@/marshal/queue/leftMarks';
import { removeOldCopies } from '@/media/files';
import { HealthConsentHost } from '@/profile/consents/HealthConsentHost';
import { initTrackSync } from '@/recording';
import { ActionSheetHost } from '@/ui/sheets';
import { C, tone } from '@/ui/theme';

import { useFontOrTimeout } from './displayFont';
import { askUntilAnswered } from './interruptedRide';
import { PushPrimeHost } from './push/PushPrimeHost';
import {
  useAppearanceOnResume,
  useFontScaleReload,
  useTimesOnResume,
  useUndoTimeOnResume,
  useUpdateOnResume,
} from './reloads';
import { keepRideHealthy } from './rideHealth';
import { ScreenBoundary } from './ScreenBoundary';
import { ShareIntentGate } from './shareIntake/ShareIntentGate';
import { useTabAddress } from './tabAddress';
import { VersionGate } from './versionGate/VersionGate';

let started = false;
let showHosts!: () => void;
const hostsShown = new Promise<void>((resolve) => {
  showHosts = resolve;
});

/** Once for each start of the app's code, side by side; only what shows something waits for the font. */
function startOnce(): void {
  if (started) return;
  started = true;
  void migrateTokenAccessibility();
  initTrackSync();
  keepPushLeft();
  whenIdle(() => void removeOldCopies().catch((error) => swallow(error, 'old copies')));
  keepRideHealthy(askUntilAnswered(hostsShown));
  void hostsShown.then(takeUpShot);
  void hostsShown.then(sendLeftMarks).then(returnToScanner);
}

const fill = { flex: 1, backgroundColor: C.bg } as const;

export function RootLayout() {
  const ready = useFontOrTimeout();
  useFontScaleReload();
  useUpdateOnResume();
  useAppearanceOnResume();
  useTimesOnResume();
  useUndoTimeOnResume();
  useTabAddress();
  useEffect(startOnce, []);
  useEffect(() => {
    if (ready) showHosts();
  }, [ready]);

  if (!ready) return <View style={fill} />;
  return (
    <GestureHandlerRootView style={fill}>
      <StatusBar barStyle={tone('light-content', 'dark-content')} />
      <Stack
        screenLayout={({ children }) => <ScreenBoundary>{children}</ScreenBoundary>}
        screenOptions={{
          headerShown: false,
          animation: 'slide_from_right',
          contentStyle: { backgroundColor: C.bg },
        }}
      />
      <PushPrimeHost />
      <HealthConsentHost />
      <ActionSheetHost />
      <ShareIntentGate />
      <VersionGate />
    </GestureHandlerRootView>
  );
}
