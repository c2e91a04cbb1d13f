/*
 * Shows a post's pictures and videos as pages in one box, whose shape is taken from the first of
 * them. The pager reports the page it is on, and that number decides which video gets a player;
 * the other videos show only their poster. The player is paused when its screen is left.
 */
import { useCallback, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useScreenFocus } from '@/core/load/screenFocus';
import { type VideoHandle, VideoPlayer } from '@/media/VideoPlayer';
import { SmartImage } from '@/ui/media/SmartImage';
import { C } from '@/ui/theme';

import { boxHeight, hasSize, type PixelSize, useBoxWidth } from '../mediaBox';
import { Dots, Pager } from '../Pager';
import { type PostMedia } from '../records';

/** The pictures of a post's own page. Only the slide that is shown holds a player. */
export function PostSlides({ media }: { media: PostMedia[] }) {
  const [shown, setShown] = useState(0);
  const [measured, setMeasured] = useState<PixelSize | null>(null);
  const width = useBoxWidth();
  const isSized = hasSize(media[0]);
  // One height serves all slides, so the box keeps its shape from page to page. A first item
  // without a size in its record is measured when its image loads, and `now ?? source` keeps that
  // first measurement.
  const height = boxHeight(width, isSized ? media[0] : measured);
  return (
    <View style={[styles.box, { width, height }]}>
      <Pager width={width} height={height} onPage={setShown}>
        {media.map(({ id, kind, url, thumbUrl, thumbhash }, index) => {
          const isVideo = kind === 'VIDEO';
          // A photo fills the box and may be cropped, while a video's poster is fitted whole on
          // black.
          return (
            <View key={id} style={[{ width, height }, isVideo && styles.black]}>
              <SmartImage
                uri={isVideo ? thumbUrl : url}
                thumbhash={thumbhash}
                fit={isVideo ? 'contain' : 'cover'}
                label={isVideo ? undefined : 'Фото'}
                onLoad={
                  index === 0 && !isSized ? ({ source }) => setMeasured((now) => now ?? source) : undefined
                }
                style={StyleSheet.absoluteFill}
              />
              {isVideo && index === shown ? <ShownVideo uri={url} /> : null}
            </View>
          );
        })}
      </Pager>
      <Dots count={media.length} shown={shown} />
    </View>
  );
}

/** Once another screen has covered it, only the rider starts it again. */
function ShownVideo({ uri }: { uri: string }) {
  const player = useRef<VideoHandle>(null);
  const [wasLeft, setLeft] = useState(false);
  useScreenFocus(
    useCallback(
      () => () => {
        // Stays true for good, so coming back does not resume the video. On a second leaving this
        // changes nothing and `paused` is already true, which is why the player must also be
        // paused directly.
        setLeft(true);
        player.current?.pause(); // it may have been started by its own controls since
      },
      [],
    ),
  );
  return (
    <VideoPlayer ref={player} uri={uri} paused={wasLeft} loop controls style={StyleSheet.absoluteFill} />
  );
}

const styles = StyleSheet.create({
  box: { alignSelf: 'center', backgroundColor: C.bg3 },
  black: { backgroundColor: '#000' },
});
