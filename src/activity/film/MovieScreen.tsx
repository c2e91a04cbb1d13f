/*
 * Plays one film full screen: the address in the route's url parameter goes through handedFilm,
 * and only what that returns is given to the player.
 */
import { useLocalSearchParams } from 'expo-router';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useGoBack } from '@/core/links/goBack';
import { webAddress } from '@/core/links/links';
import { VideoPlayer } from '@/media/VideoPlayer';

import { firstOf, FullScreen } from './FullScreen';
import { handedFilm } from './handedFilm';

export function MovieScreen() {
  const url = firstOf(useLocalSearchParams<{ url?: string | string[] }>().url);
  // Without a url the film is null, and the player gets null instead of an address.
  const film = url ? handedFilm(url) : null;
  const { bottom } = useSafeAreaInsets();
  return (
    <FullScreen open onBack={useGoBack()}>
      <VideoPlayer
        uri={film && webAddress(film)}
        controls
        fit="contain"
        style={{ flex: 1, marginBottom: bottom }}
      />
    </FullScreen>
  );
}
