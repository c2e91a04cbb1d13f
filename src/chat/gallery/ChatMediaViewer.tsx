/*
 * Shows a message's photos and videos full screen, one per page, with a counter, a close button
 * and the save and share actions. The outer component filters the list and decides whether there
 * is anything to show, while the pager inside owns the state. Scroll offsets settle into `page`,
 * and `page` then decides which video has a player, what the counter says and which file the
 * actions work on. Zooming a picture locks the paging until it is zoomed out again.
 */
import { useState } from 'react';
import { FlatList, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { ZoomPic } from '@/media/ZoomPic';
import { IconButton } from '@/ui/controls/IconButton';
import { FadeInUp } from '@/ui/motion/FadeInUp';
import { ModalWindow } from '@/ui/sheets/ModalWindow';
import { Txt } from '@/ui/Txt';

import { Pic } from './Pic';
import { type ShownFile } from './shownFile';
import { isVisual } from './tiles';
import { VideoPage } from './VideoPage';
import { OVER_PICTURE, ViewerActions } from './ViewerActions';

/** A swipe has settled when the pager stands this near a page, as a share of its width. */
const SETTLED = 0.02;
/** Room for the viewer's own buttons, which must not cover the player's. */
const VIDEO_MARGIN = 70;

type ViewerProps = {
  media: ShownFile[];
  /** Among the photos and videos of `media`. */
  index: number | null;
  onClose: () => void;
};

/** Photos and videos over the whole screen, one to a page. */
export function ChatMediaViewer({ media, index, onClose }: ViewerProps) {
  // ChatMedia counts its tiles after this same filter, so an index taken there finds the same file
  // here, as long as both get the same `media`.
  const files = media.filter(isVisual);
  // Zero is a valid index, hence the test against null. Returning null also unmounts the pager, so
  // the next opening starts from its own index.
  if (index === null || !files.length) return null;
  // An index past the end falls back to the last file: with 3 files, 5 becomes 2.
  return (
    <ModalWindow label="Просмотр" onClose={onClose}>
      <FadeInUp distance={0} duration={180} style={styles.window}>
        <Pager files={files} first={Math.min(index, files.length - 1)} onClose={onClose} />
      </FadeInUp>
    </ModalWindow>
  );
}

function Pager({ files, first, onClose }: { files: ShownFile[]; first: number; onClose: () => void }) {
  const { width, height } = useWindowDimensions();
  const { top, bottom } = useSafeAreaInsets();
  // `first` counts on mounting alone; a later change of it does not turn the page.
  const [page, setPage] = useState(first);
  // The page whose picture is enlarged, or null. While it equals `page` the list does not scroll.
  const [zoomedPage, setZoomedPage] = useState<number | null>(null);

  // By the offset, as a browser tells of no swipe's end.
  function follow(offset: number) {
    // At a width of 400, an offset of 790 is 1.975 pages, 0.025 away from page 2 and still moving;
    // 796 is 1.99 and counts as settled.
    const near = Math.round(offset / width);
    // An offset beyond either end can round to a page that has no file, which must not become
    // current.
    if (Math.abs(offset / width - near) < SETTLED && files[near]) setPage(near);
  }

  // A video page that is not current stays an empty black frame, so swiping away unmounts its
  // player. Zoom reports from other pages are ignored.
  const pageOf = (file: ShownFile, i: number) =>
    file.kind === 'video' ? (
      <View style={{ width, height, paddingTop: top + VIDEO_MARGIN, paddingBottom: bottom + VIDEO_MARGIN }}>
        <View style={styles.window}>
          {i === page ? <VideoPage uri={file.url || file.uri || ''} /> : null}
        </View>
      </View>
    ) : (
      <ZoomPic
        width={width}
        height={height}
        onZoom={(zoomed) => i === page && setZoomedPage(zoomed ? i : null)}
      >
        <Pic file={file} whole />
      </ZoomPic>
    );

  // `extraData` makes the rows render again when `page` changes, without which the player would
  // not move to the new page. The fixed layout lets the list start at `first` without measuring
  // the pages before it.
  return (
    <>
      <FlatList
        horizontal
        pagingEnabled
        showsHorizontalScrollIndicator={false}
        scrollEnabled={zoomedPage !== page}
        data={files}
        extraData={page}
        keyExtractor={(_, i) => String(i)}
        renderItem={({ item, index }) => pageOf(item, index)}
        getItemLayout={(_, index) => ({ index, length: width, offset: width * index })}
        initialScrollIndex={first}
        initialNumToRender={1}
        windowSize={3}
        scrollEventThrottle={16}
        onScroll={({ nativeEvent }) => follow(nativeEvent.contentOffset.x)}
      />
      {files.length > 1 ? (
        <Txt weight="700" color="#fff" style={[styles.counter, { top: top + 18 }]}>
          {`${page + 1} из ${files.length}`}
        </Txt>
      ) : null}
      <View style={[styles.corner, { top: top + 8 }]}>
        <IconButton bare icon="close" label="Закрыть просмотр" size={44} color="#fff" onPress={onClose} />
      </View>
      <ViewerActions file={files[page] ?? {}} />
    </>
  );
}

const styles = StyleSheet.create({
  window: { flex: 1, backgroundColor: '#000' },
  counter: {
    position: 'absolute',
    alignSelf: 'center',
    paddingHorizontal: 10,
    paddingVertical: 2,
    borderRadius: 12,
    overflow: 'hidden',
    backgroundColor: OVER_PICTURE,
    pointerEvents: 'none',
  },
  corner: { position: 'absolute', right: 12, borderRadius: 22, backgroundColor: OVER_PICTURE },
});
