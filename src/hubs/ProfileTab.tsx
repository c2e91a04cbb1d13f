import { router } from 'expo-router';
import { useState } from 'react';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';

import { GaragePane } from '@/garage/list/GaragePane';
import { secureStore } from '@/platform/storage/secureStore';
import { ProfilePane } from '@/profile/pane/ProfilePane';
import { IconButton } from '@/ui/controls/IconButton';
import { TitleSegs } from '@/ui/controls/TitleSegs';
import { useReducedMotion } from '@/ui/reducedMotion';
import { Screen } from '@/ui/screen';
import { M } from '@/ui/theme';

const SEGMENTS = [
  { key: 'garage', label: 'Гараж', Pane: GaragePane },
  { key: 'profile', label: 'Профиль', Pane: ProfilePane },
] as const;
type Segment = (typeof SEGMENTS)[number]['key'];

const AT_FIRST: Segment = 'profile';
const STORED = 'profile_segment';

function storedSegment(): Segment {
  try {
    const stored = secureStore.readNow(STORED);
    return SEGMENTS.find(({ key }) => key === stored)?.key ?? AT_FIRST;
  } catch {
    return AT_FIRST;
  }
}

export function ProfileTab() {
  const [segment, setSegment] = useState(storedSegment);
  const still = useReducedMotion();
  const opacity = useSharedValue(1);
  const fading = useAnimatedStyle(() => ({ opacity: opacity.get() }));

  function choose(next: Segment) {
    setSegment(next);
    secureStore.write(STORED, next).catch(() => {}); // it holds until the app is closed all the same
    if (still) return;
    opacity.set(0.55);
    opacity.set(withTiming(1, { duration: M.dur.fast }));
  }

  const { Pane } = SEGMENTS.find(({ key }) => key === segment)!;
  return (
    <Screen
      tab="profile"
      title={<TitleSegs items={SEGMENTS} value={segment} onChange={choose} />}
      right={
        <IconButton icon="settings-outline" label="Настройки" onPress={() => router.push('/settings')} />
      }
    >
      <Animated.View style={[{ flex: 1 }, fading]}>
        <Pane />
      </Animated.View>
    </Screen>
  );
}
