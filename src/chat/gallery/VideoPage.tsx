/*
 * Plays one video and recovers from loading errors. `Attempts` retries by itself under a spinner,
 * and when it gives up, the page swaps it for a button; pressing that mounts `Attempts` anew.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { VideoPlayer } from '@/media/VideoPlayer';
import { Pressable } from '@/platform/screen/Pressable';
import { Icon } from '@/ui/Icon';
import { useImageRetry } from '@/ui/media/imageRetry';
import { Spinner } from '@/ui/Spinner';
import { Txt } from '@/ui/Txt';

/** The video of the viewer's current page. It fills its parent, and begins anew whenever it is mounted. */
export function VideoPage({ uri }: { uri: string }) {
  const [hasFailed, setFailed] = useState(false);
  if (!hasFailed) return <Attempts uri={uri} onGiveUp={() => setFailed(true)} />;
  return (
    <Pressable
      role="button"
      aria-label="Видео не загрузилось. Повторить"
      onPress={() => setFailed(false)}
      style={styles.middle}
    >
      <Icon name="refresh" size={34} color="#fff" />
      <Txt color="#fff" center>
        Видео не загрузилось — нажмите, чтобы повторить
      </Txt>
    </Pressable>
  );
}

/** A video is tried again as a picture is: three times, each with a new player. */
function Attempts({ uri, onGiveUp }: { uri: string; onGiveUp: () => void }) {
  // `tries` is the player's key, so each new value discards the failed player and mounts another.
  const [tries, retry] = useImageRetry<string>(uri, onGiveUp);
  // This state lives outside the keyed player and survives its replacement, so an error has to
  // reset it by hand.
  const [isReady, setReady] = useState(false);
  return (
    <>
      <VideoPlayer
        key={tries}
        uri={uri}
        controls
        fit="contain"
        style={StyleSheet.absoluteFill}
        onReady={() => setReady(true)}
        onError={(message) => {
          // Brings the spinner back until the next player reports that it is ready.
          setReady(false);
          retry(message);
        }}
      />
      {isReady ? null : (
        <View style={[styles.middle, styles.untouched]}>
          <Spinner size="large" color="#fff" />
        </View>
      )}
    </>
  );
}

/**
 * The spinner's layer covers the player, so it lets touches through to the controls below.
 */
const styles = StyleSheet.create({
  middle: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 12,
    padding: 32,
  },
  untouched: { pointerEvents: 'none' },
});
