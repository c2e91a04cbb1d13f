import { useEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';

import { type Story } from '@/feed/records';
import { type VideoHandle, VideoPlayer } from '@/media/VideoPlayer';
import { SmartImage } from '@/ui/media/SmartImage';
import { Spinner } from '@/ui/Spinner';

import { TICK_SEC } from './Bars';
import { GUARD_MS, type Playing, type PlayingEvent } from './playing';

type StoryMediaProps = Pick<Playing, 'clip' | 'photo' | 'turn'> & {
  story: Story;
  held: boolean;
  tell: (event: PlayingEvent) => void;
};

/** The photo or the video, whole. One player stays for all stories. */
export function StoryMedia({ story, clip, photo, turn, held, tell }: StoryMediaProps) {
  const player = useRef<VideoHandle>(null);
  const source = clip?.source ?? null;

  // Handed the address that it already has, the player would stay at its end.
  const loaded = useRef<string | null>(null);
  useEffect(() => {
    if (source && source === loaded.current) player.current?.reload();
    loaded.current = source;
  }, [source, turn]);

  // Whoever holds a story is not to be sent on.
  const isAwaited = (clip ? !clip.started : photo === 'awaited') && !held;
  useEffect(() => {
    if (!isAwaited) return;
    const guard = setTimeout(() => tell({ type: 'timeout', turn }), GUARD_MS);
    return () => clearTimeout(guard);
  }, [isAwaited, turn, tell]);

  const picture = clip ? clip.loading && story.thumbUrl : story.mediaUrl;
  return (
    <View style={[StyleSheet.absoluteFill, styles.media]}>
      <VideoPlayer
        ref={player}
        uri={source}
        paused={held || !clip}
        clipped
        timeEverySec={TICK_SEC}
        onReady={() => tell({ type: 'ready' })}
        onError={() => tell({ type: 'failed' })}
        onEnd={() => tell({ type: 'ended' })}
        onTime={(position, duration) => tell({ type: 'time', position, duration })}
        style={[StyleSheet.absoluteFill, !clip && styles.unseen]}
      />
      {picture ? (
        <SmartImage
          key={turn}
          uri={picture}
          fit="contain"
          label="История"
          onLoad={() => clip || tell({ type: 'photo', turn, there: true })}
          onError={() => clip || tell({ type: 'photo', turn, there: false })}
          style={[StyleSheet.absoluteFill, styles.picture]}
        />
      ) : null}
      {(clip ? clip.loading : photo === 'awaited') ? <Spinner size="large" color="#fff" /> : null}
    </View>
  );
}

const styles = StyleSheet.create({
  media: { alignItems: 'center', justifyContent: 'center', pointerEvents: 'none' },
  picture: { backgroundColor: '#000' },
  unseen: { opacity: 0 },
});
