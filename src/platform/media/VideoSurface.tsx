/*
 * Drives a single native player for the life of the component: it is created empty, and effects
 * hand it the address, the settings and the wish to play. The address and the play effects also
 * depend on a load counter, so raising it runs the same load again. What the player reports
 * travels back through effect events to the newest callbacks, while the ref handle reads and
 * steers the player directly.
 */
import { useVideoPlayer, type VideoPlayer, VideoView } from 'expo-video';
import { useEffect, useEffectEvent, useImperativeHandle, useState } from 'react';
import { AppState, StyleSheet, View } from 'react-native';

import { type VideoSurfaceProps } from './VideoSurface.types';

type Setting = 'muted' | 'loop' | 'audioMixingMode' | 'timeUpdateEventInterval' | 'keepScreenOnWhilePlaying';
const set = (player: VideoPlayer, settings: Partial<Pick<VideoPlayer, Setting>>) =>
  void Object.assign(player, settings);

/**
 * The position is set first, so that playing goes on from the new place, even when the video had
 * stopped at its end.
 */
function seek(player: VideoPlayer, position: number, paused: boolean) {
  player.currentTime = position;
  if (!paused) player.play();
}

export function VideoSurface({ ref, uri, style, ...props }: VideoSurfaceProps) {
  const { paused = false, muted = false, loop = false, controls = false, cached = false } = props;
  // An interval of 0 turns the time events off, so a video without `onTime` sends none. With
  // `onTime` alone it is 1 second.
  const timeUpdateEventInterval = props.onTime ? (props.timeEverySec ?? 1) : 0;
  const player = useVideoPlayer(null);
  const [loads, setLoads] = useState(0);

  const ready = useEffectEvent(() => props.onReady?.());
  const failed = useEffectEvent((message?: string) => props.onError?.(message ?? ''));
  const ticked = useEffectEvent((position: number) => {
    // A time event that arrives while the player stands still is dropped. A duration of NaN
    // becomes 0.
    if (player.playing) props.onTime?.(position, player.duration || 0);
  });
  // With `loop` the expression stops at true, and `onEnd` is not called.
  const ended = useEffectEvent(() => loop || props.onEnd?.());
  useEffect(() => {
    const listening = [
      player.addListener('statusChange', ({ status, error }) => {
        if (status === 'readyToPlay') ready();
        if (status === 'error') failed(error?.message);
      }),
      player.addListener('timeUpdate', ({ currentTime }) => ticked(currentTime)),
      player.addListener('playToEnd', () => ended()),
    ];
    return () => listening.forEach((listener) => listener.remove());
  }, [player]);

  useEffect(() => {
    set(player, { muted, loop, timeUpdateEventInterval, audioMixingMode: muted ? 'mixWithOthers' : 'auto' });
  }, [player, muted, loop, timeUpdateEventInterval]);

  // A silent loop would keep a phone that is left lying from ever going dark; so would a player that only waits.
  useEffect(() => {
    set(player, { keepScreenOnWhilePlaying: !muted && !paused });
  }, [player, muted, paused]);

  // Cleanup clears `current`, so a load that fails after another address has taken its place
  // reports no error. Only addresses that start with "http" are cached, and an empty one clears
  // the player.
  useEffect(() => {
    let current = true;
    player
      .replaceAsync(uri ? { uri, useCaching: cached && uri.startsWith('http') } : null)
      .catch((error: Error) => current && failed(error.message));
    return () => {
      current = false;
    };
  }, [player, uri, cached, loads]);

  // Asked before the video has loaded, it starts as soon as it can.
  useEffect(() => (paused ? player.pause() : player.play()), [player, paused, uri, loads]);

  // The package pauses every player in the background and resumes none. One without controls would stand for ever.
  useEffect(() => {
    if (paused || controls) return;
    const returns = AppState.addEventListener('change', (state) => state === 'active' && player.play());
    return () => returns.remove();
  }, [player, paused, controls]);

  // Without a dependency list the handle is made anew after each render, so `seek` knows the
  // present `paused`.
  useImperativeHandle(ref, () => ({
    seek: (position) => seek(player, position, paused),
    pause: () => player.pause(),
    reload: () => setLoads((n) => n + 1),
    state: () => ({
      status: player.status,
      position: player.currentTime,
      duration: player.duration || 0,
      playing: player.playing,
      muted: player.muted,
      volume: player.volume,
      audioTracks: player.availableAudioTracks?.length ?? null,
    }),
  }));

  return (
    <View style={[style, !controls && styles.untouched]}>
      <VideoView
        player={player}
        style={StyleSheet.absoluteFill}
        contentFit={props.fit ?? 'contain'}
        nativeControls={controls}
        surfaceType={props.clipped ? 'textureView' : 'surfaceView'}
      />
    </View>
  );
}

const styles = StyleSheet.create({ untouched: { pointerEvents: 'none' } });
