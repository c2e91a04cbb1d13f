/*
 * Builds the profile tab from the season, garage and profile segments. useSegment holds and stores
 * the choice; the title reports a press to choose, and the chosen Pane is created anew from its
 * component type and passed through faded. The settings button navigates away without touching the
 * choice.
 */
import { router } from 'expo-router';

import { SeasonPane } from '@/activity/season/SeasonPane';
import { GaragePane } from '@/garage/list/GaragePane';
import { ProfilePane } from '@/profile/pane/ProfilePane';
import { IconButton } from '@/ui/controls/IconButton';
import { TitleSegs } from '@/ui/controls/TitleSegs';
import { Screen } from '@/ui/screen';

import { useSegment } from './segments';

/**
 * Fixes the embedded prop at module level, so the component type stays the same between renders.
 */
const Season = () => <SeasonPane embedded />;

const SEGMENTS = [
  { key: 'season', label: 'Активность', Pane: Season },
  { key: 'garage', label: 'Гараж', Pane: GaragePane },
  { key: 'profile', label: 'Профиль', Pane: ProfilePane },
] as const;

export function ProfileTab() {
  const { segment, choose, faded } = useSegment('profile_segment', SEGMENTS, 'season');
  return (
    <Screen
      tab="profile"
      title={<TitleSegs items={SEGMENTS} value={segment.key} onChange={choose} />}
      right={
        <IconButton icon="settings-outline" label="Настройки" onPress={() => router.navigate('/settings')} />
      }
    >
      {faded(<segment.Pane />)}
    </Screen>
  );
}
