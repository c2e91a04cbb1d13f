import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useStore } from '@/core/state/store';
import { type VideoHandle, VideoPlayer } from '@/media/VideoPlayer';
import { Pressable } from '@/platform/screen/Pressable';
import { IconButton } from '@/ui/controls/IconButton';
import { Icon } from '@/ui/Icon';
import { Shimmer } from '@/ui/lux';
import { SmartImage } from '@/ui/media/SmartImage';
import { Txt } from '@/ui/Txt';

import { OverlayChip, overlayGround } from '../card/OverlayChip';
import { feedSound, flipFeedSound, isWatched, reportWatched } from './players';
import { useLivePlayer } from './useLivePlayer';

const RETRIES = 2;
const RETRY_MS = 800;

type PostVideoProps = {
  postId: string;
  /** The file, and the stream that is tried before it. */
  uri: string;
  hlsUri?: string | null;
  thumbUrl?: string | null;
  thumbhash?: string | null;
  active: boolean;
  warm: boolean;
  height: number;
  onTap: () => void;
};

/** A video slide: its poster, or one of the feed's two players. */
export function PostVideo(props: PostVideoProps) {
  const isLive = useLivePlayer(props.postId, props.active, props.warm);
  return (
    <View style={[styles.box, { height: props.height }]}>
      <Pressable role="img" aria-label="Видео" onPress={props.onTap} style={StyleSheet.absoluteFill}>
        {/* It stays beneath a player too: the picture does not blink when one comes or goes. */}
        <VideoPoster {...props} />
      </Pressable>
      {isLive ? <PostVideoLive {...props} /> : <VideoMark />}
    </View>
  );
}

const VideoPoster = ({ thumbUrl, thumbhash }: PostVideoProps) =>
  thumbUrl ? <SmartImage uri={thumbUrl} thumbhash={thumbhash} style={StyleSheet.absoluteFill} /> : null;

const VideoMark = () => <OverlayChip icon="videocam" text="Видео" style={styles.mark} />;

/** A stream that fails twice gives way to the file; the third failure in a row is left to the rider. */
function usePlayback(file: string, stream: string | null | undefined) {
  const player = useRef<VideoHandle>(null);
  const errors = useRef(0);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const [source, setSource] = useState(stream || file);
  const [ready, setReady] = useState(false);
  const [failed, setFailed] = useState(false);
  useEffect(() => () => clearTimeout(timer.current), []);

  const forgetErrors = () => {
    clearTimeout(timer.current);
    errors.current = 0;
    setFailed(false);
  };
  const load = (fromFile: boolean) => {
    if (fromFile) setSource(file);
    player.current?.reload();
  };
  return {
    player,
    source,
    ready,
    failed,
    onReady() {
      forgetErrors();
      setReady(true);
    },
    onError() {
      clearTimeout(timer.current);
      if (errors.current === RETRIES) return setFailed(true);
      const count = ++errors.current;
      timer.current = setTimeout(() => load(count === RETRIES), RETRY_MS * count);
    },
    retry() {
      forgetErrors();
      load(true);
    },
  };
}

function PostVideoLive(props: PostVideoProps) {
  const { postId, active, height } = props;
  const { player, source, ready, failed, onReady, onError, retry } = usePlayback(props.uri, props.hlsUri);
  const hasSound = useStore(feedSound);
  const seconds = useRef(0);
  const tick = (_position: number, duration: number) => {
    if (active && isWatched(++seconds.current, duration)) reportWatched(postId);
  };
  return (
    <>
      <View style={[StyleSheet.absoluteFill, styles.untouched]}>
        <VideoPlayer
          ref={player}
          uri={source}
          paused={!active}
          muted={!hasSound}
          loop
          fit="cover"
          clipped
          style={StyleSheet.absoluteFill}
          onReady={onReady}
          onError={onError}
          onTime={tick}
        />
        {ready ? null : <VideoPoster {...props} />}
        {!ready && active && !failed ? <Shimmer overlay strength={0.14} radius={0} height={height} /> : null}
      </View>
      {failed || (ready && active) ? null : <VideoMark />}
      {failed ? (
        <Pressable role="button" aria-label="Повторить загрузку видео" onPress={retry} style={styles.retry}>
          <Icon name="refresh" size={16} color="#fff" />
          <Txt kind="bodySm" weight="700" color="#fff">
            Видео не загрузилось. Повторить
          </Txt>
        </Pressable>
      ) : null}
      <IconButton
        bare
        size={30}
        color="#fff"
        icon={hasSound ? 'volume-high' : 'volume-mute'}
        label={hasSound ? 'Выключить звук' : 'Включить звук'}
        onPress={flipFeedSound}
        style={styles.mute}
      />
    </>
  );
}

const styles = StyleSheet.create({
  box: { backgroundColor: '#000', overflow: 'hidden' },
  untouched: { pointerEvents: 'none' },
  mark: { position: 'absolute', left: 10, bottom: 10, pointerEvents: 'none' },
  mute: { ...overlayGround, position: 'absolute', right: 10, bottom: 10, borderRadius: 15 },
  retry: {
    ...overlayGround,
    position: 'absolute',
    top: '45%',
    alignSelf: 'center',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    minHeight: 44,
    paddingHorizontal: 16,
    borderRadius: 22,
  },
});
