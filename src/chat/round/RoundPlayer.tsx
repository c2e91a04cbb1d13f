/*
 * Plays one round video inside its disc and draws the ring, the veil and the length badge around
 * it. The state `heard` drives the sound: null means a muted loop, a number means one loud run and
 * is also the ring's share. A press switches between the two, and the end of the loud run leads
 * back to the loop. Alongside, a watcher is told of touches, readiness, errors and sound for the
 * diagnostics.
 */
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { mmss } from '@/core/time/mmss';
import { type VideoHandle, VideoPlayer } from '@/media/VideoPlayer';
import { Pressable } from '@/platform/screen/Pressable';
import { tap } from '@/ui/cues';
import { Icon } from '@/ui/Icon';
import { Spinner } from '@/ui/Spinner';
import { C, T, tone } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { addressOf } from '../attachments/drafts';
import { LONG_PRESS_MS } from '../bubbleLook';
import { type ChatAttachment } from '../records';
import { Circle, ROUND_AREA, Still, styles as round, Veil } from './Circle';
import { diagKey, watchPlayer } from './diagnostics';
import { ProgressRing } from './ProgressRing';

export type RoundProps = {
  m: ChatAttachment;
  /** Only while it is uploaded. */
  progress?: number | null;
  onLongPress?: () => void;
};

/** The ring lies on the chat's background, where white would not be seen by day. */
const RING = tone('#fff', C.acc);

/** Loops without sound; a tap plays it once from the start, with sound. */
export function RoundPlayer({ m, progress, onLongPress, onFailed }: RoundProps & { onFailed: () => void }) {
  const video = useRef<VideoHandle>(null);
  const watch = useRef<ReturnType<typeof watchPlayer>>(null);
  const [isReady, setReady] = useState(false);
  /** The share that has been heard; null while it is silent. */
  const [heard, setHeard] = useState<number | null>(null);
  const isLoud = heard !== null;
  const isUploading = typeof progress === 'number';
  // `??` lets an upload at 0 win over `heard`. With neither there is no ring.
  const share = progress ?? heard;

  const key = diagKey(m);
  // The state is read through the ref at the moment of a report, since the player's handle may not
  // exist yet here. A new key ends the old watch first, which keeps the count of live players
  // right.
  useEffect(() => {
    const watching = watchPlayer(key, () => video.current?.state());
    watch.current = watching;
    return watching.end;
  }, [key]);

  // Serves both ways: a press with `loud` true or false, and the end of a loud run with false.
  // `heard` changes the `muted` and `loop` props on the next render, while the seek acts at once.
  function playFromStart(loud: boolean) {
    let failure: unknown = null;
    setHeard(loud ? 0 : null);
    try {
      video.current?.seek(0);
    } catch (error) {
      // A seek that throws does not stop the switch of sound. The error is kept for the report,
      // which `loud` sends after a delay.
      failure = error;
    }
    if (loud) watch.current?.loud(failure);
  }

  function pressed() {
    if (isUploading) return;
    tap();
    playFromStart(!isLoud);
  }

  function ticked(position: number, duration: number) {
    // A player that does not know its length yet gives 0, and the message's own length steps in.
    // At position 3 of 12 the share is 0.25; with no length at all it stays 0.
    const length = duration || m.durationS;
    // A tick that arrives after the sound went off must not turn it on again, so null stays null.
    setHeard((now) => (now === null ? null : length ? position / length : 0));
  }

  // The ring stands outside `Circle`, whose clipping at 210 would cut it off.
  return (
    <Pressable
      role="button"
      aria-label={isLoud ? 'Остановить видеосообщение' : 'Включить видеосообщение со звуком'}
      onPressIn={() => watch.current?.touched()}
      onPress={pressed}
      delayLongPress={LONG_PRESS_MS}
      onLongPress={() => onLongPress?.()}
      style={round.area}
    >
      <Circle>
        <VideoPlayer
          ref={video}
          uri={addressOf(m)}
          muted={!isLoud}
          loop={!isLoud}
          fit="cover"
          cached
          clipped
          timeEverySec={0.1}
          onTime={isLoud ? ticked : undefined}
          onEnd={() => playFromStart(false)}
          onReady={() => {
            watch.current?.ready();
            setReady(true);
          }}
          onError={(message) => {
            watch.current?.failed(message);
            onFailed();
          }}
          style={StyleSheet.absoluteFill}
        />
        {isReady ? null : <Still m={m} />}
        {isReady && !isUploading ? null : (
          <Veil>
            <Spinner color="#fff" />
          </Veil>
        )}
      </Circle>
      {share === null ? null : <ProgressRing size={ROUND_AREA} stroke={4} color={RING} share={share} />}
      {isUploading ? null : (
        <View style={styles.badge}>
          {isLoud ? null : <Icon name="volume-mute" size={13} color="#fff" />}
          <Txt kind="caption" color="#fff" style={T.text.num}>
            {mmss(m.durationS ?? 0)}
          </Txt>
        </View>
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  badge: {
    position: 'absolute',
    left: 4,
    bottom: 6,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    paddingHorizontal: 8,
    paddingVertical: 2,
    borderRadius: 10,
    backgroundColor: 'rgba(0,0,0,0.6)',
  },
});
