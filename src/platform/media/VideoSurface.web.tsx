// The package's browser part plays whatever it is handed, and leaves timers and rejected promises behind.
import { useEffect, useEffectEvent, useImperativeHandle, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { type VideoState, type VideoSurfaceProps } from './VideoSurface.types';

/**
 * The browser gives NaN before the metadata has come and Infinity for an endless stream: both
 * become 0.
 */
const lengthOf = ({ duration }: HTMLVideoElement) => (Number.isFinite(duration) ? duration : 0);

/** Before the first tap on a page a browser plays only without sound. Other failures come as the video's error. */
const play = (video: HTMLVideoElement) =>
  void video.play().catch((error: Error) => {
    // Tried again once at most: the second call finds the video muted and gives up. The sound is
    // turned off on the element itself, so `state()` tells of it though the `muted` property does
    // not.
    if (error.name !== 'NotAllowedError' || video.muted) return;
    video.muted = true;
    play(video);
  });

/**
 * The error goes first, since a failed video still has its `src`. The attribute is gone after
 * cleanup, which makes the video idle until the next address.
 */
function statusOf(video: HTMLVideoElement): VideoState['status'] {
  if (video.error) return 'error';
  if (!video.getAttribute('src')) return 'idle';
  return video.readyState >= HTMLMediaElement.HAVE_FUTURE_DATA ? 'readyToPlay' : 'loading';
}

export function VideoSurface({ ref, uri, style, ...props }: VideoSurfaceProps) {
  const { paused = false, controls = false, timeEverySec = 1 } = props;
  const element = useRef<HTMLVideoElement>(null);
  const [loads, setLoads] = useState(0);

  // Cleanup runs before the next address is set, and also when `loads` rises: so the same address
  // is loaded from the start.
  useEffect(() => {
    if (!uri) return;
    const video = element.current!;
    video.src = uri;
    return () => {
      video.removeAttribute('src');
      video.load(); // ends the download
    };
  }, [uri, loads]);

  // Stands after the effect that sets `src`, as effects run in order: `play` then meets the new
  // address.
  useEffect(() => {
    if (paused) element.current!.pause();
    else if (uri) play(element.current!);
  }, [paused, uri, loads]);

  const ticked = useEffectEvent(() => {
    const video = element.current;
    if (video && !video.paused && statusOf(video) === 'readyToPlay') {
      props.onTime?.(video.currentTime, lengthOf(video));
    }
  });
  // Only whether there is a listener counts here. A new `onTime` function with each render would
  // otherwise restart the timer before it fires.
  const tellsTime = Boolean(props.onTime);
  useEffect(() => {
    if (!tellsTime) return;
    // The timer runs through pauses and waits too, and `ticked` drops those beats. 0.25 seconds
    // give a beat every 250 ms.
    const timer = setInterval(() => ticked(), timeEverySec * 1000);
    return () => clearInterval(timer);
  }, [tellsTime, timeEverySec]);

  useImperativeHandle(ref, () => {
    const video = element.current!;
    return {
      seek(position) {
        video.currentTime = position;
        // Without an address there is nothing to play, so only the position is set.
        if (!paused && uri) play(video);
      },
      pause: () => video.pause(),
      // A new count runs both the `src` effect and the play effect again, so a video that is not
      // paused starts by itself after the reload.
      reload: () => setLoads((n) => n + 1),
      state: () => ({
        status: statusOf(video),
        position: video.currentTime,
        duration: lengthOf(video),
        playing: !video.paused,
        muted: video.muted,
        volume: video.volume,
        audioTracks: null,
      }),
    };
  });

  return (
    <View style={[style, !controls && styles.untouched]}>
      <video
        ref={element}
        muted={props.muted}
        loop={props.loop}
        controls={controls}
        playsInline
        preload="auto"
        onCanPlay={() => props.onReady?.()}
        onError={({ currentTarget }) => props.onError?.(currentTarget.error?.message ?? '')}
        onEnded={() => props.onEnd?.()}
        style={{ position: 'absolute', width: '100%', height: '100%', objectFit: props.fit ?? 'contain' }}
      />
    </View>
  );
}

const styles = StyleSheet.create({ untouched: { pointerEvents: 'none' } });
