/*
 * Draws a post's photos and videos in one box and turns taps on them into likes and sound
 * switches. The first slide sets the height of the box, and the other slides are fitted to it. The
 * pager reports a page through `turnTo`; the index kept here then decides which slides are mounted
 * and which video may be active or warm. Photos and videos send their taps to the same handler, so
 * a card has a single double-tap state.
 */
import { type ReactNode, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { listOf } from '@/core/api/record';
import { Pressable } from '@/platform/screen/Pressable';
import { SmartImage } from '@/ui/media/SmartImage';
import { C } from '@/ui/theme';

import { doubleTaps } from '../doubleTap';
import { ExternalVideoBadge } from '../externalVideo/ExternalVideoBadge';
import { boxHeight, useBoxWidth } from '../mediaBox';
import { Dots, Pager } from '../Pager';
import { type Post, type PostMedia } from '../records';
import { flipFeedSound } from '../video/players';
import { PostVideo } from '../video/PostVideo';
import { BigHeart, useBigHeart } from './BigHeart';
import { OverlayChip } from './OverlayChip';

/** Longer than a double tap takes. */
const SINGLE_TAP_MS = 300;

/** One tap on a video turns the sound on or off; two on anything are a like. */
function useMediaTap(onDoubleTap: () => void) {
  // `doubleTaps` is passed uncalled, so React runs it once as the initial state and later renders
  // keep the same detector with its memory of the last tap.
  const [isDouble] = useState(doubleTaps);
  const single = useRef<ReturnType<typeof setTimeout>>(undefined);
  const endSingle = () => {
    clearTimeout(single.current);
    single.current = undefined;
  };
  // The first tap on a video only starts a timer, because a second one may still make it a like.
  // Taps at 0 and 279 ms are a double: the timer is cleared and the sound stays as it was.
  return (isVideo: boolean) => {
    if (isDouble()) {
      endSingle();
      onDoubleTap();
    } else if (isVideo) {
      // `??=` keeps a pending timer. Taps 290 ms apart are no double, yet the second finds the
      // first timer still waiting, so the sound flips once at 300 ms rather than twice.
      single.current ??= setTimeout(() => {
        endSingle();
        flipFeedSound();
      }, SINGLE_TAP_MS);
    }
  };
}

type PostPhotoProps = { uri: string; thumbhash?: string | null; height: number; onTap: () => void };

/**
 * The image is positioned absolutely and gives the Pressable no size, so `height` has to be set
 * here.
 */
const PostPhoto = ({ uri, thumbhash, height, onTap }: PostPhotoProps) => (
  <Pressable role="img" aria-label="Фото" onPress={onTap} style={{ height }}>
    <SmartImage uri={uri} thumbhash={thumbhash} style={StyleSheet.absoluteFill} />
  </Pressable>
);

type CardMediaProps = {
  post: Post;
  isActive: boolean;
  isWarm: boolean;
  onLike: (post: Post) => void;
  /** Lies over the top of the box. */
  children: ReactNode;
};

export function CardMedia({ post, isActive, isWarm, onLike, children }: CardMediaProps) {
  const media = listOf(post.media);
  const width = useBoxWidth();
  const height = boxHeight(width, media[0]);

  // The list hands a card from post to post.
  const [turned, setTurned] = useState({ postId: post.id, index: 0 });
  // Setting state during render makes React render again before the children, so a new post never
  // shows the old post's page. The id check is what stops this from looping.
  if (turned.postId !== post.id) setTurned({ postId: post.id, index: 0 });
  // The media may shrink under the same post: index 3 of two slides falls back to 0.
  const shown = turned.index < media.length ? turned.index : 0;
  const turnTo = (index: number) => index === shown || setTurned({ postId: post.id, index });

  const [heart, burstHeart] = useBigHeart();
  // The heart bursts on a liked post too, but `onLike` is skipped there, so a double tap can't
  // take a like back.
  const onMediaTap = useMediaTap(() => {
    burstHeart();
    if (!post.liked) onLike(post);
  });

  // Called for the shown slide and its direct neighbours: with slide 2 shown, 1 to 3 are mounted.
  // The key holds the post id so that a card without a pager also gets a new video when its post
  // changes.
  const slideOf = ({ id, kind, url, hlsUrl, thumbUrl, thumbhash }: PostMedia, index: number) =>
    kind === 'VIDEO' ? (
      <PostVideo
        key={`${post.id}/${id}`}
        postId={post.id}
        uri={url}
        hlsUri={hlsUrl}
        thumbUrl={thumbUrl}
        thumbhash={thumbhash}
        height={height}
        active={isActive && index === shown}
        warm={isWarm && index === shown}
        onTap={() => onMediaTap(true)}
      />
    ) : (
      <PostPhoto uri={url} thumbhash={thumbhash} height={height} onTap={() => onMediaTap(false)} />
    );

  const isMany = media.length > 1;
  // With three slides and a video shown, the badge sits 44 from the right and 26 from the bottom;
  // over a single photo it is 10 and 10.
  const clearOfMuteAndDots = { right: media[shown]?.kind === 'VIDEO' ? 44 : 10, bottom: isMany ? 26 : 10 };
  return (
    <View style={{ width, height, backgroundColor: media.length ? C.bg : C.bg3 }}>
      {isMany ? (
        <Pager key={post.id} width={width} height={height} onPage={turnTo}>
          {media.map((slide, index) => (
            <View
              key={slide.id}
              style={{ width, height, backgroundColor: slide.kind === 'VIDEO' ? '#000' : C.bg }}
            >
              {Math.abs(index - shown) <= 1 ? slideOf(slide, index) : null}
            </View>
          ))}
        </Pager>
      ) : (
        media[0] && slideOf(media[0], 0)
      )}
      {children}
      {isMany ? <OverlayChip text={`${shown + 1}/${media.length}`} style={styles.page} /> : null}
      <Dots count={media.length} shown={shown} />
      <ExternalVideoBadge
        url={post.externalUrl}
        kind={post.externalKind}
        style={[styles.badge, clearOfMuteAndDots]}
      />
      <BigHeart value={heart} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { position: 'absolute', top: 58, right: 12, pointerEvents: 'none' },
  badge: { position: 'absolute' },
});
