import { router, useLocalSearchParams } from 'expo-router';

import { IconButton } from '@/ui/controls/IconButton';
import { Screen } from '@/ui/screen';

import { ProfilePane } from './ProfilePane';

/** The pane by itself: other screens open it to have the profile completed. */
export function ProfileScreen() {
  const { focus } = useLocalSearchParams<{ focus?: string }>();
  return (
    <Screen
      title="Профиль"
      right={
        <IconButton
          icon="eye-outline"
          label="Открыть паспорт райдера"
          onPress={() => router.navigate('/passport/me')}
        />
      }
    >
      <ProfilePane focus={focus} />
    </Screen>
  );
}
